/** What the testers of the phases 1 to 3 get at the launch. Dates are days as yyyyMMdd. */
import { hasBit } from '#common/CBitOperation'
import type { Bonus } from '#session/rules/RewardUtil'

export interface PhaseEntry {
  /** The player has qualified. */
  reach?: number
  /** A bit for each claimed day. */
  reward?: number
  /** A bit for each camp that has the grade: its role type. */
  flag?: number
  /** Only in phase 3: the skin that was chosen. */
  selectID?: number
}

export interface Launch {
  [phase: number]: PhaseEntry | undefined
  /** How many days can be claimed by now. */
  day: number
}

type Days = Record<number, { startTime: number; endTime: number }>

export interface LaunchArgs {
  gongCeTime: { startTime: number }
  neiCeTime: Days
  firstLoginTime: Days
  needStar: Record<number, { humanStar: number }>
  dayBonus: Record<number, Bonus[]>
}

/** The phases with daily gifts in which the player has qualified. */
export function reachedPhases(record: Partial<Launch>, { dayBonus }: LaunchArgs): number[] {
  return Object.keys(dayBonus ?? {})
    .map(Number)
    .filter((phase) => record[phase]?.reach)
}

// --- the choice of a skin

/** Pages of a skin's controller "state". */
export enum SkinState {
  OPEN,
  CHOSEN,
  TO_EARN,
  OBTAINED,
  PASSED_OVER,
  LOCKED,
}

const { OPEN, CHOSEN, TO_EARN, OBTAINED, PASSED_OVER, LOCKED } = SkinState

/** Pages of the controllers with these names, and the entry to show for phase 3. */
interface Choice {
  hasGet: number
  selPhase: number
  noNeed: number
  skins: [SkinState, SkinState]
  entry: PhaseEntry
}

/** Testers of phase 1 own the first skin and those of phase 2 the second. In phase 3 they can earn the other one; new testers choose one of the two. */
export function choiceOf({ 1: first, 2: second, 3: entry = {} }: Partial<Launch>): Choice {
  const other = entry.reach ? OBTAINED : TO_EARN
  const cases: [holds: unknown, Partial<Choice>][] = [
    [first?.reach && second?.reach, { selPhase: 2, noNeed: 1, skins: [OBTAINED, OBTAINED], entry: { flag: 3, reach: 1 } }],
    [first?.reach, { hasGet: 1, selPhase: 2, skins: [OBTAINED, other] }],
    [second?.reach, { hasGet: 2, selPhase: 1, skins: [other, OBTAINED] }],
    [entry.selectID === 1, { selPhase: 1, skins: [CHOSEN, PASSED_OVER] }],
    [entry.selectID === 2, { selPhase: 2, skins: [PASSED_OVER, CHOSEN] }],
    [entry.reach, { skins: [OPEN, OPEN] }],
  ]
  return { hasGet: 0, selPhase: 0, noNeed: 0, skins: [LOCKED, LOCKED], entry, ...cases.find(([holds]) => holds)?.[1] }
}

// --- the daily gifts

/** Pages of the controller "state". */
export enum GiftState {
  CLAIMABLE,
  TOMORROW,
  ALL_TAKEN,
}

/** The gift to show, counted from 0: the earliest that isn't claimed. Missed days can be claimed later. */
export function giftOf(reward: number | undefined, day: number, days: number): { state: GiftState; index: number } {
  const index = Array.from({ length: days }).findIndex((_, i) => !hasBit(reward, i))
  if (index < 0) return { state: GiftState.ALL_TAKEN, index: days - 1 }
  return { state: index < Math.max(day, 1) ? GiftState.CLAIMABLE : GiftState.TOMORROW, index }
}
