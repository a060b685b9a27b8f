/**
 * Rules for an activity's red dot and for the tip about new rewards. Both compare the player's record with the activity's custom data. For red dots, the
 * activity's page saves there what the player has seen. For new rewards, the rule itself saves what the last tip was about.
 *
 * Saving custom data with a notification runs the rules again at once, so a rule must find nothing to save the second time.
 */

import { hasBit } from '#common/CBitOperation'
import { DateUtil } from '#common/DateUtil'
import { RoleType, TaskState } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { dayNumber, isDayWithin } from '#common/serverDays'
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { CustomData } from '#models/ActivityProxy'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { Activity30RewardInfo } from '#models/activity/activityStates'
import {
  activityArgs,
  getActivity18RecvCount,
  getActivity25RecvCount,
  getActivity30CanGetRewardInfo,
  getActivity34Emoney,
  getFirstChargeState,
  getWeekEndGiftCount,
  reachedTasks,
} from '#models/activity/activityStates'
import type { Notification } from '#platform/notify/Notification'
import { activityRecord } from '#tables/activityRecord'
import { listOf } from '#tables/listOf'
import { Activity3Config } from '#tables/readers/Activity3Config'
import { Activity20Config } from '#tables/readers/Activity20Config'
import { MonthCardConfig, RewardCard } from '#tables/readers/MonthCardConfig'
import { NewPlayerTaskConfig } from '#tables/readers/NewPlayerTaskConfig'
import { TaskCallingConfig } from '#tables/readers/TaskCallingConfig'
import { TaskDailyConfig } from '#tables/readers/TaskDailyConfig'

/**
 * One rule object can serve several activities, so the methods take the activity's id. Everything
 * is optional: an activity without a tip has no `newReward`, and callers must allow for missing
 * members.
 */
export interface ActivityRule {
  /** Notifications for which the rules run, besides changes of records and of custom data. */
  noticeInterests?: string[]
  /** false: this notification can't have changed the red dot. */
  needCheckRedDot?(id: number, note: Notification): boolean
  /**
   * 0 for no dot. Many rules give 0 or 1, but some return a count, such as the number of cards or
   * tasks, so don't compare the result with 1.
   */
  redDot?(id: number): number
  /** How many rewards can be claimed now. */
  canGetReward?(id: number): number
  /** true: after this notification, a reward can be claimed that no tip has announced yet. */
  newReward?(id: number, note: Notification): boolean
}

const INFO = MainNotes.UPDATE_USER_ACTIVITY_INFO

// --- helpers of the rules

const customOf = (id: number): CustomData => ActivityMgr.getCustomData(id) ?? {}
const saveCustom = (id: number, values: CustomData) => ActivityMgr.setCustomDataValue(id, values)
/**
 * Doesn't notify, so the rules aren't run again. Meant for snapshots that are written on each
 * accepted notification, whether or not anything has changed in them.
 */
const saveCustomSilently = (id: number, values: CustomData) => ActivityMgr.setCustomDataValue(id, values, false)

const isNew = (id: number): boolean => ActivityMgr.getActivityData(id)?.isNew ?? false
/**
 * Differs from `isNew` only when the activity has no data yet: here that counts as new and gives a
 * dot, there it doesn't.
 */
const isNewOrAbsent = (id: number): boolean => ActivityMgr.getActivityData(id)?.isNew ?? true
const includesRecord = (id: number, note: Notification): boolean => note.name === INFO && !!note.body?.[id]
/**
 * Looks in one direction only. With `known` [2, 3], a `now` of [1, 2] has a new entry, but [2] has
 * none: entries that have disappeared don't count. Without `known`, one entry is enough.
 */
const hasNewEntry = <T>(now: readonly T[], known: readonly T[] = []): boolean => now.some((one) => !known.includes(one))

/** Saves how many rewards there are. true: more than before. */
function saveCount(id: number, count: number): boolean {
  // Must be read before the save, which overwrites it. A lower count is saved too, so a later rise
  // is noticed: after 3, 1 and 2, the last step returns true although 2 is less than 3.
  const before = customOf(id).newReward ?? 0
  saveCustom(id, { newReward: count })
  return count > before
}

// --- rules that several activities share

const noRewards = { canGetReward: () => 0, newReward: () => false }
const noHints: ActivityRule = { ...noRewards, redDot: () => 0 }
const dotWhileNew = (id: number) => Number(isNewOrAbsent(id))
const newOnly: ActivityRule = { ...noRewards, redDot: dotWhileNew }

type TaskStates = Record<number, TaskState>

/**
 * Builds the rule for an activity whose task states are worked out by a config reader. `states` is
 * a function so that each check reads the current states instead of those at loading time. The
 * custom data holds two separate snapshots: `lastState` for the red dot and `newRewardDic` for the
 * tip, so seeing one doesn't silence the other.
 */
function taskList(states: () => TaskStates, noticeInterests: string[]): Required<Omit<ActivityRule, 'needCheckRedDot'>> {
  // Counts the completed tasks that weren't completed in `known`. If tasks 1 and 2 are completed
  // and `known` has only task 1 as completed, the result is 1; without `known` it is 2. The keys
  // from `Object.entries` are strings, hence `Number`.
  const claimableSince = (known: TaskStates = {}) =>
    Object.entries(states()).filter(([task, state]) => state === TaskState.COMPLETED && state !== known[Number(task)]).length
  return {
    noticeInterests,
    redDot: (id) => claimableSince(customOf(id).lastState),
    canGetReward: () => claimableSince(),
    newReward(id, { name }) {
      if (name !== INFO && !noticeInterests.includes(name)) return false
      // Read before the save below replaces `newRewardDic`; read afterwards, it would equal the
      // current states and the count would be 0. `lastState` is written back as it was, because
      // the red dot still compares with it.
      const { lastState = {}, newRewardDic } = customOf(id)
      const count = claimableSince(newRewardDic)
      saveCustomSilently(id, { lastState, newRewardDic: states() })
      return count > 0
    },
  }
}

/**
 * For activities where only the number of finished tasks matters. With a `lastReadCnts` of 2, a
 * count of 3 gives a dot, while 2 or 1 gives none. `lastReadCnts` is a single number here, but a
 * list in `progressList`.
 */
function taskCount(count: () => number): ActivityRule {
  return { redDot: (id) => Number(count() > (customOf(id).lastReadCnts ?? 0)), canGetReward: count }
}

/** A map or a mode has opened, and the reward for it isn't taken. */
function isUnlocked(id: number): boolean {
  const record = activityRecord(id)
  return !!record?.flag && !record.reward
}

/**
 * `satisfies` keeps the methods known as present, so that `firstNewMap` can call `canGetReward`
 * without a check. Entries that spread this object add their own `redDot`.
 */
const unlock = {
  canGetReward: (id) => Number(isUnlocked(id)),
  /** True once for each value of the flag. */
  newReward(id, note) {
    const flag = activityRecord(id)?.flag
    // The last condition ends the repeated run that the save causes: by then the saved value
    // equals the flag.
    if (!includesRecord(id, note) || !isUnlocked(id) || customOf(id).newReward === flag) return false
    saveCustom(id, { newReward: flag })
    return true
  },
} satisfies ActivityRule

// --- single activities

const firstCharge: ActivityRule = {
  redDot(id) {
    const { state1, state2 } = getFirstChargeState()
    // The two states are compared as a pair. If one is still completed and was already shown, a
    // change of the other brings the dot back.
    const wasShown = customOf(id).state1 === state1 && customOf(id).state2 === state2
    return Number(!wasShown && [state1, state2].includes(TaskState.COMPLETED))
  },
}

/** Stands in the record instead of the progress once the reward was taken. */
const TAKEN = 100

/** Entries whose goal is reached and whose progress differs from the `known` one. */
function reachedEntries(id: number, known?: number[]): number {
  // With goals 5 and 10 and a progress of [5, 100], only the first entry counts: 100 means taken,
  // though it is above the goal. If `known` is [5], the first one drops out as well. Progress
  // beyond the goal, say from 5 to 6, makes the entry differ from `known` again.
  const entries = listOf<{ cnt: number }>(activityArgs(id).limit)
  return entries.filter(({ cnt }, i) => {
    const progress = activityRecord(id)?.cnts?.[i] ?? 0
    return progress !== TAKEN && progress >= cnt && (!known || progress !== (known[i] ?? 0))
  }).length
}

const progressList: ActivityRule = {
  redDot: (id) => reachedEntries(id, customOf(id).lastReadCnts ?? []),
  canGetReward: (id) => reachedEntries(id),
  newReward(id, note) {
    if (!includesRecord(id, note)) return false
    const before = customOf(id).lastTipCnts ?? []
    saveCustom(id, { lastTipCnts: activityRecord(id)?.cnts })
    return reachedEntries(id, before) > 0
  },
}

const roleGoals = taskList(() => Activity3Config.inst.getAllTaskState(), [MainNotes.ROLE_DATA_UPDATE])

type IdsByDay = Record<number, number[]>

/**
 * The days are numbered from 1 to `totalDay`, while the index of `Array.from` begins at 0.
 */
function claimableByDay(): IdsByDay {
  const days = Array.from({ length: NewPlayerTaskConfig.inst.totalDay }, (_, i) => i + 1)
  return Object.fromEntries(days.map((day) => [day, NewPlayerTaskConfig.inst.canRewardByDay(day)]))
}

function hasDayWithNewEntry(known: IdsByDay = {}): boolean {
  return Object.entries(claimableByDay()).some(([day, ids]) => hasNewEntry(ids, known[Number(day)]))
}

/** Fields of the player that the first days' tasks count. */
const NEW_PLAYER_FIELDS = ['campMaxRoleLevel', 'maxRoleLevel', 'taskDaily', 'fansNum', 'followNum', 'userName']

/** Whether stars or games of a mode have changed. Only the notification with the whole update says so, not the one with the changed fields. */
function includesModeData({ name, body }: Notification): boolean {
  return name === MainNotes.USER_DATA_UPDATE && !!(body?.data?.modeData || body?.data?.updateData)
}

const newPlayerDays: ActivityRule = {
  noticeInterests: [MainNotes.USER_DATA_CHANGED, MainNotes.USER_DATA_UPDATE],
  needCheckRedDot(id, note) {
    // Full updates matter if they carry mode data, and record updates if they contain this
    // activity. The notification about changed fields is checked against the list of fields; the
    // index of `townWiki` is nested, so it is looked up separately.
    if (note.name !== MainNotes.USER_DATA_CHANGED) return includesModeData(note) || !!note.body?.[id]
    const changed = note.body?.data ?? {}
    return [...NEW_PLAYER_FIELDS.map((field) => changed[field]), changed.townWiki?.index].some(Boolean)
  },
  redDot: (id) => Number(hasDayWithNewEntry(customOf(id).lastState)),
  canGetReward: () => Number(hasDayWithNewEntry()),
  newReward(id, note) {
    if (note.name !== INFO && note.name !== MainNotes.USER_DATA_CHANGED && !includesModeData(note)) return false
    const { lastState = {}, newRewardDic } = customOf(id)
    saveCustomSilently(id, { lastState, newRewardDic: claimableByDay() })
    return hasDayWithNewEntry(newRewardDic)
  },
}

const callingTasks: ActivityRule = {
  ...taskCount(() => TaskCallingConfig.inst.getFinishCount()),
  noticeInterests: [MainNotes.USER_DATA_CHANGED],
  // The count is saved only when the calling tasks are part of the notification; otherwise `&&`
  // stops before `saveCount`.
  newReward: (id, { body }) => !!body?.data?.taskCalling && saveCount(id, TaskCallingConfig.inst.getFinishCount()),
}

const dailyTasks: ActivityRule = {
  ...taskCount(() => TaskDailyConfig.inst.getFinishCount()),
  noticeInterests: [MainNotes.USER_DATA_UPDATE],
  newReward(id) {
    const ids = TaskDailyConfig.inst.getFinishID()
    const before: number[] = customOf(id).newReward ?? []
    // This rule doesn't filter notifications, so saving without this comparison would set it off
    // again without end. Ids that have disappeared are dropped from the saved list and count as
    // new when they return.
    if (ids.join() !== before.join()) saveCustom(id, { newReward: ids })
    return hasNewEntry(ids, before)
  },
}

/** Whether a gift can still be taken for a test phase that the player took part in; only the first `days` gifts count. */
export function hasTestPhaseGift(id: number, days = Number.POSITIVE_INFINITY): boolean {
  // A gift's bit in `reward` is its position within the stage, not its key. With `days` 2, only
  // positions 0 and 1 are checked, so a third gift that is still open doesn't count. Stages the
  // player hasn't reached are skipped.
  const stages: [string, object][] = Object.entries(activityArgs(id).dayBonus ?? {})
  return stages.some(([stage, gifts]) => {
    const { reach, reward } = activityRecord(id)?.[stage] ?? {}
    return reach && Object.keys(gifts).some((_, day) => day < days && !hasBit(reward, day))
  })
}

const testPhases: ActivityRule = {
  redDot(id) {
    if (isNewOrAbsent(id)) return 1
    // Applies only on the days of phase 3, once the player has reached it and until the custom
    // data holds that too.
    const hasReachedPhase = isDayWithin(dayNumber(), activityArgs(id).neiCeTime?.[3]) && activityRecord(id)?.[3]?.reach && !customOf(id)[3]?.reach
    return Number(!!hasReachedPhase && !LocalStorageMgr.instance.getLocalStorage('activity8_3_no_red'))
  },
  // The record's `day` limits how many gifts of each stage count; without it the limit is 0 and
  // nothing can be claimed. If there is no start day, the comparison with undefined is false.
  canGetReward: (id) => Number(dayNumber() >= activityArgs(id).gongCeTime?.startTime && hasTestPhaseGift(id, activityRecord(id)?.day ?? 0)),
  newReward: () => false,
}

const firstNewMap: ActivityRule = {
  redDot: (id) => Number(MVCMgr.inputCacheProxy.newMapOpenDot !== 1 && isUnlocked(id)),
  canGetReward: () => unlock.canGetReward(11),
  newReward(id, note) {
    if (!includesRecord(id, note)) return false
    // Must come before the save, which fills `newReward`. Unlike in `unlock`, any saved flag other
    // than 0 blocks the tip, not just the same one.
    const isNewReward = isUnlocked(id) && !customOf(id).newReward
    saveCustom(id, { newReward: activityRecord(id)?.flag })
    return isNewReward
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
    // This `flag` belongs to the custom data and marks the tip as given. It isn't the record's
    // `flag`, which `hasWinsAndStars` checks.
    if (!hasWinsAndStars(id) || customOf(id).flag) return false
    saveCustom(id, { flag: 1 })
    return true
  },
}

const winsOfBothCamps: ActivityRule = {
  redDot(id) {
    const { flag, winCnt } = activityRecord(id) ?? {}
    // `winCnt` is a list by camp here, not a single number as in `winsAndStars`. Both camps must
    // reach their goal: with goals [3, 3], wins of [5, 2] aren't enough.
    return Number(isNew(id) || (flag !== 1 && !!winCnt && [0, 1].every((camp) => winCnt[camp] >= activityArgs(id).needWinCnt[camp])))
  },
}

/**
 * Saved for each card in the custom data. `redDot` writes the first two values itself, but only
 * carries `SEEN` over.
 */
enum CardDot {
  NOTHING,
  UNSEEN,
  SEEN,
}

/** For each card, the names of the player's fields: its end, the number of rewards left, and whether today's was taken. */
function cardFields(): Record<string, (string | undefined)[]> {
  const season = MonthCardConfig.inst.getTypeData(RewardCard.Season)
  return {
    weekCardDot: ['weeklyCard', 'weeklyCardRewardCnt', 'weeklyCardFlag'],
    monthCardDot: ['monthCard', 'monthCardRewardCnt', 'monthCardFlag'],
    seasonalCardDot: [season?.fileName, season?.rewardCntFileName, season?.rewardFileName],
  }
}

const cards: ActivityRule = {
  redDot(id) {
    if (isNewOrAbsent(id)) return 1
    const before = customOf(id)
    const dots = Object.entries(cardFields()).map(([card, fields]): [string, CardDot] => {
      // Anything that isn't a number becomes 0, so a card without data ends up as `NOTHING`.
      const [end, left, isTaken] = fields.map((field = '') => Number(Reflect.get(GlobalValue.userInfo, field)) || 0)
      // Taking today's reward also replaces a saved `SEEN`. Once the flag is no longer 1, the card
      // therefore becomes `UNSEEN` and gets its dot again.
      if (DateUtil.daysLeft(end) <= 0 || left <= 0 || isTaken === 1) return [card, CardDot.NOTHING]
      return [card, before[card] === CardDot.SEEN ? CardDot.SEEN : CardDot.UNSEEN]
    })
    // Saves only on a change. The save runs this method again, and the second time the dots equal
    // the saved ones.
    if (dots.some(([card, dot]) => dot !== before[card])) saveCustom(id, Object.fromEntries(dots))
    return dots.filter(([, dot]) => dot === CardDot.UNSEEN).length
  },
}

const taskProgress: ActivityRule = {
  redDot: (id) => Number(isNewOrAbsent(id) || getActivity18RecvCount() > (customOf(id).recvCount ?? 0)),
  canGetReward: getActivity18RecvCount,
  newReward: (id, note) => includesRecord(id, note) && saveCount(id, getActivity18RecvCount()),
}

/**
 * Any difference counts, not just a rise: with an `oldCount` of 2, a count of 1 still gives a dot.
 */
const hasOtherWeekendCount = (id: number) => getWeekEndGiftCount() !== (customOf(id).oldCount ?? 0)

const weekendGifts: ActivityRule = {
  redDot: (id) => (activityRecord(id)?.time && hasOtherWeekendCount(id) ? getWeekEndGiftCount() : 0),
  canGetReward: getWeekEndGiftCount,
  newReward: (id, note) => includesRecord(id, note) && hasOtherWeekendCount(id),
}

/**
 * Compares only the keys; a different value under a known key isn't new.
 */
const hasNewLevelGift = (known: object = {}) => hasNewEntry(Object.keys(getActivity25RecvCount()), Object.keys(known))

const levelGifts: ActivityRule = {
  noticeInterests: [MainNotes.USER_DATA_UPDATE],
  redDot: (id) => Number(hasNewLevelGift(customOf(id).canGet)),
  canGetReward: () => Object.keys(getActivity25RecvCount()).length,
  newReward(id, { name, body }) {
    if (name !== MainNotes.USER_DATA_UPDATE || !body?.data?.maxRoleLevel) return false
    const isNewReward = hasNewLevelGift(customOf(id).newReward)
    saveCustom(id, { newReward: getActivity25RecvCount() })
    return isNewReward
  },
}

/** Whether a task was completed since the activity's page was last open: the page saves the whole record. */
function hasReachedUnseen(id: number): boolean {
  // Written as a negated `>=` because a task without saved progress must count as unseen, and
  // `undefined < 10` would be false. With a goal of 10, a saved 7 is unseen and a saved 10 is
  // seen.
  return reachedTasks(id).some((task) => !(customOf(id).tasks?.[task]?.num >= activityArgs(id).tasks[task].num))
}

const taskTargets: ActivityRule = {
  redDot: (id) => Number(hasReachedUnseen(id)),
  canGetReward: (id) => reachedTasks(id).length,
  newReward: hasReachedUnseen,
}

function hasNewTaskOrLevel(known?: Activity30RewardInfo): boolean {
  const { tasks, levels } = getActivity30CanGetRewardInfo()
  return hasNewEntry(tasks, known?.tasks) || hasNewEntry(levels, known?.levels)
}

const tasksAndLevels: ActivityRule = {
  redDot: (id) => Number(isNewOrAbsent(id) || hasNewTaskOrLevel(customOf(id).canGet)),
  canGetReward: () => Number(hasNewTaskOrLevel()),
  newReward(id, note) {
    // Saves only if something is new, so the repeated run stops here. The red dot has its own
    // snapshot, `canGet`.
    if (!includesRecord(id, note) || !hasNewTaskOrLevel(customOf(id).newReward)) return false
    saveCustom(id, { newReward: getActivity30CanGetRewardInfo() })
    return true
  },
}

/**
 * The table that ties ids to rules; an id without an entry gives undefined. Where an entry spreads
 * a shared rule, its own `redDot` must come after the spread, or the shared one would replace it.
 */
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
    9: noHints,
    10: { redDot: () => 0 },
    11: firstNewMap,
    12: winsAndStars,
    14: { redDot: (id) => Number(!ActivityMgr.getActivityFlagBit(id, 'flag', 1)) },
    15: winsOfBothCamps,
    16: cards,
    18: taskProgress,
    19: weekendGifts,
    20: taskList(() => Activity20Config.inst.getAllTaskState(), [MainNotes.ROLE_DATA_UPDATE, MainNotes.ROLE_DATA_OUTLINE, MainNotes.EQUIP_LEVEL_UP]),
    24: noHints,
    25: levelGifts,
    29: taskTargets,
    30: tasksAndLevels,
    33: newOnly,
    34: {
      ...noRewards,
      noticeInterests: [MainNotes.USER_DATA_UPDATE],
      // Compares with a value in local storage, not with custom data. A drop counts as much as a
      // rise.
      redDot: () => Number(getActivity34Emoney() !== LocalStorageMgr.instance.activity34TodayEmoney),
    },
    35: { ...unlock, redDot: (id) => Number(MVCMgr.inputCacheProxy.newMapOpenDot35 !== 1 && isUnlocked(id)) },
    36: { ...unlock, redDot: dotWhileNew },
    39: noHints,
    40: newOnly,
    44: { ...noRewards, redDot: (id) => Number(isNewOrAbsent(id) || !activityRecord(id)?.times) },
    45: newOnly,
    // For tests by developers.
    99999: { redDot: () => 1 },
  }

  /** The same as `DateUtil.daysLeft`. */
  static readonly getDayByTimeStamp = DateUtil.daysLeft
}
