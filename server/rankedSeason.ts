/** The seasons of the ranked match. When one ends, the places are kept, and the stars are halved. */
import { GameModeID } from '#common/define/Enums'
import { seasonAt } from '#content/tables/calendar'
import type { Body } from '#server/answers'
import { updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { hasBegun } from '#server/periods'
import { placesOf } from '#server/standings'
import { rowOf } from '#server/tables'

interface PlayersSeason {
  id: number
  /** By list, at the end of the last season. Whoever is away for several seasons keeps those of the first one, until they are paid. */
  finalPlaces?: Record<string, number>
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

function halveStars(player: Player, season: PlayersSeason, game: Game): void {
  const { humanStar = 0, ghostStar = 0 } = rankedOf(player)
  if (humanStar + ghostStar === 0) return
  const [newHumanStar, newGhostStar] = [humanStar >> 1, ghostStar >> 1]
  season.reset = { oldHumanStar: humanStar, oldGhostStar: ghostStar, ...season.reset, newHumanStar, newGhostStar }
  const ranked = { ...rankedOf(player), humanStar: newHumanStar, ghostStar: newGhostStar }
  updateUser(player, { modeData: { ...player.userInfo.modeData, [GameModeID.match5v1]: ranked } }, game)
}

function endSeasons(players: readonly Player[], { id, start }: { id: number; start: number }, game: Game): void {
  for (const resident of game.residents) resident.climb(start - 1)
  // Whoever has begun only in the new season takes nobody's place.
  const rivals = [...players, ...game.residents]
  const places = CONTEST.map((list) => [list, placesOf(rivals, rowOf('ranking', list)!, game)] as const)
  for (const player of players) {
    const season = seasonOf(player, game)
    const finalPlaces = Object.fromEntries(places.map(([list, placeOf]) => [list, placeOf.get(player) ?? 0]))
    Object.assign(season, { id }, (season.isPaid || !season.finalPlaces) && { finalPlaces, isPaid: false })
    halveStars(player, season, game)
  }
}

/** For each new day of a player. Whoever is online then learns of it by the contest's letter, and sees it at his next login. */
export function followSeason(game: Game): void {
  const present = seasonAt(game.now())
  const late = hasBegun('season', present.id, game) ? game.players.filter((one) => seasonOf(one, game).id < present.id) : []
  if (late.length > 0) endSeasons(late, present, game)
  for (const resident of game.residents) resident.climb(game.now())
}

/** The final places that haven't been paid yet, once. */
export function takeFinalPlaces(player: Player, game: Game): Record<string, number> {
  const season = seasonOf(player, game)
  if (!season.finalPlaces || season.isPaid) return {}
  season.isPaid = true
  return season.finalPlaces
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
