/** Battles that nobody has played, so that there is something to watch: bots' matches with fixed seeds, under the names of real people. */
import { GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { DAY_SECONDS } from '#common/durations'
import type { Body } from '#server/answers'
import { combatLogOf } from '#server/battle/booking'
import type { MatchPlan } from '#server/battle/Match'
import { Settlement } from '#server/battle/Settlement'
import { battleCardOf, planOf } from '#server/battle/seating'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

const SEED = 11
const SEATS = 6
const PAST_BATTLES = 5

/** The last of the six players is the ghost. */
export function botsPlan(battleID: number, players: readonly Player[]): MatchPlan {
  const entrants = players.slice(0, SEATS).map((player, i) => {
    const camp = i + 1 < SEATS ? RoleType.HUMAN : RoleType.GHOST
    return { userID: player.userID, card: battleCardOf(player), camp, isBot: true }
  })
  return planOf({ mode: GameModeID.free, battleType: TypeDefine.BATTLE_TYPE_NORMAL }, entrants, battleID, SEED)
}

/** The record "sample", which is always there. */
export function promiseSample(game: Game): void {
  game.records.promise('sample', () => botsPlan(1, game.residents), game.now())
}

/** A player who has games to his name but no log gets one. A replay follows the player himself, so all its entries tell of one match with him. */
export function fullCombatLogOf(player: Player, game: Game): Body[] {
  const log = combatLogOf(player)
  const past = pastOf(player)
  const hasPast = (player.userInfo.modeData[GameModeID.free]?.totalGameCnt ?? 0) > PAST_BATTLES + log.length
  if (!past.entries && !hasPast) return log
  const plan = () => botsPlan(Number(player.userID), [player, ...game.residents.filter((resident) => resident !== player)])
  game.records.promise(player.userID, plan, game.now())
  if (!past.entries) {
    const entry = new Settlement(game.records.play(player.userID, plan(), game.now())).logEntry()
    const daysAgo = (days: number) => ({
      ...entry,
      id: entry.id * 10 + days,
      startTime: entry.startTime - days * DAY_SECONDS,
      endTime: entry.endTime - days * DAY_SECONDS,
    })
    past.entries = Array.from({ length: PAST_BATTLES }, (_, i) => daysAgo(i + 1))
  }
  return [...log, ...past.entries]
}

/** Marks the battle in the log as one with feedback. */
export function markFeedback(player: Player, combatID: unknown): void {
  const entry = [...combatLogOf(player), ...(pastOf(player).entries ?? [])].find(({ id }) => String(id) === String(combatID))
  if (entry) entry.feedBack = { userIDs: [player.userID] }
}

function pastOf(player: Player): { entries: Body[] | null } {
  return player.part('pastBattles', () => ({ entries: null }))
}
