/*
 * Shows the reward of the test feedback activity and the days that are left, and lets the player
 * claim it. The record's flag decides whether the button to claim is there, at the start and after
 * each update of the activity data.
 */
import { DateUtil } from '#common/DateUtil'
import { ActivityId, LogId, LogType } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { activityArgs } from '#models/activity/activityStates'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import { activityRecord } from '#tables/activityRecord'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { RewardRow } from '#widgets/features/RewardRow'

/** A reward for everybody who has taken part in the test. */
export class Activity28Window extends MyModuleWindow {
  private btnGet!: FuiObject
  private lstBonus!: FuiList
  private txtDay!: FuiObject
  private com!: FuiComponent

  override onStartUp(): void {
    const { time } = activityRecord(ActivityId.TestFeedback) ?? {}
    new RewardRow(this.lstBonus).show(RewardUtil.analysisBonus(activityArgs(ActivityId.TestFeedback).bonus) ?? [])
    // Whole days are shown, rounded down: 2.5 days give 2, and less than one day gives 0. After
    // the end floor() would give -1 or less, which max() turns into 0.
    if (time) this.txtDay.text = Math.max(0, Math.floor(DateUtil.secondsLeft(time) / DAY_SECONDS))
    this.showClaimed()
    this.com.getTransition('t0').play()
  }

  private showClaimed(): void {
    // Without a record nothing counts as claimed, so the button is visible.
    this.btnGet.visible = !activityRecord(ActivityId.TestFeedback)?.flag
  }

  /** Also after a reconnect, which may have taken the answer to the claim. */
  $UPDATE_USER_ACTIVITY_INFO = this.showClaimed

  @Click('btnGet')
  onGet(): void {
    // Logged before the request, so the log also counts claims that fail.
    CMD.instance.operlog(LogId.Log_2803, LogType.OutBattle, [ActivityConfig.inst.getTypeData(ActivityId.TestFeedback)?.activityName])
    void this.closeAfter('reward', () => isAccepted(ActivityHandler.instance.getReward(ActivityId.TestFeedback)))
  }

  @Click('btnClose')
  onClose(): void {
    this.closeWindow()
  }
}
