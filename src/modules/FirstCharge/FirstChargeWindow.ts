import { LogId, StorePage, TaskState } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { buildWindow } from '#framework/module/OwnedWindow'
import { Toasts } from '#framework/ui/Toasts'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { FirstChargeNextDayWindow } from '#modules/FirstCharge/FirstChargeNextDayWindow'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Bonus } from '#session/rules/RewardUtil'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { showNamedRewards } from '#widgets/features/offers/showNamedRewards'
import { queuePopup } from '#widgets/features/queuePopup'
import { selectPage } from '#widgets/selectPage'

/** The two packages, in the order of the row's `bonus`. */
const SIDES = [
  { list: 'humanPos', roleID: 105, skinID: 10504 },
  { list: 'ghostPos', roleID: 308, skinID: 30802 },
]

/** Pages of "rewardC". */
enum RewardPage {
  RechargeMissing,
  FirstDay,
  SecondDay,
}

/** Pages of a claim button's "c1". */
const BUTTON_PAGES: Partial<Record<TaskState, string>> = { [TaskState.COMPLETED]: 'claimable', [TaskState.RECEIVED_REWARD]: 'claimed' }
/** The server sends the rewards right after the reply, and their popups should open first. */
const AFTER_REWARDS_MS = 300

function statesOfSides(): TaskState[] {
  const { state1, state2 } = MVCMgr.activityProxy.getFirstChargeState()
  return [state1, state2]
}

/** Two packages for a first recharge: either one at once, the other from the next day on. */
export class FirstChargeWindow extends ActivityPage<{ value: number }, { maxValue: number; bonus: Bonus[] }> {
  private chargeCom!: FuiComponent
  private labelNum!: FuiObject
  private nextDayWindow: FirstChargeNextDayWindow | undefined = undefined

  protected override initView(): void {
    super.initView()
    for (const [side, { roleID, skinID }] of SIDES.entries()) {
      this.getChildRecursive(`btnReward${side}`).onClick(() => this.claimDay(side))
      this.getChildRecursive(`btnLook${side + 1}`).onClick(() => ModuleMgr.openModule(UIDefine.RoleBook, true, { roleID, skinID }))
    }
  }

  override onStartUp(): void {
    CMD.instance.operlog(LogId.Log_3701)
    for (const [side, { list, skinID }] of SIDES.entries()) {
      showNamedRewards(this.getChildRecursive(list), this.args.bonus[side])
      this.showFigure(this.getChildRecursive(`roleBox${side}`), skinID)
    }
    super.onStartUp()
  }

  protected refresh(): void {
    const missing = this.args.maxValue - (this.record.value ?? 0)
    const states = statesOfSides()
    const isOneTaken = states.includes(TaskState.RECEIVED_REWARD) && states.includes(TaskState.COMPLETED)
    const earnedPage = isOneTaken ? RewardPage.SecondDay : RewardPage.FirstDay
    ActivityMgr.setCustomData(this.activityId, { ...MVCMgr.activityProxy.getFirstChargeState() })
    this.labelNum.text = missing
    selectPage(this.chargeCom, 'rewardC', missing > 0 ? RewardPage.RechargeMissing : earnedPage)
    for (const [side, state] of states.entries()) selectPage(this.chargeCom.getChild<FuiComponent>(`btnReward${side}`), 'c1', BUTTON_PAGES[state] ?? 'tomorrow')
  }

  private async claimDay(side: number): Promise<void> {
    const states = statesOfSides()
    const other = 1 - side
    if (this.showIfExpired() || states[side] === TaskState.RECEIVED_REWARD) return
    if (states[side] !== TaskState.COMPLETED) Toasts.show('请明天再来领取哦')
    else if ((await this.send('getReward', { index: side + 1 })) && states[other] !== TaskState.RECEIVED_REWARD && !this.isDisposed) {
      this.scheduleOnce(() => queuePopup(() => this.showNextDayWindow(other)), AFTER_REWARDS_MS)
    }
  }

  /** Returns nothing when the player has left the page before the popup's turn. */
  private showNextDayWindow(side: number): FirstChargeNextDayWindow | undefined {
    if (this.isDisposed || !this.onStage) return undefined
    this.nextDayWindow = buildWindow(FirstChargeNextDayWindow, UIDefine.FirstCharge, `firstChargeNextDay_${side}`).present(this.args.bonus[side])
    return this.nextDayWindow
  }

  @Click('btnCharge')
  onCharge(): void {
    CMD.instance.operlog(LogId.Log_3708)
    ModuleMgr.openModule(UIDefine.Store, true, { gotoPage: StorePage.EMoney })
  }

  override onHide(): void {
    super.onHide()
    this.nextDayWindow?.dispose()
  }

  override dispose(): void {
    this.nextDayWindow?.dispose()
    super.dispose()
  }
}
