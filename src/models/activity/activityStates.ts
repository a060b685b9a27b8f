/** Computes states of single activities from the player's record, the table row and the time. */
import { hasBit } from '#common/CBitOperation'
import { CharBitOperation } from '#common/CharBitOperation'
import { DateUtil } from '#common/DateUtil'
import { ActivityId, GameModeID, ItemId, TaskState } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { activityRecord } from '#tables/activityRecord'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { activity30Config } from '#tables/readers/activity30Config'
import { Star2Config } from '#tables/readers/Star2Config'
import { stateOfTask } from '#tables/taskStates'

export interface FirstChargeState {
  finish: boolean
  state1: TaskState
  state2: TaskState
}

export interface OnlineGiftState {
  canGet: boolean
  /** Time left, such as "07:05"; empty when a gift can be taken. */
  time: string
  /** Today's gifts are all taken. */
  tomorrow: boolean
}

export interface WeekEndGift {
  state: TaskState
  date: Date
}

export interface Activity30RewardInfo {
  tasks: number[]
  levels: number[]
}

/** As `Date.getDay` counts. */
const SATURDAY = 6

/** The arguments of an activity's row; empty without one. */
// biome-ignore lint/suspicious/noExplicitAny: each activity has arguments of its own
export function activityArgs(id: number): any {
  return ActivityConfig.inst.getTypeData(id)?.activityRuleArg ?? {}
}

/** Ids of the record's tasks that have met the targets of the row and aren't claimed. */
export function reachedTasks(id: number): number[] {
  const tasks: Record<number, { num?: number; isFinish?: number }> = activityRecord(id)?.tasks ?? {}
  return Object.keys(tasks)
    .map(Number)
    .filter((task) => !tasks[task].isFinish && (tasks[task].num ?? 0) >= activityArgs(id).tasks?.[task]?.num)
}

/** One of the two rewards can be taken at once, the other from the next day on. */
export function getFirstChargeState(): FirstChargeState {
  const { value = 0, flag = 0, time = 0 } = activityRecord(ActivityId.FirstCharge) ?? {}
  const taken = [hasBit(flag, 0), hasBit(flag, 1)]
  const finish = taken.every(Boolean)
  const isPaid = finish || value >= activityArgs(ActivityId.FirstCharge).maxValue
  const isDue = !taken.includes(true) || ServerTime.instance.getServerDateValue() > DateUtil.stampToDate(time).setHours(24, 0, 0, 0)
  const [state1, state2] = taken.map((isTaken) => stateOfTask(isPaid && isTaken, isPaid && isDue))
  return { finish, state1, state2 }
}

export function getOnlineGiftState(): OnlineGiftState {
  const waits: number[] = activityArgs(ActivityId.OnlineGifts).cd ?? [0]
  const stamp = ServerTime.instance.getTimeStampSeconds()
  const { index = 0, nextTime = 0 } = activityRecord(ActivityId.OnlineGifts) ?? { nextTime: stamp + waits[0] }
  if (index >= waits.length) {
    const serverSeconds = Math.floor(ServerTime.instance.getServerDateValue() / 1000)
    const sinceMidnight = (serverSeconds - MVCMgr.activityProxy.timeZoneOffset) % DAY_SECONDS
    return { canGet: false, time: StringUtil.formatTimeStrFromSec(DAY_SECONDS - sinceMidnight + waits[0]), tomorrow: true }
  }
  const canGet = stamp >= nextTime
  return { canGet, time: canGet ? '' : StringUtil.formatTimeStrFromSec(nextTime - stamp), tomorrow: false }
}

/** The start of the first Saturday or Sunday after that day. */
export function getStartDate(date: Date): Date {
  const start = nextWeekendDay(date)
  start.setHours(0, 0, 0, 0)
  return start
}

/** Calculated instead of tried day by day, because such a loop would never end for an invalid date. */
export function nextWeekendDay(date: Date): Date {
  const next = new Date(date)
  next.setDate(next.getDate() + (SATURDAY - next.getDay() || 1))
  return next
}

/** The first day of a period of weekend gifts. If a later period starts on a weekday, its gifts wait for the weekend. */
export function firstGiftDay(start: number, period: number): Date {
  const day = DateUtil.stampToDate(start)
  return period === 0 || day.getDay() % SATURDAY === 0 ? day : getStartDate(day)
}

/** The gifts of every period that was bought. Before the first purchase: the gifts that it would bring. */
export function getWeekEndGiftState(): WeekEndGift[] {
  const record = activityRecord(ActivityId.WeekendGifts)
  const serverDate = ServerTime.instance.getServerDate()
  const periods: number[][] | undefined = record?.time == null ? undefined : Object.values(record.time)
  const starts = periods?.map(([start], period) => firstGiftDay(start, period)) ?? [getStartDate(serverDate)]
  const bonuses = Object.keys(activityArgs(ActivityId.WeekendGifts).weekBonus ?? {})
  return starts.flatMap((start, period) => {
    let date = start
    return bonuses.map((_, bonus) => {
      if (bonus > 0) date = nextWeekendDay(date)
      const hasCome = !!record && date <= serverDate
      return { state: stateOfTask(hasCome && hasBit(record.reward?.[period], bonus), hasCome), date }
    })
  })
}

export function getWeekEndGiftCount(): number {
  const record = activityRecord(ActivityId.WeekendGifts)
  if (!record || !Array.isArray(record.time ?? [])) return 0
  const forPaying = Object.values(record.flag ?? {}).filter(Boolean)
  return forPaying.length + getWeekEndGiftState().filter(({ state }) => state === TaskState.COMPLETED).length
}

export function getActivity18RecvCount(): number {
  const tasks: { num?: number; finish?: number }[] = Object.values(activityRecord(ActivityId.Upgrades)?.tasks ?? {})
  return tasks.filter(({ num, finish }) => num && !finish).length
}

/** Keys that can still be used until the activity stops refreshing, beyond those in the bag. */
export function getActivity23CanBuyCount(): number {
  const record = activityRecord(ActivityId.NestingDolls)
  const row = record && ActivityConfig.inst.getTypeData(ActivityId.NestingDolls)
  if (!row) return 0
  const { stopRefreshDate, dayCnt } = row.activityRuleArg
  const days = DateUtil.getDaysDiff(ServerTime.instance.getServerDate(), row.getDateObj(stopRefreshDate, '-'))
  return Math.max(0, days * dayCnt + (record.dayCnt ?? 0) - MVCMgr.itemProxy.getItemTotalAmount(ItemId.TAOWA_KEY))
}

/** The free gifts that the player's level has reached and that aren't taken, by index. */
export function getActivity25RecvCount(): Record<number, true> {
  const gifts: [string, { freeLevel: number }][] = Object.entries(activityArgs(ActivityId.LevelGifts).freeInfo ?? {})
  const waiting = gifts.filter(
    ([index, { freeLevel }]) => GlobalValue.userInfo.maxRoleLevel >= freeLevel && !activityRecord(ActivityId.LevelGifts)?.reward?.[index],
  )
  return Object.fromEntries(waiting.map(([index]) => [index, true]))
}

export function getActivity30Time(): { start: Date; end: Date } {
  return ActivityConfig.inst.getTypeData(ActivityId.RoleLevels)!.playerTime
}

/** Empty until the player owns the activity's role for ever. */
export function getActivity30CanGetRewardInfo(): Activity30RewardInfo {
  const record = activityRecord(ActivityId.RoleLevels)
  if (!record || !MVCMgr.roleProxy.getRoleInfo(activityArgs(ActivityId.RoleLevels).roleID)?.forever) return { tasks: [], levels: [] }
  const taken = new CharBitOperation(record.rbit)
  const reached = Array.from({ length: activity30Config.inst.getLevel(record.cnt ?? 0) }, (_, i) => i + 1)
  return { tasks: reachedTasks(ActivityId.RoleLevels), levels: reached.filter((level) => !taken.GetBit(level - 1)) }
}

/** Today's amount, by the player's best grade in the free mode. */
export function getActivity34Emoney(): number {
  const grade = Star2Config.inst.getInfoByStar(GlobalValue.userInfo.getModeData(GameModeID.free).maxStar)?.typeData
  const { startID, emoney } = activityArgs(ActivityId.GradePay)
  return (grade && emoney?.[grade.id - startID]) ?? 0
}
