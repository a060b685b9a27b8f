/** Which finished tasks the player has seen, by day. The activity's red dot and its tip at new rewards read the same record. */
import { ActivityId } from '#common/define/Enums'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { NewPlayerTaskConfig } from '#tables/readers/NewPlayerTaskConfig'

type TasksByDay = Record<number, number[] | undefined>

interface NewPlayerTaskSeenState {
  lastState?: TasksByDay
  newRewardDic?: TasksByDay
}

const seenState = (): NewPlayerTaskSeenState => ActivityMgr.getCustomData(ActivityId.NewPlayerTasks) ?? {}

export function hasUnseenReward(day: number): boolean {
  const seen = seenState().lastState?.[day] ?? []
  return NewPlayerTaskConfig.inst.canRewardByDay(day).some((id) => !seen.includes(id))
}

export function markDaySeen(day: number): void {
  const { lastState, newRewardDic } = seenState()
  const reached = { [day]: NewPlayerTaskConfig.inst.canRewardByDay(day) }
  ActivityMgr.setCustomDataValue(ActivityId.NewPlayerTasks, { lastState: { ...lastState, ...reached }, newRewardDic: { ...newRewardDic, ...reached } })
}
