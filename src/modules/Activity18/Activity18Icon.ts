/*
 * Counts down to the event's end on its icon, repainting once a second from initView until
 * dispose. The icon is created when the event's record has an end time other than 0 and the type
 * data allows it to be displayed.
 */
import { DateUtil } from '#common/DateUtil'
import { LogId, RedDotId } from '#common/define/Enums'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import { activityRecord } from '#tables/activityRecord'
import { ActivityTipIcon } from '#widgets/features/activity/ActivityTipIcon'

/** The icon counts down if its look has a label for that, and is removed when the time is over. */
export class Activity18Icon extends ActivityTipIcon {
  protected readonly plan = { dot: RedDotId.UpgradeEquip, log: LogId.Log_2043 }
  private timer: TimerId | undefined

  private get endTime(): number {
    return activityRecord(this.activityId)?.endTime ?? 0
  }

  override checkCreateSkin(): boolean {
    return !!this.endTime && this.typeData.isDisplay
  }

  override initView(): void {
    super.initView()
    this.timer = timers.every(() => this.updateAct(), 1000)
  }

  protected override updateAct(): void {
    const labTime = this.icon?.findChild('labTime')
    if (labTime) labTime.text = DateUtil.formatTime(DateUtil.secondsLeft(this.endTime), 3, true)
    super.updateAct()
  }

  override dispose(): void {
    // The timer's closure holds this icon, so it has to stop here; otherwise updateAct would go on
    // running for an icon that is already disposed.
    timers.clear(this.timer)
    super.dispose()
  }
}
