/** Past battles that players can watch although nobody has played them: matches of bots with fixed seeds, shown with the names of real players. */
import { GameModeID } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Body } from '#server/answers'
import { combatLogOf } from '#server/battle/booking'
import type { MatchPlan } from '#server/battle/Match'
import { Match } from '#server/battle/Match'
import { Settlement } from '#server/battle/Settlement'
import { battleCardOf, campsOf, planOf } from '#server/battle/seating'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { hasPast, Resident } from '#server/residents'
import { arrivalOf } from '#server/social/ties'

const SEATS = 6
/** Seconds; on the player's first day here all of them can still be watched. */
const INTERVAL = 19.3 * 3600
const { BATTLE_TYPE_NORMAL, BATTLE_TYPE_BATTLE_HUNTING, BATTLE_TYPE_BATTLE_GROUND } = TypeDefine
/** Won and lost, on both sides, and short. */
const PAST: { seed: number; mode: GameModeID; battleType?: number; isGhost?: boolean }[] = [
  { seed: 25, mode: GameModeID.match5v1 },
  { seed: 82, mode: GameModeID.match5v1 },
  { seed: 4, mode: GameModeID.free, isGhost: true },
  { seed: 80, mode: GameModeID.free },
  { seed: 19, mode: GameModeID.free, isGhost: true },
  { seed: 21, mode: GameModeID.hunting, battleType: BATTLE_TYPE_BATTLE_HUNTING },
  { seed: 18, mode: GameModeID.battleground, battleType: BATTLE_TYPE_BATTLE_GROUND },
  { seed: 18, mode: GameModeID.hunting, battleType: BATTLE_TYPE_BATTLE_HUNTING },
]

/** The players fill one side or team after the other; in a usual match the last of the six is the ghost. */
export function botsPlan(battleID: number, players: readonly Player[], seed = 11, mode = GameModeID.free, battleType = BATTLE_TYPE_NORMAL): MatchPlan {
  const kind = { mode, battleType }
  const seats = campsOf(kind).flatMap(({ camp, size }) => Array.from({ length: size }, () => camp))
  const entrants = players.slice(0, seats.length).map((player, i) => ({ userID: player.userID, card: battleCardOf(player), camp: seats[i], isBot: true }))
  return planOf(kind, entrants, battleID, seed)
}

/** The record "sample", which is always there. */
export function promiseSample(game: Game): void {
  game.records.promise('sample', () => botsPlan(1, game.residents), game.now())
}

/** How they end, at the same places as in `PAST`. Only the names differ from player to player, so each is played once. Its time begins at 0. */
const results: Body[] = []

/** So that nobody who looks at a log has to wait for them. */
export function preparePast({ background }: Game): void {
  background.ahead('past battles', playPast())
}

function* playPast(): Generator<void> {
  for (const [i, { seed, mode, battleType }] of PAST.entries()) {
    if (results[i]) continue
    const match = new Match(botsPlan(i, [], seed, mode, battleType))
    match.start(0)
    yield* match.playOn()
    results[i] = new Settlement(match).logEntry()
  }
}

/** Who has a past gets these battles, from before the first that he has played here. A replay follows the player himself, so he takes part in each. */
export function fullCombatLogOf(player: Player, game: Game): Body[] {
  return [...combatLogOf(player), ...pastEntriesOf(player, game)]
}

function pastEntriesOf(player: Player, game: Game): Body[] {
  if (!hasPast(player)) return []
  for (const _ of playPast());
  // Accounts kept them at first.
  delete player.record.parts.pastBattles
  const arrival = player instanceof Resident ? player.userInfo.loginTime : arrivalOf(player)
  const others = game.residents.filter((resident) => resident !== player)
  return PAST.map(({ seed, mode, battleType, isGhost }, i) => {
    const id = Number(player.userID) * 10 + i
    const players = isGhost ? [...others.slice(0, SEATS - 1), player] : [player, ...others]
    const begin = arrival - (i + 1) * INTERVAL
    // Its record is only made when somebody watches it.
    game.records.promise(String(id), () => botsPlan(id, players, seed, mode, battleType), 1000 * begin)
    const { endTime, misc, ...rest } = results[i]
    const users = misc.users.map((user: Body, seat: number) => ({ ...user, userID: players[seat].userID }))
    const feedBack = reportedBattlesOf(player).includes(id) ? { userIDs: [player.userID] } : undefined
    return { ...rest, id, videoID: id, startTime: begin, endTime: begin + endTime, misc: { users }, feedBack }
  })
}

/** Marks the battle in the log as one with feedback. Most feedback is about none. */
export function markFeedback(player: Player, combatID: number | undefined): void {
  if (!combatID) return
  const entry = combatLogOf(player).find(({ id }) => id === combatID)
  if (entry) entry.feedBack = { userIDs: [player.userID] }
  else if (hasPast(player)) reportedBattlesOf(player).push(combatID)
}

/** Ids of past battles. */
function reportedBattlesOf(player: Player): number[] {
  return player.part('reportedBattles', () => [])
}
