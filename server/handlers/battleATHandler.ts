/*
 * Handles what the client reports and orders during a trial. `ATHandle` works only in a match
 * whose plan has a `taskId`. The operation `combatResult` goes to `takeResult`, which ends or
 * restarts the battle, and any other goes to `direct` as a command for the match.
 */
import { TrialResult } from '#battle/define/ATGuideDefine'
import { KICK_TYPE } from '#common/define/Enums'
import type { Answers } from '#server/answers'
import type { BattleHost } from '#server/battle/BattleHost'
import type { Refusal } from '#server/battle/refusals'
import { GARBLED, NOT_NOW } from '#server/battle/refusals'
import { direct } from '#server/battle/trialCommands'
import { inMatch } from '#server/battles'
import type { Game } from '#server/Game'
import { finishTask } from '#server/handlers/advancedTestHandler'
import type { Player } from '#server/Player'

/** The client judges its trial. Who has passed leaves by himself, after his panel; anybody else is sent out. */
function takeResult(res: number | undefined, host: BattleHost, player: Player, game: Game): Refusal {
  if (res === TrialResult.Passed) {
    // Records the pass under the task of the match's own plan, so the client can't name a
    // different one.
    finishTask(player, host.match.plan.taskId, game)
    host.endWithoutSettlement(KICK_TYPE.GAME_OVER)
  } else if (res === TrialResult.Left || res === TrialResult.GivenUp) host.endWithoutSettlement(KICK_TYPE.NO_BATTLE_OBJ)
  else if (res === TrialResult.Restart) host.restart()
  else return GARBLED
}

export const WispwoldBattle: Answers = {
  ATHandle: inMatch((host, player, { oper = '', userID = '', args = {} }, game) => {
    // Compared with undefined, so a task id of 0 would still count as a trial.
    if (host.match.plan.taskId === undefined) return NOT_NOW
    return oper === 'combatResult' ? takeResult(args.res, host, player, game) : direct(host.match, userID, oper, args)
  }),
}
