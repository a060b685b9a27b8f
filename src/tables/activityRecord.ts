import { above } from '#common/above'
import type { ActivityData } from '#models/vo/ActivityInfo'

/** What the server has last told of an activity; nothing for one that the player doesn't have. */
export function activityRecord(activityID: number): ActivityData | undefined {
  return above.ActivityMgr?.getActivityData(activityID)?.activityData
}
