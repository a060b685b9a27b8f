import { ActivityMgr } from '#models/activity/ActivityMgr'
import { ActivityDemoIcon } from '#modules/ActivityDemo/ActivityDemoIcon'

/** An example of an activity's icon. No row of the activities names it. */
export function register(): void {
  ActivityMgr.registerActivity('ActivityDemo', ActivityDemoIcon)
}
