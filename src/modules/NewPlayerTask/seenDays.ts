/** Which finished tasks the player has seen, by day. The activity's red dot and its tip at new rewards read the same record. */
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { NewPlayerTaskConfig } from '#tables/readers/NewPlayerTaskConfig'

const ACTIVITY = 5

type TasksByDay = Record<number, number[] | undefined>

interface NewPlayerTaskSeenState {
  lastState?: TasksByDay
  newRewardDic?: TasksByDay
}

const seenState = (): NewPlayerTaskSeenState => ActivityMgr.getCustomData(ACTIVITY) ?? {}

export function hasUnseenReward(day: number): boolean {
  const seen = seenState().lastState?.[day] ?? []
  return NewPlayerTaskConfig.inst.canRewardByDay(day).some((id) => !seen.includes(id))
}

export function markDaySeen(day: number): void {
  const { lastState, newRewardDic } = seenState()
  const reached = { [day]: NewPlayerTaskConfig.inst.canRewardByDay(day) }
  ActivityMgr.setCustomDataValue(ACTIVITY, { lastState: { ...lastState, ...reached }, newRewardDic: { ...newRewardDic, ...reached } })
}
