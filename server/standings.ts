/** The rank lists: what each counts, and who stands where. */
import { GameModeID } from '#common/define/Enums'
import { DAY_MS } from '#common/durations'
import { seasonAt } from '#content/tables/calendar'
import type { Body } from '#server/answers'
import { cardOf } from '#server/cards'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { TOP_LEVEL } from '#server/pass'
import { hasPast, Resident } from '#server/residents'
import { rows } from '#server/tables'

type Score = (player: Player, game: Game) => number

const { match5v1, free } = GameModeID
/** Entries that are shown above and below the player's own. */
const NEIGHBOURS = 2
/** By `rankingType`, the lists that begin anew: the part of their total that residents add in that time. */
const ADDED: Record<string, number> = { week: 0.1, month: 0.4 }
/** The most that the pass of a resident rises. */
const LEVELS_A_DAY = 2

/** Residents do no tasks for the pass, so their level follows from the day of the season. */
function passLevelOf({ userInfo }: Resident, game: Game): number {
  const daysOfSeason = Math.ceil((game.now() - seasonAt(game.now()).start) / DAY_MS)
  return Math.min(TOP_LEVEL, userInfo.modeData[free].humanStar, LEVELS_A_DAY * daysOfSeason)
}

const ofMode =
  (mode: GameModeID, field: string) =>
  ({ userInfo }: Player): number =>
    userInfo.modeData[mode]?.[field] ?? 0
const ofUser =
  (field: string): Score =>
  ({ userInfo }) =>
    userInfo[field] ?? 0

/** The first achievement counts rescues. */
const rescuesOf: Score = ({ userInfo }) => userInfo.achievement.ach[1]?.num ?? 0

export function featsOf(player: Player): { eliminations: number } {
  return player.part('feats', () => ({ eliminations: hasPast(player) ? 4 * ofMode(free, 'ghostWinCnt')(player) : 0 }))
}

/** The totals, by the first of the lists that count them. */
const SCORES: [firstList: number, score: Score][] = [
  [1, ofMode(match5v1, 'humanStar')],
  [2, ofMode(match5v1, 'ghostStar')],
  [3, rescuesOf],
  [6, (player) => featsOf(player).eliminations],
  [9, ofUser('heroism')],
  [12, ofUser('charm')],
  [15, (player, game) => (player instanceof Resident ? passLevelOf(player, game) : (player.userInfo.passCheck?.level ?? 0))],
  [16, ofMode(match5v1, 'humanStar')],
  [17, ofMode(match5v1, 'ghostStar')],
  [18, ofMode(match5v1, 'humanWinCnt')],
  [21, ofMode(match5v1, 'ghostWinCnt')],
  [24, ofMode(free, 'humanWinCnt')],
  [27, ofMode(free, 'ghostWinCnt')],
]

/** The total for that list of the table "ranking". */
export function scoreFor(rankName: string): Score {
  const roleID = /^role(\d+)/.exec(rankName)?.[1]
  if (!roleID) return SCORES.filter(([first]) => first <= Number(rankName)).at(-1)![1]
  return (player) => {
    const role = player.userInfo.roleData[roleID]
    return (player instanceof Resident ? role?.level : role?.winCnt) ?? 0
  }
}

/**
 * The totals with which the player's week and month have begun, by list. Somebody with a past has played in them, too. Lists that a player of an older file
 * lacks begin now. The fields `week` and `month` hold the number of the week and month that have begun.
 */
export function startsOf(player: Player, game: Game): Record<string, number> {
  const starts = player.part<Record<string, number>>('weekScores', () => ({}))
  for (const { id, rankingType } of rows('ranking') as readonly Body[]) {
    if (rankingType in ADDED) starts[id] ??= Math.floor((hasPast(player) ? 1 - ADDED[rankingType] : 1) * scoreFor(id)(player, game))
  }
  return starts
}

/** What decides in that list: for a week or a month, only what was added in it. */
function scoreIn({ id, rankingType }: Body): Score {
  const total = scoreFor(id)
  const added = ADDED[rankingType]
  if (!added) return total
  return (player, game) => (player instanceof Resident ? Math.ceil(added * total(player, game)) : total(player, game) - startsOf(player, game)[id])
}

/** As the client shows the list: it numbers the entries, so equal scores have places one after another. */
export function standings(player: Player, row: Body, game: Game): { entries: Body[]; info: Body } {
  const scoreOf = scoreIn(row)
  const entryOf = (one: Player) => ({ ...cardOf(one), score: scoreOf(one, game), ranking: 0 })
  const listed = game.everybody.map(entryOf).filter(({ score }) => score >= row.requirement)
  const entries: Body[] = listed.sort((a, b) => b.score - a.score).slice(0, row.num)
  const ranking = entries.findIndex(({ userID }) => userID === player.userID) + 1
  const around = (entry: Body, at: number) => (ranking && Math.abs(at + 1 - ranking) <= NEIGHBOURS ? { ...entry, ranking: at + 1 } : [])
  return {
    entries,
    info: { ...entryOf(player), ranking, last_score: entries.at(-1)?.score ?? 0, ranks: [entries.length, row.num], aroundArr: entries.flatMap(around) },
  }
}

/** For prizes: equal scores get equal places. Whoever isn't on the list has none. */
export function placesOf(players: readonly Player[], row: Body, game: Game): Map<Player, number> {
  const scoreOf = scoreIn(row)
  const listed = players.map((player) => ({ player, score: scoreOf(player, game) })).filter(({ score }) => score >= row.requirement)
  const scores = listed.map(({ score }) => score).sort((a, b) => b - a)
  const placed = listed.map(({ player, score }) => [player, scores.indexOf(score) + 1] as const)
  return new Map(placed.filter(([, place]) => place <= row.num))
}

/** The index of the band of places that holds this one, or -1. As in the client, bands count places from 0. */
export function bandOf(bands: readonly [first: number, last: number][], place: number): number {
  return bands.findIndex(([first, last]) => first < place && place <= last + 1)
}
