import { LogId, StorePage, TaskState } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click, Controller } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { buildWindow } from '#framework/module/OwnedWindow'
import { Toasts } from '#framework/ui/Toasts'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { addRewards } from '#modules/FirstCharge/addRewards'
import { FirstChargeDbSkin } from '#modules/FirstCharge/FirstChargeDbSkin'
import { FirstChargeNextDayWindow } from '#modules/FirstCharge/FirstChargeNextDayWindow'
import { CMD } from '#net/CMD'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiObject } from '#platform/ui/FuiObject'
import { queueKept } from '#session/rules/popups'
import type { Bonus } from '#session/rules/RewardUtil'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { queuePopup } from '#widgets/features/queuePopup'
import { selectPage } from '#widgets/selectPage'

/** The two packages, in the order of the row's `bonus`. */
const SIDES = [
  { list: 'humanPos', roleID: 105, skinID: 10504, scale: 0.8 },
  { list: 'ghostPos', roleID: 308, skinID: 30802, scale: 1 },
]

/** Pages of "rewardC". */
enum RewardPage {
  RechargeMissing,
  FirstDay,
  SecondDay,
}

/** Pages of a claim button's "c1". */
enum ClaimPage {
  Claimable,
  Tomorrow,
  Claimed,
}

const CLAIM_PAGES: Partial<Record<TaskState, ClaimPage>> = { [TaskState.COMPLETED]: ClaimPage.Claimable, [TaskState.RECEIVED_REWARD]: ClaimPage.Claimed }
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
  @Controller('rewardC', 'chargeCom') private rewardC!: FuiController
  private nextDayWindow: FirstChargeNextDayWindow | undefined = undefined

  protected override initComponents(): void {
    for (const item of ['HumanDbSkin', 'GhostDbSkin']) this.registerComponent(item, FirstChargeDbSkin)
  }

  protected override initView(): void {
    super.initView()
    for (const [side, { list, roleID, skinID }] of SIDES.entries()) {
      addRewards(this.getChildRecursive(list), this.args.bonus[side])
      this.getChildRecursive(`btnReward${side}`).onClick(() => this.claimDay(side))
      this.getChildRecursive(`btnLook${side + 1}`).onClick(() => ModuleMgr.openModule(UIDefine.RoleBook, true, { roleID, skinID }))
    }
  }

  override onStartUp(): void {
    CMD.instance.operlog(LogId.Log_3701)
    for (const [side, { skinID, scale }] of SIDES.entries()) this.getChildRecursive<FirstChargeDbSkin>(`roleBox${side}`).addRoleDB(skinID, scale)
    super.onStartUp()
  }

  protected refresh(): void {
    const missing = this.args.maxValue - (this.record.value ?? 0)
    const states = statesOfSides()
    const isOneTaken = states.includes(TaskState.RECEIVED_REWARD) && states.includes(TaskState.COMPLETED)
    const earnedPage = isOneTaken ? RewardPage.SecondDay : RewardPage.FirstDay
    const seen = MVCMgr.activityProxy.getFirstChargeState()
    ActivityMgr.setCustomData(this.activityId, { ...seen })
    if (missing > 0) this.labelNum.text = missing
    // When both are taken, the page stays as it was, unless it still asks for a recharge.
    if (!seen.finish || this.rewardC.selectedIndex === RewardPage.RechargeMissing) {
      this.rewardC.selectedIndex = missing > 0 ? RewardPage.RechargeMissing : earnedPage
    }
    for (const [side, state] of states.entries()) {
      selectPage(this.chargeCom.getChild<FuiComponent>(`btnReward${side}`), 'c1', CLAIM_PAGES[state] ?? ClaimPage.Tomorrow)
    }
  }

  private async claimDay(side: number): Promise<void> {
    const states = statesOfSides()
    const other = 1 - side
    if (this.showIfExpired() || states[side] === TaskState.RECEIVED_REWARD) return
    if (states[side] !== TaskState.COMPLETED) Toasts.show('请明天再来领取哦')
    else if ((await this.send('getReward', { index: side + 1 })) && states[other] !== TaskState.RECEIVED_REWARD) {
      // Not a timer of the page, because the player may leave it meanwhile.
      timers.once(() => queuePopup(() => this.showNextDayWindow(other), queueKept), AFTER_REWARDS_MS)
    }
  }

  /** Returns nothing when the package can be claimed already, or the module is gone. */
  private showNextDayWindow(side: number): FirstChargeNextDayWindow | undefined {
    if (this.isDisposed || statesOfSides()[side] !== TaskState.IN_PROGRESS) return undefined
    this.nextDayWindow = buildWindow(FirstChargeNextDayWindow, UIDefine.FirstCharge, `firstChargeNextDay_${side}`).present(this.args.bonus[side])
    return this.nextDayWindow
  }

  @Click('btnCharge')
  onCharge(): void {
    CMD.instance.operlog(LogId.Log_3708)
    // A payment after the end brings nothing of what the page promises.
    if (!this.showIfExpired()) ModuleMgr.openModule(UIDefine.Store, true, { gotoPage: StorePage.EMoney })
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
