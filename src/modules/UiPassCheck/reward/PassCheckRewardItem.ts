import { LogId } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { PassCheckDefine } from '#modules/UiPassCheck/PassCheckDefine'
import { CMD } from '#net/CMD'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { PassCheckLevelTypeData } from '#tables/readers/PassCheckLevelConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { ItemTipsMgr } from '#widgets/cells/ItemTipsMgr'
import { cellWithoutTips } from '#widgets/features/items/cells'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { firstRewardOf } from '#widgets/features/pass/passRewards'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** Pages of "typeC". */
enum ClaimPage {
  NOT_YET,
  READY,
  TAKEN,
}

/** Pages of "isLock". */
enum LockPage {
  OPEN,
  LOCKED,
  OPENING,
}

const UNLOCKING_MS = 1000

function claimPageOf(row: PassCheckLevelTypeData, isLocked: boolean): ClaimPage {
  if (PassCheckModel.inst.pass.getLeReward(row.level)) return ClaimPage.TAKEN
  return row.canGetReward && !isLocked ? ClaimPage.READY : ClaimPage.NOT_YET
}

/** A level on the reward track. */
export class PassCheckRewardItem extends MyComponent(FuiButton) {
  row: PassCheckLevelTypeData | undefined = undefined
  private itemIcon!: FuiComponent
  private expBar!: FuiProgressBar
  private fingerBox!: FuiComponent
  private levelLoader!: FuiLoader
  private cell!: ItemBaseBox
  /** The pass's `adv` when the item was last filled. */
  private adv: number | undefined = undefined

  override onConstruct(): void {
    super.onConstruct()
    this.cell = cellWithoutTips(this.itemIcon.getChild('box'))
    // Packages may show another one for reached or chosen levels.
    this.levelLoader.onContentLoaded = () => this.showLevel()
    this.on(FuiEvents.TOUCH_BEGIN, () => {
      if (this.cell.itemInfo?.hasTypeData) ItemTipsMgr.getInstance().showItemTips(this.cell)
    })
    // A touch that scrolls the track is cancelled.
    for (const type of [FuiEvents.TOUCH_END, FuiEvents.TOUCH_CANCEL, FuiEvents.ROLL_OUT]) this.on(type, () => ItemTipsMgr.getInstance().hideItemTips())
  }

  setRewardItem(row: PassCheckLevelTypeData, selectedLevel: number, adv: number): void {
    const { pass, levelRewardIdList: claimable } = PassCheckModel.inst
    // After the purchase of the advanced pass the lock stays until its animation opens it.
    const keepsLock = !!adv && this.adv === 0 && this.row === row
    this.row = row
    this.adv = adv
    if (!keepsLock) this.showLock()
    this.showLevel()
    this.selected = selectedLevel === row.level
    selectPageIfThere(this, 'reached', pass.level >= row.level)
    selectPage(this.itemIcon, 'typeC', claimPageOf(row, row.advance && !adv))
    this.showReward(row)
    this.showBar(row)
    this.fingerBox.removeChildren()
    if (this.touchable && claimable.length === 1 && row.canGetReward) PassCheckDefine.createFingerTip(this.fingerBox)
  }

  hideSelectBg(isHidden: boolean): void {
    selectPage(this, 'hideBg', isHidden)
  }

  playUnLockAni(): void {
    if (this.row?.advance) selectPage(this.itemIcon, 'isLock', LockPage.OPENING)
    this.scheduleOnce(() => this.showLock(), UNLOCKING_MS)
  }

  private showLevel(): void {
    const level = this.row?.level ?? ''
    for (const name of ['txtLevel', 'txtLevel1', 'txtLevel2']) this.getChild(name).text = level
    if (this.levelLoader.component) this.levelLoader.component.text = level
  }

  private showLock(): void {
    selectPage(this.itemIcon, 'isLock', this.row?.advance && !this.adv ? LockPage.LOCKED : LockPage.OPEN)
  }

  private showReward(row: PassCheckLevelTypeData): void {
    const reward = firstRewardOf(row)
    const { roleID, skinID, forever } = reward?.itemTypeData ?? {}
    this.cell.initView(reward)
    this.itemIcon.getChild('txtAmount').text = !reward || (roleID && skinID && forever) ? '' : reward.amount
    this.cell.setForever()
    this.cell.showItemAni(!!row.bigReward)
    this.cell.setDay()
  }

  private showBar({ level, levelUpExp }: PassCheckLevelTypeData): void {
    const { pass, maxLevel } = PassCheckModel.inst
    let value = 0
    if (level < pass.level) value = levelUpExp
    else if (level === pass.level) value = Math.min(pass.exp, levelUpExp)
    this.expBar.visible = level < maxLevel
    this.expBar.max = levelUpExp || 1
    this.expBar.value = value
    selectPage(this.expBar, 'aniC', level === pass.level)
  }

  @Click()
  onClaim(): void {
    if (!this.row?.canGetReward) return
    const { level } = this.row
    CMD.instance.operlog(LogId.Log_3612)
    PassCheckDefine.claim(`level ${level}`, (handler, answered) => handler.cmdGetLevelReward(level, answered))
  }
}
