/** When an activity is over, and when a center lists it last. */
import { ActivityId, GameModeID, ItemId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { ActivityCenterDisplayRule } from '#models/activity/ActivityCenterDisplayRule'
import { activityRecord } from '#tables/activityRecord'
import type { ActivityTypeData } from '#tables/readers/ActivityConfig'
import { NewPlayerTaskConfig } from '#tables/readers/NewPlayerTaskConfig'
import { CallingTaskState, TaskCallingConfig } from '#tables/readers/TaskCallingConfig'
import { TaskDailyConfig } from '#tables/readers/TaskDailyConfig'
import { tableHooks } from '#tables/tableHooks'

/** The trailer ends for a player who has used an item of this kind. */
const ITEM_OF_TRAILER = 78

/** Whether an activity has ended, for those that don't just end at their date. */
const expiry: Record<number, (row: ActivityTypeData) => boolean> = {
  [ActivityId.NestingDolls]: (row) => !ActivityCenterDisplayRule.passes('act_23', row),
  [ActivityId.Trailer]: (row) => !!LocalStorageMgr.instance.getUseItemLog(ITEM_OF_TRAILER) || row.hasEnded,
  [ActivityId.RoleTasks](row) {
    if (row.hasEnded || ServerTime.instance.getServerDateValue() > row.playerTime.end.getTime()) return true
    const last = activityRecord(ActivityId.RoleTasks)?.tasks?.[3]
    return (last?.num ?? 0) >= row.activityRuleArg.maxNum && !!last?.isFinish
  },
  [ActivityId.Companions](row) {
    const { humanStar } = GlobalValue.userInfo.getModeData(GameModeID.free)
    const [least, most] = row.activityRuleArg.openStar
    return humanStar < least || humanStar > most || row.hasEnded
  },
}

/** New players have tasks on this many days. Later the activity keeps its place in the list. */
const NEW_PLAYER_DAYS = 6

/** Activities that are listed last once they have nothing left to give. */
const finished: Record<number, () => boolean> = {
  [ActivityId.NewPlayerTasks]() {
    const { loginDay } = GlobalValue.userInfo
    if (loginDay > NEW_PLAYER_DAYS) return false
    return Array.from({ length: loginDay }, (_, i) => i + 1).every((day) => NewPlayerTaskConfig.inst.finishTaskDay(day))
  },
  [ActivityId.CallingTasks]: () =>
    Object.keys(GlobalValue.userInfo.taskCalling ?? {}).every((id) => TaskCallingConfig.inst.getState(id) === CallingTaskState.CLAIMED),
  [ActivityId.DailyTasks]: () => TaskDailyConfig.inst.dicList.every(({ taskID }) => TaskDailyConfig.inst.isClaimed(taskID)),
  [ActivityId.TestPhases]() {
    const stages = activityRecord(ActivityId.TestPhases)
    return !stages?.[1]?.reach && !stages?.[2]?.reach && !!stages?.[3]?.selectID
  },
  [ActivityId.NestingDolls]() {
    const record = activityRecord(ActivityId.NestingDolls)
    if (record?.canOpen !== 0) return false
    return record.dayCnt === 0 || (MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.TAOWA_KEY) === 0 && (record.buyGiftCnt ?? 0) >= 1)
  },
}

tableHooks.isActivityOver = (row) => expiry[row.id]?.(row) ?? row.hasEnded
tableHooks.isActivityFinished = (id) => finished[id]?.() ?? false
