/** The seasons of the ranked match. When one ends, the places are kept, and the stars are halved. */
import { ActivityId, GameModeID } from '#common/define/Enums'
import { seasonAt } from '#content/tables/calendar'
import type { Body } from '#server/answers'
import { updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { PlayerActivity } from '#server/PlayerActivity'
import { hasBegun } from '#server/periods'
import { placesOf } from '#server/standings'
import { rowOf } from '#server/tables'

interface Stars {
  humanStar: number
  ghostStar: number
}

interface PlayersSeason {
  id: number
  /** With how many stars he has left other seasons, by their ids. */
  stars?: Record<number, Stars>
  /** By list, at the end of the last season. While the contest pays, whoever is away for several seasons keeps those of the first one until they are paid. */
  finalPlaces?: Record<string, number>
  /** The last second of that season. */
  endTime?: number
  isPaid?: boolean
  /** The stars before and after the reset, until the player has seen them. */
  reset?: Record<'oldHumanStar' | 'newHumanStar' | 'oldGhostStar' | 'newGhostStar', number>
}

/** The lists of the contest for stars. They alone are ever closed. */
const CONTEST = ['16', '17']

const rankedOf = ({ userInfo }: Player): Body => userInfo.modeData[GameModeID.match5v1] ?? {}

/** Managers begin with a reset, for trying it out. */
function seasonOf(player: Player, game: Game): PlayersSeason {
  return player.part('rankedSeason', () => {
    const { humanStar = 0, ghostStar = 0 } = rankedOf(player)
    const reset = { oldHumanStar: 2 * humanStar, newHumanStar: humanStar, oldGhostStar: 2 * ghostStar, newGhostStar: ghostStar }
    const { id } = seasonAt(1000 * (player.userInfo.loginTime || game.seconds))
    return { id, ...(player.kind === 'manager' && { reset }) }
  })
}

const contestOf = (player: Player, game: Game) => new PlayerActivity(ActivityId.StarContest, player, game)

function setStars(player: Player, stars: Stars, game: Game): void {
  updateUser(player, { modeData: { ...player.userInfo.modeData, [GameModeID.match5v1]: { ...rankedOf(player), ...stars } } }, game)
}

function halveStars(player: Player, season: PlayersSeason, game: Game): void {
  const { humanStar = 0, ghostStar = 0 } = rankedOf(player)
  if (humanStar + ghostStar === 0) return
  const [newHumanStar, newGhostStar] = [humanStar >> 1, ghostStar >> 1]
  season.reset = { oldHumanStar: humanStar, oldGhostStar: ghostStar, ...season.reset, newHumanStar, newGhostStar }
  setStars(player, { humanStar: newHumanStar, ghostStar: newGhostStar }, game)
}

function leaveSeason(player: Player, season: PlayersSeason, id: number): void {
  const { humanStar = 0, ghostStar = 0 } = rankedOf(player)
  Object.assign(season, { id, stars: { ...season.stars, [season.id]: { humanStar, ghostStar } } })
}

function endSeasons(players: readonly Player[], { id, start }: { id: number; start: number }, game: Game): void {
  for (const resident of game.residents) resident.climb(start - 1)
  // Whoever has begun only in the new season takes nobody's place.
  const rivals = [...players, ...game.residents]
  const places = CONTEST.map((list) => [list, placesOf(rivals, rowOf('ranking', list)!, game)] as const)
  for (const player of players) {
    const season = seasonOf(player, game)
    const finalPlaces = Object.fromEntries(places.map(([list, placeOf]) => [list, placeOf.get(player) ?? 0]))
    if (season.isPaid || !season.finalPlaces || contestOf(player, game).isClosed)
      Object.assign(season, { finalPlaces, endTime: start / 1000 - 1, isPaid: false })
    leaveSeason(player, season, id)
    // Whoever has seen a later season has done so by a wrong clock, and it ends for him like any other.
    season.stars = Object.fromEntries(Object.entries(season.stars ?? {}).filter(([one]) => Number(one) < id))
    halveStars(player, season, game)
  }
}

/** For a player who is in an earlier season, or in one that he had left already, because the clock of this computer was wrong. Nobody loses stars by that. */
function resumeSeason(player: Player, id: number, game: Game): void {
  const season = seasonOf(player, game)
  const before = season.stars?.[id]
  leaveSeason(player, season, id)
  if (!before) return
  const { humanStar, ghostStar } = rankedOf(player)
  delete season.reset
  setStars(player, { humanStar: Math.max(humanStar, before.humanStar), ghostStar: Math.max(ghostStar, before.ghostStar) }, game)
}

/** For each new day of a player. Whoever is online then learns of it by the contest's letter, and sees it at his next login. */
export function followSeason(game: Game): void {
  const present = seasonAt(game.now())
  const strays = hasBegun('season', present.id, game) ? game.players.filter((one) => seasonOf(one, game).id !== present.id) : []
  const late: Player[] = []
  for (const player of strays) {
    const { id, stars } = seasonOf(player, game)
    if (id < present.id && !stars?.[present.id]) late.push(player)
    else resumeSeason(player, present.id, game)
  }
  if (late.length > 0) endSeasons(late, present, game)
  for (const resident of game.residents) resident.climb(game.now())
}

/** The final places that haven't been paid yet, once, and when the season ended. */
export function takeFinalPlaces(player: Player, game: Game): { places: Record<string, number>; endTime?: number } | undefined {
  followSeason(game)
  const season = seasonOf(player, game)
  if (!season.finalPlaces || season.isPaid) return undefined
  season.isPaid = true
  return { places: season.finalPlaces, endTime: season.endTime }
}

/** undefined for lists that are never closed. */
export function finalPlaceOf(player: Player, list: string, game: Game): number | undefined {
  return CONTEST.includes(list) ? (seasonOf(player, game).finalPlaces?.[list] ?? 0) : undefined
}

/** Sent at every login until the player has confirmed it, because a client that is busy drops it. */
export function announceSeason(player: Player, game: Game): void {
  const { reset } = seasonOf(player, game)
  if (reset) game.push(player, 'MsgResetDan', reset)
}

export function confirmSeason(player: Player, _request: unknown, game: Game): void {
  delete seasonOf(player, game).reset
}
