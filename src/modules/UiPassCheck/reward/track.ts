/** The fields of a level that the reward track needs. */
import type { PassCheckInfo } from '#models/vo/PassCheckInfo'
import type { PassCheckLevelTypeData } from '#tables/readers/PassCheckLevelConfig'

type Row = Pick<PassCheckLevelTypeData, 'level' | 'advance' | 'bigReward' | 'canGetReward'>

/** The index of the first visible item if this level is in the last visible slot. */
export function startIndex(level: number, slots: number): number {
  return Math.max(0, level - slots)
}

/** Counts the reached levels that were scrolled past: those whose rewards can be claimed, and those that need the advanced pass. */
export function countPassed(
  rows: readonly Row[],
  firstInView: number,
  { level, adv }: Pick<PassCheckInfo, 'level' | 'adv'>,
): { claimable: number; locked: number } {
  const passed = rows.slice(0, firstInView).filter((row) => row.level <= level)
  return { claimable: passed.filter((row) => row.canGetReward).length, locked: adv ? 0 : passed.filter((row) => row.advance).length }
}

export function nextBigReward<R extends Row>(rows: readonly R[], lastInView: number): R | undefined {
  return rows.slice(lastInView).find((row) => row.bigReward) ?? rows.at(-1)
}
