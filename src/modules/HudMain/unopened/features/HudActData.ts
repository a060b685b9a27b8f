import { ActivityId } from '#common/define/Enums'
import { Log } from '#common/Log'
import { ServerTime } from '#common/ServerTime'
import { daysSince } from '#common/serverDays'
import { activityRecord } from '#tables/activityRecord'
import { ACTIVITY_OPEN, ActivityConfig } from '#tables/readers/ActivityConfig'

export enum FirstChargeDot {
  NONE,
  SHOWN,
  FINISHED,
}

/** Both bits of `flag`, one for each reward that was taken. */
const BOTH_REWARDS = 0b11

export class HudActData {
  /** The first reward can be claimed as soon as enough is paid, the second from the next day on. */
  static showtFirstChrageRedPoint(): FirstChargeDot {
    const row = ActivityConfig.inst.getTypeData(ActivityId.FirstCharge)
    Log.d('HudActData', row?.endTime, ServerTime.instance.getServerDateValue())
    if (row?.IsOpen !== ACTIVITY_OPEN) return FirstChargeDot.NONE
    const { value = 0, flag = 0, time = 0 } = activityRecord(ActivityId.FirstCharge) ?? {}
    const taken = flag & BOTH_REWARDS
    if (row.isExpired || taken === BOTH_REWARDS) return FirstChargeDot.FINISHED
    const isDue = value >= row.activityRuleArg.maxValue && (taken === 0 || daysSince(time) > 0)
    return isDue ? FirstChargeDot.SHOWN : FirstChargeDot.NONE
  }
}
