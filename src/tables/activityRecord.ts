import { above } from '#common/above'
import type { ActivityData } from '#models/vo/ActivityInfo'

/** The server's latest record of an activity; undefined if the player doesn't have the activity. */
export function activityRecord(activityID: number): ActivityData | undefined {
  return above.ActivityMgr?.getActivityData(activityID)?.activityData
}
