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

/** A reward that the guide points new players to; what each id means is fixed. */
export class RewardGuideTypeData extends rowOf<'rewardGuide'>() {
  /** The row of another table that it follows. */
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

function inFree(statistic: keyof ModeDataInfo): number {
  return GlobalValue.userInfo.getModeData(GameModeID.free)[statistic]
}

function inFreeAndRanked(statistic: keyof ModeDataInfo): number {
  return inFree(statistic) + GlobalValue.userInfo.getModeData(GameModeID.match5v1)[statistic]
}

/** Rewards that are claimed in the guide itself. */
function own(progress: () => number): Entry {
  return ({ id, condition }) => ({ progressMax: condition.num, progressValue: progress(), isReceivedReward: !!GlobalValue.userInfo.rewardGuide?.finish?.[id] })
}

const newMap: Entry = ({ arg }) => ({
  progressMax: ActivityConfig.inst.getTypeData(arg.id)?.activityRuleArg.needStar[1] ?? 0,
  progressValue: inFree('maxStar'),
  isReceivedReward: !!activityRecord(arg.id)?.reward,
})

const neverReached: Entry = () => ({ progressMax: 1 })

const entries: Record<number, Entry | undefined> = {
  1({ arg }) {
    const task = Activity3Config.inst.getTypeData(arg.id)
    return task ? { progressMax: task.completeGameCnt, progressValue: inFreeAndRanked('humanGameCnt'), isReceivedReward: task.isReceivedReward } : {}
  },
  2: own(() => inFreeAndRanked('ghostWinCnt')),
  3: own(() => inFreeAndRanked('completeGameCnt')),
  4: own(() => inFree('completeGameCnt')),
  5: () => ({
    progressMax: NewPlayerTaskConfig.inst.getTaskList(1, false).length,
    progressValue: NewPlayerTaskConfig.inst.getFinishTaskAmount(1),
    isReceivedReward: !!tableHooks.roles.getRoleInfo(FIRST_DAY_ROLE)?.forever,
  }),
  6: newMap,
  7: newMap,
  8() {
    const user = GlobalValue.userInfo
    const days = [2, 3]
    const isReceivedReward = days.every((day) => user.isReceivedSevenDaysReward(day))
    const isDue = days.includes(user.totalLoginDay) && !user.isReceivedSevenDaysReward(user.totalLoginDay)
    return isReceivedReward || isDue ? { progressMax: 1, progressValue: 1, isReceivedReward } : {}
  },
  9: neverReached,
  10() {
    const user = GlobalValue.userInfo
    const isReached = user.totalLoginDay >= LAST_LOGIN_REWARD
    return { progressMax: 1, progressValue: Number(isReached), isReceivedReward: isReached && user.isReceivedSevenDaysReward(LAST_LOGIN_REWARD) }
  },
  11: neverReached,
}

export class RewardGuideConfig extends BaseConfig<RewardGuideTypeData> {
  declare static readonly inst: RewardGuideConfig
  protected readonly typeDataClass = RewardGuideTypeData

  getState(id: number): RewardGuideState {
    const row = this.getTypeData(id)
    return Object.assign(new RewardGuideState(), row && entries[id]?.(row))
  }
}

registerTable('rewardGuide', RewardGuideConfig)
