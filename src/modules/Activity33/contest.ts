/** The rewards of the contest, by bands of places. Camp 0 are the humans; ranks count from 1. */
import { ActivityId } from '#common/define/Enums'
import { activityArgs } from '#models/activity/activityStates'
import { listOf } from '#tables/listOf'
import { activity33Config } from '#tables/readers/activity33Config'
import { RankingConfig } from '#tables/readers/RankingConfig'
import { TableFormula } from '#tables/TableFormula'

/** Ids of the rank lists by camp. The row of the first one also says when the contest ends. */
export const LISTS = ['16', '17']

const columnOf = <Entry>(camp: number, ending: string) => listOf<Entry>(activity33Config.inst.getTypeData(`${camp === 0 ? 'human' : 'ghost'}_${ending}`)?.list)

export function bandsOf(camp: number): { first: number; last: number; base: number; coef: number }[] {
  const [bases, coefs] = [columnOf<number>(camp, 'base'), columnOf<number>(camp, 'coef')]
  return columnOf<[number, number]>(camp, 'rankArr').map(([first, last], i) => ({ first: first + 1, last: last + 1, base: bases[i], coef: coefs[i] }))
}

/** 0 outside all bands. */
export function getBonusValue(camp: number, rank: number): number {
  const band = bandsOf(camp)[activity33Config.inst.getRankIndex(camp, rank)]
  return (band && TableFormula.compile(activityArgs(ActivityId.StarContest).bonusScript)?.call(band.first, band.last, band.base, band.coef, rank)) ?? 0
}

/** The next better rank with another reward. */
export function nextBetterRank(camp: number, rank: number): number {
  const present = getBonusValue(camp, rank)
  let better = rank - 1
  while (better > 1 && getBonusValue(camp, better) === present) better--
  return better
}

/** Year, month, day, hour and minute, as the table writes them. */
export function endFields(): string[] {
  const { date = '', clearTime = '' } = RankingConfig.inst.getTypeData(LISTS[0]) ?? {}
  return [...date.split('~').slice(0, 3), ...clearTime.split(':').slice(0, 2)]
}
