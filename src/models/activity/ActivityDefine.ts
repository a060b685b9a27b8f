import { DAY_SECONDS } from '#common/durations'
/**
 * When an activity has news. A red dot mostly compares with what the activity's page noted in the custom data when it
 * was read, a new reward with what the rule itself noted there at the last tip.
 *
 * Noting with a notification runs the rules again at once, inside the one that notes: each has to find nothing more
 * to note then.
 */

import { DateUtil } from '#common/DateUtil'
import { RoleType, TaskState } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { CustomData } from '#models/ActivityProxy'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { Activity30RewardInfo } from '#models/activity/activityStates'
import {
  activityArgs,
  dayNumber,
  getActivity18RecvCount,
  getActivity25RecvCount,
  getActivity30CanGetRewardInfo,
  getActivity34Emoney,
  getFirstChargeState,
  getWeekEndGiftCount,
  hasBit,
  isWithin,
  reachedTasks,
} from '#models/activity/activityStates'
import type { Notification } from '#platform/notify/Notification'
import { activityRecord } from '#tables/activityRecord'
import { listOf } from '#tables/listOf'
import { Activity3Config } from '#tables/readers/Activity3Config'
import { Activity20Config } from '#tables/readers/Activity20Config'
import { MonthCardConfig } from '#tables/readers/MonthCardConfig'
import { NewPlayerTaskConfig } from '#tables/readers/NewPlayerTaskConfig'
import { TaskCallingConfig } from '#tables/readers/TaskCallingConfig'
import { TaskDailyConfig } from '#tables/readers/TaskDailyConfig'

export interface ActivityRule {
  /** What concerns the activity besides changes of records and of custom data. */
  noticeInterests?: string[]
  /** false: a notification that concerns the activity can't have brought a dot. */
  needCheckRedDot?(id: number, note: Notification): boolean
  redDot?(id: number): number
  /** How many rewards can be claimed now. */
  canGetReward?(id: number): number
  /** The notification has made something claimable that the player wasn't told of. */
  newReward?(id: number, note: Notification): boolean
}

const INFO = MainNotes.UPDATE_USER_ACTIVITY_INFO

// --- the words of the rules

const custom = (id: number): CustomData => ActivityMgr.getCustomData(id) ?? {}
const remember = (id: number, values: CustomData) => ActivityMgr.setCustomDataValue(id, values)
const rememberQuietly = (id: number, values: CustomData) => ActivityMgr.setCustomDataValue(id, values, false)

const isNew = (id: number): boolean => ActivityMgr.getActivityData(id)?.isNew ?? false
const isNewOrAbsent = (id: number): boolean => ActivityMgr.getActivityData(id)?.isNew ?? true
const bringsRecord = (id: number, note: Notification): boolean => note.name === INFO && !!note.body?.[id]
const hasMore = <T>(now: readonly T[], known: readonly T[] = []): boolean => now.some((one) => !known.includes(one))

function hasRisen(id: number, count: number): boolean {
  const before = custom(id).newReward ?? 0
  remember(id, { newReward: count })
  return count > before
}

// --- families

const noRewards = { canGetReward: () => 0, newReward: () => false }
const noNews: ActivityRule = { ...noRewards, redDot: () => 0 }
const dotWhileNew = (id: number) => Number(isNewOrAbsent(id))
const newOnly: ActivityRule = { ...noRewards, redDot: dotWhileNew }

type TaskStates = Record<number, TaskState>

function taskList(states: () => TaskStates, noticeInterests: string[]): Required<Omit<ActivityRule, 'needCheckRedDot'>> {
  const claimableSince = (known: TaskStates = {}) =>
    Object.entries(states()).filter(([task, state]) => state === TaskState.COMPLETED && state !== known[Number(task)]).length
  return {
    noticeInterests,
    redDot: (id) => claimableSince(custom(id).lastState),
    canGetReward: () => claimableSince(),
    newReward(id, { name }) {
      if (name !== INFO && !noticeInterests.includes(name)) return false
      const { lastState = {}, newRewardDic } = custom(id)
      const count = claimableSince(newRewardDic)
      rememberQuietly(id, { lastState, newRewardDic: states() })
      return count > 0
    },
  }
}

function taskCount(count: () => number): ActivityRule {
  return { redDot: (id) => Number(count() > (custom(id).lastReadCnts ?? 0)), canGetReward: count }
}

/** A map or a mode has opened, and the reward for it isn't taken. */
function isUnlocked(id: number): boolean {
  const record = activityRecord(id)
  return !!record?.flag && !record.reward
}

const unlock = {
  canGetReward: (id) => Number(isUnlocked(id)),
  /** True once for each value of the flag. */
  newReward(id, note) {
    const flag = activityRecord(id)?.flag
    if (!bringsRecord(id, note) || !isUnlocked(id) || custom(id).newReward === flag) return false
    remember(id, { newReward: flag })
    return true
  },
} satisfies ActivityRule

// --- single activities

const firstCharge: ActivityRule = {
  redDot(id) {
    const { state1, state2 } = getFirstChargeState()
    const wasShown = custom(id).state1 === state1 && custom(id).state2 === state2
    return Number(!wasShown && [state1, state2].includes(TaskState.COMPLETED))
  },
}

/** In place of an entry's progress. */
const TAKEN = 100

/** Entries whose goal is reached and whose progress differs from the `known` one. */
function reachedEntries(id: number, known?: number[]): number {
  const entries = listOf<{ cnt: number }>(activityArgs(id).limit)
  return entries.filter(({ cnt }, i) => {
    const progress = activityRecord(id)?.cnts?.[i] ?? 0
    return progress !== TAKEN && progress >= cnt && (!known || progress !== (known[i] ?? 0))
  }).length
}

const progressList: ActivityRule = {
  redDot: (id) => reachedEntries(id, custom(id).lastReadCnts ?? []),
  canGetReward: (id) => reachedEntries(id),
  newReward(id, note) {
    if (!bringsRecord(id, note)) return false
    const before = custom(id).lastTipCnts ?? []
    remember(id, { lastTipCnts: activityRecord(id)?.cnts })
    return reachedEntries(id, before) > 0
  },
}

const roleGoals = taskList(() => Activity3Config.inst.getAllTaskState(), [MainNotes.ROLE_DATA_UPDATE])

type IdsByDay = Record<number, number[]>

function claimableByDay(): IdsByDay {
  const days = Array.from({ length: NewPlayerTaskConfig.inst.totalDay }, (_, i) => i + 1)
  return Object.fromEntries(days.map((day) => [day, NewPlayerTaskConfig.inst.canRewardByDay(day)]))
}

function hasDayWithMore(known: IdsByDay = {}): boolean {
  return Object.entries(claimableByDay()).some(([day, ids]) => hasMore(ids, known[Number(day)]))
}

/** Fields of the player that the first days' tasks count. */
const NEW_PLAYER_FIELDS = ['campMaxRoleLevel', 'maxRoleLevel', 'taskDaily', 'fansNum', 'followNum', 'userName']

/** Stars and games of a mode have changed. The player's model tells so only with the whole update, not among the changed fields. */
function bringsModeData({ name, body }: Notification): boolean {
  return name === MainNotes.USER_DATA_UPDATE && !!(body?.data?.modeData || body?.data?.updateData)
}

const newPlayerDays: ActivityRule = {
  noticeInterests: [MainNotes.USER_DATA_CHANGED, MainNotes.USER_DATA_UPDATE],
  needCheckRedDot(id, note) {
    if (note.name !== MainNotes.USER_DATA_CHANGED) return bringsModeData(note) || !!note.body?.[id]
    const changed = note.body?.data ?? {}
    return [...NEW_PLAYER_FIELDS.map((field) => changed[field]), changed.townWiki?.index].some(Boolean)
  },
  redDot: (id) => Number(hasDayWithMore(custom(id).lastState)),
  canGetReward: () => Number(hasDayWithMore()),
  newReward(id, note) {
    if (note.name !== INFO && note.name !== MainNotes.USER_DATA_CHANGED && !bringsModeData(note)) return false
    const { lastState = {}, newRewardDic } = custom(id)
    rememberQuietly(id, { lastState, newRewardDic: claimableByDay() })
    return hasDayWithMore(newRewardDic)
  },
}

const callingTasks: ActivityRule = {
  ...taskCount(() => TaskCallingConfig.inst.getFinishCount()),
  noticeInterests: [MainNotes.USER_DATA_CHANGED],
  newReward: (id, { body }) => !!body?.data?.taskCalling && hasRisen(id, TaskCallingConfig.inst.getFinishCount()),
}

const dailyTasks: ActivityRule = {
  ...taskCount(() => TaskDailyConfig.inst.getFinishCount()),
  noticeInterests: [MainNotes.USER_DATA_UPDATE],
  newReward(id) {
    const ids = TaskDailyConfig.inst.getFinishID()
    const before: number[] = custom(id).newReward ?? []
    if (ids.join() !== before.join()) remember(id, { newReward: ids })
    return hasMore(ids, before)
  },
}

/** A stage that the player reached in the test phases has a gift among its first `days` that isn't taken. */
export function hasTestPhaseGift(id: number, days = Number.POSITIVE_INFINITY): boolean {
  const stages: [string, object][] = Object.entries(activityArgs(id).dayBonus ?? {})
  return stages.some(([stage, gifts]) => {
    const { reach, reward } = activityRecord(id)?.[stage] ?? {}
    return reach && Object.keys(gifts).some((_, day) => day < days && !hasBit(reward, day))
  })
}

const testPhases: ActivityRule = {
  redDot(id) {
    if (isNewOrAbsent(id)) return 1
    const hasJustReached = isWithin(dayNumber(), activityArgs(id).neiCeTime?.[3]) && activityRecord(id)?.[3]?.reach && !custom(id)[3]?.reach
    return Number(!!hasJustReached && !LocalStorageMgr.instance.getLocalStorage('activity8_3_no_red'))
  },
  canGetReward: (id) => Number(dayNumber() >= activityArgs(id).gongCeTime?.startTime && hasTestPhaseGift(id, activityRecord(id)?.day ?? 0)),
  newReward: () => false,
}

const firstNewMap: ActivityRule = {
  redDot: (id) => Number(MVCMgr.inputCacheProxy.newMapOpenDot !== 1 && isUnlocked(id)),
  canGetReward: () => unlock.canGetReward(11),
  newReward(id, note) {
    if (!bringsRecord(id, note)) return false
    const isNews = isUnlocked(id) && !custom(id).newReward
    remember(id, { newReward: activityRecord(id)?.flag })
    return isNews
  },
}

function hasWinsAndStars(id: number): boolean {
  const record = activityRecord(id)
  if (!record || record.flag === 1) return false
  const { winCnt = 0, humanStar = 0, ghostStar = 0 } = record
  const { needWinCnt, needStar } = activityArgs(id)
  return winCnt >= needWinCnt && humanStar >= needStar[RoleType.HUMAN] && ghostStar >= needStar[RoleType.GHOST]
}

const winsAndStars: ActivityRule = {
  redDot: (id) => Number(isNew(id) || hasWinsAndStars(id)),
  canGetReward: (id) => Number(hasWinsAndStars(id)),
  newReward(id) {
    if (!hasWinsAndStars(id) || custom(id).flag) return false
    remember(id, { flag: 1 })
    return true
  },
}

const winsOfBothCamps: ActivityRule = {
  redDot(id) {
    const { flag, winCnt } = activityRecord(id) ?? {}
    return Number(isNew(id) || (flag !== 1 && !!winCnt && [0, 1].every((camp) => winCnt[camp] >= activityArgs(id).needWinCnt[camp])))
  },
}

enum CardDot {
  NOTHING,
  UNSEEN,
  SEEN,
}

const SEASON_CARD = 13

/** By card, the player's fields for its end, the rewards left, and today's being taken. */
function cardFields(): Record<string, (string | undefined)[]> {
  const season = MonthCardConfig.inst.getTypeData(SEASON_CARD)
  return {
    weekCardDot: ['weeklyCard', 'weeklyCardRewardCnt', 'weeklyCardFlag'],
    monthCardDot: ['monthCard', 'monthCardRewardCnt', 'monthCardFlag'],
    seasonalCardDot: [season?.fileName, season?.rewardCntFileName, season?.rewardFileName],
  }
}

const cards: ActivityRule = {
  redDot(id) {
    if (isNewOrAbsent(id)) return 1
    const before = custom(id)
    const dots = Object.entries(cardFields()).map(([card, fields]): [string, CardDot] => {
      const [end, left, isTaken] = fields.map((field = '') => Number(Reflect.get(GlobalValue.userInfo, field)) || 0)
      if (ActivityDefine.getDayByTimeStamp(end) <= 0 || left <= 0 || isTaken === 1) return [card, CardDot.NOTHING]
      return [card, before[card] === CardDot.SEEN ? CardDot.SEEN : CardDot.UNSEEN]
    })
    if (dots.some(([card, dot]) => dot !== before[card])) remember(id, Object.fromEntries(dots))
    return dots.filter(([, dot]) => dot === CardDot.UNSEEN).length
  },
}

const taskProgress: ActivityRule = {
  redDot: (id) => Number(isNewOrAbsent(id) || getActivity18RecvCount() > (custom(id).recvCount ?? 0)),
  canGetReward: getActivity18RecvCount,
  newReward: (id, note) => bringsRecord(id, note) && hasRisen(id, getActivity18RecvCount()),
}

const hasOtherWeekendCount = (id: number) => getWeekEndGiftCount() !== (custom(id).oldCount ?? 0)

const weekendGifts: ActivityRule = {
  redDot: (id) => (activityRecord(id)?.time && hasOtherWeekendCount(id) ? getWeekEndGiftCount() : 0),
  canGetReward: getWeekEndGiftCount,
  newReward: (id, note) => bringsRecord(id, note) && hasOtherWeekendCount(id),
}

const hasMoreLevelGifts = (known: object = {}) => hasMore(Object.keys(getActivity25RecvCount()), Object.keys(known))

const levelGifts: ActivityRule = {
  noticeInterests: [MainNotes.USER_DATA_UPDATE],
  redDot: (id) => Number(hasMoreLevelGifts(custom(id).canGet)),
  canGetReward: () => Object.keys(getActivity25RecvCount()).length,
  newReward(id, { name, body }) {
    if (name !== MainNotes.USER_DATA_UPDATE || !body?.data?.maxRoleLevel) return false
    const isNews = hasMoreLevelGifts(custom(id).newReward)
    remember(id, { newReward: getActivity25RecvCount() })
    return isNews
  },
}

/** The activity's page notes the whole record when it is read; this finds a reached task that the note lacks. */
function hasReachedUnseen(id: number): boolean {
  return reachedTasks(id).some((task) => !(custom(id).tasks?.[task]?.num >= activityArgs(id).tasks[task].num))
}

const taskTargets: ActivityRule = {
  redDot: (id) => Number(hasReachedUnseen(id)),
  canGetReward: (id) => reachedTasks(id).length,
  newReward: hasReachedUnseen,
}

function hasMoreTasksOrLevels(known?: Activity30RewardInfo): boolean {
  const { tasks, levels } = getActivity30CanGetRewardInfo()
  return hasMore(tasks, known?.tasks) || hasMore(levels, known?.levels)
}

const tasksAndLevels: ActivityRule = {
  redDot: (id) => Number(isNewOrAbsent(id) || hasMoreTasksOrLevels(custom(id).canGet)),
  canGetReward: () => Number(hasMoreTasksOrLevels()),
  newReward(id, note) {
    if (!bringsRecord(id, note) || !hasMoreTasksOrLevels(custom(id).newReward)) return false
    remember(id, { newReward: getActivity30CanGetRewardInfo() })
    return true
  },
}

export class ActivityDefine {
  /** By activity id. */
  static readonly ruleDic: Readonly<Record<number, ActivityRule | undefined>> = {
    1: firstCharge,
    2: progressList,
    3: { ...roleGoals, redDot: (id) => (isNew(id) ? 1 : roleGoals.redDot(id)) },
    5: newPlayerDays,
    6: callingTasks,
    7: dailyTasks,
    8: testPhases,
    9: noNews,
    10: { redDot: () => 0 },
    11: firstNewMap,
    12: winsAndStars,
    14: { redDot: (id) => Number(!ActivityMgr.getActivityFlagBit(id, 'flag', 1)) },
    15: winsOfBothCamps,
    16: cards,
    18: taskProgress,
    19: weekendGifts,
    20: taskList(() => Activity20Config.inst.getAllTaskState(), [MainNotes.ROLE_DATA_UPDATE, MainNotes.ROLE_DATA_OUTLINE, MainNotes.EQUIP_LEVEL_UP]),
    24: noNews,
    25: levelGifts,
    29: taskTargets,
    30: tasksAndLevels,
    33: newOnly,
    34: {
      ...noRewards,
      noticeInterests: [MainNotes.USER_DATA_UPDATE],
      redDot: () => Number(getActivity34Emoney() !== LocalStorageMgr.instance.activity34TodayEmoney),
    },
    35: { ...unlock, redDot: (id) => Number(MVCMgr.inputCacheProxy.newMapOpenDot35 !== 1 && isUnlocked(id)) },
    36: { ...unlock, redDot: dotWhileNew },
    39: noNews,
    40: newOnly,
    44: { ...noRewards, redDot: (id) => Number(isNewOrAbsent(id) || !activityRecord(id)?.times) },
    45: newOnly,
    // For trying things out.
    99999: { redDot: () => 1 },
  }

  /** Days until a time stamp of a server record; one that has begun counts. */
  static getDayByTimeStamp(seconds: number): number {
    return Math.ceil(Math.ceil(DateUtil.secondsLeft(seconds)) / DAY_SECONDS)
  }
}
