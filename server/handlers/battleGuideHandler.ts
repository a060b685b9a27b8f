import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { NOT_NOW } from '#server/battle/refusals'
import { isPractice } from '#server/battle/seating'
import { direct, guideCommands } from '#server/battle/trialCommands'
import { BATTLE_IS_OVER, battleHostOf } from '#server/battles'

export const WispwoldBattle: Answers = {
  /** For practice only: in a match that counts, anybody could give himself life. */
  guideHandle(player, { oper = '', userID = '', args = {} }, game) {
    const host = battleHostOf(player, game)
    if (!host) return refuse(BATTLE_IS_OVER)
    if (!isPractice(host.match.plan.battleType)) return refuse(NOT_NOW)
    const refusal = direct(host.match, userID, oper, args, guideCommands)
    return typeof refusal === 'string' ? refuse(refusal) : refusal
  },
}
