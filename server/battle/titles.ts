/** The titles of five against one, beside that of the best player. */
import { EvaluateId, TitleType } from '#common/define/Enums'
import type { Seat } from '#server/battle/state'

/** Each title goes to the one player who has done it more often than anybody else, if he has done it often enough. */
const TITLE_RULES = [
  { id: TitleType.Entryway, of: EvaluateId.HUMAN_OPEN_HALLWAY, least: 2 },
  { id: TitleType.Rescuer, of: EvaluateId.HUMAN_SAVE_TEAMMATE, least: 2 },
  { id: TitleType.Attacker, of: EvaluateId.GHOST_KO_ENEMY, least: 8 },
  { id: TitleType.Knockdown, of: EvaluateId.GHOST_KILL_ENEMY, least: 3 },
]

export function featTitles(seat: Seat, seats: readonly Seat[]): { id: number; cnt: number }[] {
  return TITLE_RULES.flatMap(({ id, of, least }) => {
    const countOf = ({ evaluate }: Seat) => evaluate[of]?.[0] ?? 0
    const isUnmatched = seats.every((other) => other === seat || countOf(other) < countOf(seat))
    return isUnmatched && countOf(seat) >= least ? { id, cnt: countOf(seat) } : []
  })
}
