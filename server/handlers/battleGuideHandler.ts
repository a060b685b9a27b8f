import type { Answers } from '#server/answers'
import { NOT_NOW } from '#server/battle/refusals'
import { isPractice } from '#server/battle/seating'
import { direct, guideCommands } from '#server/battle/trialCommands'
import { inMatch } from '#server/battles'

export const WispwoldBattle: Answers = {
  /** For practice only: in a match that counts, anybody could give himself life. */
  guideHandle: inMatch(({ match }, _player, { oper = '', userID = '', args = {} }) =>
    isPractice(match.plan.battleType) ? direct(match, userID, oper, args, guideCommands) : NOT_NOW,
  ),
}
