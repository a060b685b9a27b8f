import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { updateUser } from '#server/belongings'
import { markFeedback } from '#server/records/pastBattles'
import { rowOf } from '#server/tables'

export const WispwoldArea: Answers = {
  /** Only counts the reports. */
  commHandler(player, request, game) {
    const { dayCnt } = player.userInfo.feedBack
    if (dayCnt >= rowOf('feedBack', 'config')?.args.lmtDay) return refuse('今天的反馈次数已用完')
    updateUser(player, { feedBack: { dayCnt: dayCnt + 1 } }, game)
    markFeedback(player, request.args?.combatID)
  },
}
