/*
 * Works out how far the player is with each guided reward and whether it is taken. `getState`
 * finds the row, passes it to the rule in `entries` under the same id, and lays the partial result
 * over a fresh `RewardGuideState`. The rules read the user's statistics, activity records and
 * other tables at each call, so nothing is kept between calls.
 */
import { GameModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { ModeDataInfo } from '#models/vo/ModeDataInfo'
import { activityRecord } from '#tables/activityRecord'
import { BaseConfig } from '#tables/BaseConfig'
import { Activity3Config } from '#tables/readers/Activity3Config'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { NewPlayerTaskConfig } from '#tables/readers/NewPlayerTaskConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import { tableHooks } from '#tables/tableHooks'

/** A reward that new players are shown the way to. `entries` has the rule for each id. */
export class RewardGuideTypeData extends rowOf<'rewardGuide'>() {
  /** The row of another table that has the reward's task. */
  arg!: { id: number }
  condition!: { num: number }
  /** The text while there is no progress. */
  content0!: string
  /** "%s" stands for progress and target. */
  content!: string
}

export class RewardGuideState {
  isReceivedReward = false
  progressValue = 0
  progressMax = 0
  showLook = false
  showGoReceive = false
}

type Entry = (row: RewardGuideTypeData) => Partial<RewardGuideState>

/** The reward for the first day's tasks. */
const FIRST_DAY_ROLE = 109
const LAST_LOGIN_REWARD = 8

function freeStatistic(statistic: keyof ModeDataInfo): number {
  return GlobalValue.userInfo.getModeData(GameModeID.free)[statistic]
}

function freeAndRankedStatistic(statistic: keyof ModeDataInfo): number {
  return freeStatistic(statistic) + GlobalValue.userInfo.getModeData(GameModeID.match5v1)[statistic]
}

/** Rewards that are claimed in the guide itself. */
function claimedInGuide(progress: () => number): Entry {
  // `progress` is a function so that the statistic is read at each call, not once when `entries`
  // is built.
  return ({ id, condition }) => ({ progressMax: condition.num, progressValue: progress(), isReceivedReward: !!GlobalValue.userInfo.rewardGuide?.finish?.[id] })
}

const newMap: Entry = ({ arg }) => ({
  progressMax: ActivityConfig.inst.getTypeData(arg.id)?.activityRuleArg.needStar[1] ?? 0,
  progressValue: freeStatistic('maxStar'),
  isReceivedReward: !!activityRecord(arg.id)?.reward,
})

const alwaysInProgress: Entry = () => ({ progressMax: 1 })

const entries: Record<number, Entry | undefined> = {
  1({ arg }) {
    const task = Activity3Config.inst.getTypeData(arg.id)
    return task ? { progressMax: task.completeGameCnt, progressValue: freeAndRankedStatistic('humanGameCnt'), isReceivedReward: task.isReceivedReward } : {}
  },
  2: claimedInGuide(() => freeAndRankedStatistic('ghostWinCnt')),
  3: claimedInGuide(() => freeAndRankedStatistic('completeGameCnt')),
  4: claimedInGuide(() => freeStatistic('completeGameCnt')),
  // Passing false keeps `getTaskList` from sorting the table's list in place. Claimable tasks
  // count as done: with 4 tasks, 2 claimed and 1 claimable, this gives 3 of 4. Owning the role for
  // good decides whether it is received.
  5: () => ({
    progressMax: NewPlayerTaskConfig.inst.getTaskList(1, false).length,
    progressValue: NewPlayerTaskConfig.inst.getFinishTaskAmount(1),
    isReceivedReward: !!tableHooks.roles.getRoleInfo(FIRST_DAY_ROLE)?.forever,
  }),
  6: newMap,
  7: newMap,
  // Covers two login rewards. On login day 2 with that day's reward unclaimed it is 1 of 1; once
  // claimed, the state falls back to 0 of 0 until day 3. Only both claims make it received.
  8() {
    const user = GlobalValue.userInfo
    const days = [2, 3]
    const isReceivedReward = days.every((day) => user.isReceivedSevenDaysReward(day))
    const isDue = days.includes(user.totalLoginDay) && !user.isReceivedSevenDaysReward(user.totalLoginDay)
    return isReceivedReward || isDue ? { progressMax: 1, progressValue: 1, isReceivedReward } : {}
  },
  9: alwaysInProgress,
  // Login day 7 gives 0 of 1, day 8 gives 1 of 1, and the claim counts only from then on.
  10() {
    const user = GlobalValue.userInfo
    const isReached = user.totalLoginDay >= LAST_LOGIN_REWARD
    return { progressMax: 1, progressValue: Number(isReached), isReceivedReward: isReached && user.isReceivedSevenDaysReward(LAST_LOGIN_REWARD) }
  },
  11: alwaysInProgress,
}

export class RewardGuideConfig extends BaseConfig<RewardGuideTypeData> {
  declare static readonly inst: RewardGuideConfig
  protected readonly typeDataClass = RewardGuideTypeData

  getState(id: number): RewardGuideState {
    const row = this.getTypeData(id)
    // `Object.assign` skips null and undefined sources, so an id without a row or a rule yields
    // the plain defaults, with a `progressMax` of 0.
    return Object.assign(new RewardGuideState(), row && entries[id]?.(row))
  }
}

registerTable('rewardGuide', RewardGuideConfig)
