/*
 * Draws one tile per login day from the user's record and a second tile for the day with a choice.
 * A change to one of the watched fields leads to updateList, which hands the tiles their days and
 * items and moves the one finger to the reward that is due. On a tap the tile itself decides
 * whether its day can be claimed, then sends the request; the choice tile opens a second window
 * instead. The window stores no claims, so the next user update is what redraws it, and a
 * completed record closes the module.
 */
import { ItemId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { askSure } from '#framework/ui/alerts'
import { CHOICE_DAY, SevenDaysLoginSelectRewardWindow } from '#modules/SevenDaysLogin/SevenDaysLoginSelectRewardWindow'
import { SevenDaysRewardItem } from '#modules/SevenDaysLogin/SevenDaysRewardItem'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { SevenDaysLoginConfig } from '#tables/readers/SevenDaysLoginConfig'
import { FingerTip } from '#widgets/marks/FingerTip'
import { selectPage } from '#widgets/selectPage'

/**
 * An update without any of these keys can't change a tile, so it causes no redraw.
 */
const WATCHED_FIELDS = ['sevenDaysFlag', 'sevenDaysGet', 'totalLoginDay']
/** From a tile's lower right corner to the finger. */
const FINGER_INSET = { x: 48, y: 64 }

/** One tile for each of the first login days. The rewards have to be claimed in order. */
export class SevenDaysLoginWindow extends MyModuleWindow {
  private uiCom!: FuiComponent
  private day2Select!: SevenDaysRewardItem
  private tiles: SevenDaysRewardItem[] = []
  private finger: FingerTip | undefined = undefined

  protected override initComponents(): void {
    for (const item of ['SevenDaysRewardItem', 'SevenDaysRewardRoleItem']) this.registerComponent(item, SevenDaysRewardItem)
  }

  protected override initView(): void {
    super.initView()
    // The children are named from 1 and the array counts from 0: tiles[0] is "day1", and day n is
    // tiles[n - 1].
    this.tiles = Array.from({ length: SevenDaysLoginConfig.inst.totalDays }, (_, i) => this.uiCom.getChild<SevenDaysRewardItem>(`day${i + 1}`))
    for (const tile of this.tiles)
      tile.onClick(() => {
        if (tile.checkClaimable()) tile.claim()
      })
  }

  override onStartUp(): void {
    this.updateList()
  }

  $USER_DATA_UPDATE(body?: { data?: object }): void {
    // A notification without a body or data counts as an empty object and is passed over.
    if (WATCHED_FIELDS.some((field) => field in (body?.data ?? {}))) this.updateList()
  }

  private updateList(): void {
    const user = GlobalValue.userInfo
    if (user.isSevenDaysLoginCompleted) {
      this.closeModule()
      return
    }
    this.day2Select.setData(CHOICE_DAY, [ItemId.ROLE_JIANYING, ItemId.ROLE_SICHU])
    for (const [i, tile] of this.tiles.entries()) {
      const row = SevenDaysLoginConfig.inst.getTypeData(i + 1)!
      tile.setData(i + 1, [(user.sevenDaysGet === 1 && row.reverseTipsItemId) || row.tipsItemId])
    }
    // The choice stays on offer up to and including CHOICE_DAY. From the next login day on, the
    // page shows the plain tile of that day, even if its reward is unclaimed.
    const showSelection = !user.isReceivedSevenDaysReward(CHOICE_DAY) && user.totalLoginDay <= CHOICE_DAY
    const due = user.firstDayOfNewSevenDaysReward
    selectPage(this.uiCom, 'showSelection', showSelection)
    selectPage(this.uiCom, 'reverseReward', user.sevenDaysGet)
    this.showFingerAt(showSelection && due === CHOICE_DAY ? this.day2Select : this.tiles[due - 1])
  }

  private showFingerAt(tile: FuiObject | undefined): void {
    this.finger ??= FingerTip.create(this.uiCom)
    this.finger.visible = !!tile
    // A tile at x 100 with a width of 200 gets the finger at 100 + 200 - 48 = 252.
    if (tile) this.finger.setPosition(tile.x + tile.width - FINGER_INSET.x, tile.y + tile.height - FINGER_INSET.y)
  }

  @Click('day2Select')
  onChoice(): void {
    if (this.day2Select.checkClaimable()) this.moduleMediator.openModuleWindow(SevenDaysLoginSelectRewardWindow, 'SelectRewardWindow')
  }

  @Click('btnClose')
  onClose(): void {
    if (GlobalValue.userInfo.hasNewSevenDaysReward) askSure('有奖励暂未领取\n确定要离开吗？', () => this.closeModule())
    else this.closeModule()
  }

  /** Closes the module when the window has faded out, because the next popup opens then. */
  private closeModule(): void {
    const close = () => ModuleMgr.closeModule(UIDefine.SevenDaysLogin)
    if (this.isShowing) this.hide(close)
    else close()
  }
}
