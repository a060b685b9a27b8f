/** What a draw costs, what it may bring, and how far the week has come. */
import { hasBit } from '#common/CBitOperation'
import { DateUtil } from '#common/DateUtil'
import { ItemId } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { Treasure } from '#models/vo/userRecords'
import { CommConfig } from '#tables/readers/CommConfig'
import type { TreasureTypeData } from '#tables/readers/TreasureConfig'
import type { TreasureWelfareTypeData } from '#tables/readers/TreasureWelfareConfig'
import { treasureLuckyWeightConfig } from '#tables/readers/treasureLuckyWeightConfig'
import type { ClaimState } from '#widgets/features/ClaimButton'
import { claimState } from '#widgets/features/ClaimButton'

/** `searchType` of a draw, and the key of its discount. */
export enum DrawKind {
  One = 1,
  Five,
}

export interface DrawOffer {
  kind: DrawKind
  usesTickets: boolean
  /** In tickets, or in star coins. */
  price: number
  /** In tenths of the full price. */
  discount?: number
}

const TICKETS = { [DrawKind.One]: 1, [DrawKind.Five]: 5 }

/** A player who has never drawn may have no record. */
export function treasure(): Treasure {
  return { luckyValue: 0, weekTimes: 0, reward: 0, ...GlobalValue.userInfo.treasure }
}

/** A box that this week's draws haven't reached isn't claimed, whatever the record still holds of the last week. */
export function weeklyBoxState({ id, weekTimes }: Pick<TreasureWelfareTypeData, 'id' | 'weekTimes'>): ClaimState {
  const { weekTimes: draws, reward } = treasure()
  const isReached = draws >= weekTimes
  return claimState(isReached && hasBit(reward, id - 1), isReached)
}

/** The discount, unless it has ended. */
export function discountOf(kind: DrawKind): { time: number; value: number } | undefined {
  const discount = GlobalValue.userInfo.treasure?.dis?.[kind]
  return discount && DateUtil.secondsLeft(discount.time) > 0 ? discount : undefined
}

/** Tickets are spent before star coins. */
export function drawOffer(kind: DrawKind): DrawOffer {
  if (MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.TREASURE_TICKET) >= TICKETS[kind]) return { kind, usesTickets: true, price: TICKETS[kind] }
  const fullPrice: number = CommConfig.inst.getTypeData('treasureCostStars')?.list[kind - 1]
  const discount = discountOf(kind)?.value
  return { kind, usesTickets: false, price: Math.floor((fullPrice * (discount ?? 10)) / 10), discount }
}

/** Each prize's chance as a text. The chance of stones depends on the player's luck. */
export function oddsOf(prizes: readonly TreasureTypeData[], luckyValue: number): string[] {
  const stoneWeight = treasureLuckyWeightConfig.inst.getDataByLucky(luckyValue)?.weight ?? 0
  const weights = prizes.map(({ isStone, weight }) => (isStone ? stoneWeight : (weight ?? 0)))
  const total = weights.reduce((sum, weight) => sum + weight, 0)
  return weights.map((weight) => `${(total && Math.round((1000 * weight) / total) / 10).toFixed(1)}%`)
}

/** The values are also the pages of the controller "reset". */
export enum TimeUnit {
  D,
  H,
  M,
  S,
}

const UNITS: readonly [TimeUnit, number][] = [
  [TimeUnit.D, DAY_SECONDS],
  [TimeUnit.H, 3600],
  [TimeUnit.M, 60],
  [TimeUnit.S, 1],
]

/** The time until Monday begins on the servers' clock: in days, and on Sundays in the largest unit that is left. */
export function timeToNewWeek(serverDate: Date): [amount: number, unit: TimeUnit] {
  const daysAfterToday = (7 - serverDate.getDay()) % 7
  const seconds = (daysAfterToday + 1) * DAY_SECONDS - (serverDate.getHours() * 3600 + serverDate.getMinutes() * 60 + serverDate.getSeconds())
  const [unit, length] = daysAfterToday > 0 ? UNITS[0] : (UNITS.slice(1).find(([, one]) => seconds >= one) ?? UNITS[3])
  return [Math.floor(seconds / length), unit]
}

/** The width of the weekly bar: each box that is reached takes an equal share, and the way to the next one leaves room for the boxes. */
export function weekBarWidth(draws: number, thresholds: readonly number[], fullWidth: number): number {
  const reached = thresholds.filter((threshold) => threshold <= draws).length
  const last = thresholds[reached - 1] ?? 0
  const part = reached < thresholds.length ? (draws - last) / (thresholds[reached] - last) : 0
  const beyond = reached === 0 ? 87 * part : part && 27 + 81 * part
  return (fullWidth * reached) / thresholds.length + beyond
}
