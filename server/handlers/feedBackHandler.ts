/*
 * Takes a player's feedback up to a daily limit, keeps the latest entries with him and marks the
 * battle they name.
 */
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { updateUser } from '#server/belongings'
import { markFeedback } from '#server/records/pastBattles'
import { rowOf } from '#server/tables'

const MAX_KEPT = 100

export const WispwoldArea: Answers = {
  /** Kept with the player, for whoever runs the server. */
  commHandler(player, request, game) {
    const { dayCnt } = player.userInfo.feedBack
    if (dayCnt >= rowOf('feedBack', 'config')?.args.lmtDay) return refuse('今天的反馈次数已用完')
    updateUser(player, { feedBack: { dayCnt: dayCnt + 1 } }, game)
    const { list, info, qq, combatID } = request.args ?? {}
    const kept = player.part<Body[]>('feedbacks', () => [])
    kept.push({ time: game.seconds, list, info, qq, combatID })
    // Each call adds one entry, so dropping one from the front is enough: the 101st pushes out the
    // oldest.
    if (kept.length > MAX_KEPT) kept.shift()
    markFeedback(player, combatID)
  },
}
