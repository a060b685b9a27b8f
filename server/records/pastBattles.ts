/** Past battles that players can watch although nobody has played them: matches of bots with fixed seeds, shown with the names of real players. */
import { GameModeID } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Body } from '#server/answers'
import { combatLogOf } from '#server/battle/booking'
import type { MatchPlan } from '#server/battle/Match'
import { playUnrecorded } from '#server/battle/Match'
import { Settlement } from '#server/battle/Settlement'
import { battleCardOf, campsOf, planOf } from '#server/battle/seating'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { hasPast, Resident } from '#server/residents'
import { arrivalOf } from '#server/social/ties'

const SEATS = 6
/** ms; on the player's first day here all of them can still be watched. */
const INTERVAL_MS = 19.3 * 3_600_000
const { BATTLE_TYPE_NORMAL, BATTLE_TYPE_BATTLE_HUNTING, BATTLE_TYPE_BATTLE_GROUND } = TypeDefine
/** Won and lost, on both sides, and short, because the first look at the log waits until all are played. */
const PAST: { seed: number; mode: GameModeID; battleType?: number; isGhost?: boolean }[] = [
  { seed: 25, mode: GameModeID.match5v1 },
  { seed: 22, mode: GameModeID.match5v1 },
  { seed: 30, mode: GameModeID.free, isGhost: true },
  { seed: 26, mode: GameModeID.free },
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

/** Who has a past gets these battles, from before the first that he has played here. A replay follows the player himself, so he takes part in each. */
export function fullCombatLogOf(player: Player, game: Game): Body[] {
  return [...combatLogOf(player), ...pastEntriesOf(player, game)]
}

function pastEntriesOf(player: Player, game: Game): Body[] {
  if (!hasPast(player)) return []
  const arrival = 1000 * (player instanceof Resident ? player.userInfo.loginTime : arrivalOf(player))
  const others = game.residents.filter((resident) => resident !== player)
  const battles = PAST.map(({ seed, mode, battleType, isGhost }, i) => {
    const battleID = Number(player.userID) * 10 + i
    const players = isGhost ? [...others.slice(0, SEATS - 1), player] : [player, ...others]
    return { name: String(battleID), plan: () => botsPlan(battleID, players, seed, mode, battleType), startTime: arrival - (i + 1) * INTERVAL_MS }
  })
  for (const { name, plan, startTime } of battles) game.records.promise(name, plan, startTime)
  // Their records are only made when somebody watches them.
  const past = pastOf(player)
  past.entries ??= battles.map(({ plan, startTime }) => new Settlement(playUnrecorded(plan(), startTime)).logEntry())
  return past.entries
}

/** Marks the battle in the log as one with feedback. */
export function markFeedback(player: Player, combatID: unknown): void {
  const entry = [...combatLogOf(player), ...(pastOf(player).entries ?? [])].find(({ id }) => String(id) === String(combatID))
  if (entry) entry.feedBack = { userIDs: [player.userID] }
}

function pastOf(player: Player): { entries: Body[] | null } {
  return player.part('pastBattles', () => ({ entries: null }))
}
