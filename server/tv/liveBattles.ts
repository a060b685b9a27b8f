/** The battles that can be watched: those of persons, and the one that the residents who count as playing share. */
import { GameModeID, RoleType, USER_STATUS } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Match, MatchPlan } from '#server/battle/Match'
import { least } from '#server/battle/points'
import type { Entrant } from '#server/battle/seating'
import { battleCardOf, isPractice, planOf } from '#server/battle/seating'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

/** Seconds that spectators are behind the players. The client picks its first sub-file by it, which has to be complete. */
export const WATCH_DELAY = 60
/** Between user ids and the matchmaker's ids, which also name records. */
const FIRST_ID = 900_000
/** The second of the playing residents is the ghost. */
const GHOST_SEAT = 1
const FIRST_STREAKS = [7, 5, 3]
/** This many wins in a row are worth a notice. */
export const NOTABLE_STREAK = 3

interface ResidentsTable {
  /** The last match; over, once its result counts for the streaks. */
  match?: Match
  isOver: boolean
  /** The one after it, as far as it has been played. `players`: their user ids. */
  next?: { match: Match; plan: () => MatchPlan; players: string }
  /** Wins in a row of those who play, also while a manager keeps one of them out. */
  streaks: Map<Player, number>
}

const residentsTables = new WeakMap<Game, ResidentsTable>()

/** The second of the servers' clock from which the match can be watched. */
export function watchTimeOf(match: Match): number {
  return Math.floor(match.startTime / 1000) + WATCH_DELAY
}

export function streakOf(player: Player, mode: GameModeID, game: Game): number {
  return residentsTableOf(game).streaks.get(player) ?? player.userInfo.modeData[mode]?.winningStreakCnt ?? 0
}

/** Played are the residents' matches only when somebody looks at them, so this needs none. */
export function longestStreakOfResidents(game: Game): { userID: string; winningStreakCnt: number } | undefined {
  const streaks = playingResidents(game).map((resident) => ({ userID: resident.userID, winningStreakCnt: streakOf(resident, GameModeID.free, game) }))
  return least(streaks, ({ winningStreakCnt }) => -winningStreakCnt)
}

export function liveMatches(game: Game): Match[] {
  return [...unfinishedMatches(game).filter(canBeWatched), residentsMatch(game)]
}

export function liveMatchOf(userID: string, game: Game): Match | undefined {
  const isPlayingResident = playingResidents(game).some((one) => one.userID === userID)
  return personsMatchOf(userID, game) ?? (isPlayingResident ? residentsMatch(game) : undefined)
}

/** The same without the match that residents play among themselves. */
export function personsMatchOf(userID: string, game: Game): Match | undefined {
  // Whoever has left after his elimination may be in another match by now, or load it, while the first goes on.
  const latest = unfinishedMatches(game)
    .reverse()
    .find((match) => match.seatOf(userID)?.hasFled === false)
  return latest && canBeWatched(latest) ? latest : undefined
}

function unfinishedMatches(game: Game): Match[] {
  return [...game.matchmaker.hosts].flatMap(({ match }) => (match.outcome ? [] : match))
}

/** A match that still loads has no record yet, and practice never has one. */
function canBeWatched({ startTime, plan }: Match): boolean {
  return startTime > 0 && !isPractice(plan.battleType)
}

/**
 * Dated so that it can be watched at once when it is first asked for, also by a client whose clock is a little behind, as just after the login. It counts as
 * running for as long as it lasted.
 */
function residentsMatch(game: Game): Match {
  const table = residentsTableOf(game)
  if (table.match && !table.isOver) return table.match
  for (const _ of playNext(game));
  const { match, plan } = table.next!
  match.startTime = game.now() - (WATCH_DELAY + 1) * 1000
  game.records.promise(String(match.plan.battleID), plan, match.startTime)
  Object.assign(table, { match, isOver: false, next: undefined })
  prepareResidentsMatch(game)
  return match
}

/** So that the list of live matches halts none of them. */
export function prepareResidentsMatch(game: Game): void {
  game.background.ahead('match of the residents', playNext(game))
}

/** Goes on where somebody else has stopped. */
function* playNext(game: Game): Generator<void> {
  const table = residentsTableOf(game)
  const playing = playingResidents(game)
  const players = playing.map(({ userID }) => userID).join()
  if (table.next?.players !== players) {
    const id = (table.match?.plan.battleID ?? FIRST_ID) + 1
    // Drawn once, because the match is played again for its record. The ids begin anew with each run of the server.
    const seed = game.random.seed()
    const plan = () => planOf({ mode: GameModeID.free, battleType: TypeDefine.BATTLE_TYPE_NORMAL }, playing.map(entrantOf), id, seed)
    table.next = { match: game.records.begin(plan(), 0), plan, players }
  }
  yield* table.next.match.playOn()
}

function residentsTableOf(game: Game): ResidentsTable {
  const table = residentsTables.get(game) ?? { isOver: true, streaks: firstStreaks(game) }
  residentsTables.set(game, table)
  const { match, isOver, streaks } = table
  if (!match || isOver || game.now() < match.toServerTime()) return table
  const hasWon = ({ userID }: Player) => match.outcome?.winners.some((winner) => winner.userID === userID)
  for (const [resident, wins] of streaks) if (match.seatOf(resident.userID)) streaks.set(resident, hasWon(resident) ? wins + 1 : 0)
  table.isOver = true
  return table
}

function firstStreaks(game: Game): Map<Player, number> {
  const playing = game.residents.filter(({ status }) => status === USER_STATUS.OnlineBattle)
  return new Map(playing.map((resident, i) => [resident, FIRST_STREAKS[i] ?? 0]))
}

function playingResidents(game: Game): Player[] {
  return game.residents.filter((resident) => game.statusOf(resident) === USER_STATUS.OnlineBattle)
}

function entrantOf(resident: Player, seat: number): Entrant {
  const camp = seat === GHOST_SEAT ? RoleType.GHOST : RoleType.HUMAN
  return { userID: resident.userID, card: battleCardOf(resident), camp, roleId: resident.userInfo.useRole[camp]?.roleID, isBot: true }
}
