import { LogId } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { PassCheckDefine } from '#modules/UiPassCheck/PassCheckDefine'
import { CMD } from '#net/CMD'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { PassCheckLevelTypeData } from '#tables/readers/PassCheckLevelConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { ItemTipsMgr } from '#widgets/cells/ItemTipsMgr'
import { cellWithoutTips } from '#widgets/features/items/cells'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { firstRewardOf } from '#widgets/features/pass/passRewards'
import { selectPage } from '#widgets/selectPage'

/** Pages of "typeC". */
enum Claim {
  NOT_YET,
  READY,
  TAKEN,
}

/** Pages of "isLock". */
enum Lock {
  OPEN,
  LOCKED,
  OPENING,
}

const UNLOCKING_MS = 1000

/** A level on the track. */
export class PassCheckRewardItem extends MyComponent(FuiButton) {
  row: PassCheckLevelTypeData | undefined = undefined
  private itemIcon!: FuiComponent
  private expBar!: FuiProgressBar
  private fingerBox!: FuiComponent
  private cell!: ItemBaseBox
  /** What it was last drawn for. */
  private adv: number | undefined = undefined

  override onConstruct(): void {
    super.onConstruct()
    this.cell = cellWithoutTips(this.itemIcon.getChild('box'))
    this.on(FuiEvents.TOUCH_BEGIN, () => {
      if (this.cell.itemInfo?.hasTypeData) ItemTipsMgr.getInstance().showItemTips(this.cell)
    })
    for (const type of [FuiEvents.TOUCH_END, FuiEvents.ROLL_OUT]) this.on(type, () => ItemTipsMgr.getInstance().hideItemTips())
  }

  setRewardItem(row: PassCheckLevelTypeData, selectedLevel: number, adv: number): void {
    const { pass, levelRewardIdList: claimable } = PassCheckModel.inst
    // A lock that has just become unnecessary is kept until its animation opens it.
    const keepsLock = !!adv && this.adv === 0 && this.row === row
    this.row = row
    this.adv = adv
    if (!keepsLock) this.showLock()
    this.getChild('txtLevel').text = row.level
    selectPage(this, 'hideBg', selectedLevel !== row.level)
    selectPage(this, 'reached', pass.level >= row.level)
    selectPage(this.itemIcon, 'typeC', row.canGetReward ? Claim.READY : pass.getLeReward(row.level) ? Claim.TAKEN : Claim.NOT_YET)
    this.showReward(row)
    this.showBar(row)
    this.fingerBox.removeChildren()
    if (this.touchable && claimable.length === 1 && row.canGetReward) PassCheckDefine.createFingerTip(this.fingerBox)
  }

  playUnLockAni(): void {
    if (this.row?.advance) selectPage(this.itemIcon, 'isLock', Lock.OPENING)
    this.scheduleOnce(() => this.showLock(), UNLOCKING_MS)
  }

  private showLock(): void {
    selectPage(this.itemIcon, 'isLock', this.row?.advance && !this.adv ? Lock.LOCKED : Lock.OPEN)
  }

  private showReward(row: PassCheckLevelTypeData): void {
    const reward = firstRewardOf(row)
    const { roleID, skinID, forever } = reward?.itemTypeData ?? {}
    this.cell.initView(reward)
    this.itemIcon.getChild('txtAmount').text = !reward || (roleID && skinID && forever) ? '' : reward.amount
    if (!reward) return
    this.cell.setForever()
    this.cell.showItemAni(!!row.bigReward)
    this.cell.setDay()
  }

  private showBar({ level, levelUpExp }: PassCheckLevelTypeData): void {
    const { pass, maxLevel } = PassCheckModel.inst
    const value = level < pass.level ? levelUpExp : level === pass.level ? Math.min(pass.exp, levelUpExp) : 0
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
    PassCheckDefine.claim((handler, answered) => handler.cmdGetLevelReward(level, answered))
  }
}
