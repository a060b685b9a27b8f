/*
 * Pays a bonus for a survey once per `questionType` and tells the client about it through bits in
 * `questionNaire.index`. The list in the player's `surveys` part decides whether a survey is
 * already answered; the bits don't.
 */
import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { grant, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { mailsOf, takeAttachments } from '#server/social/mail'
import { rowOf } from '#server/tables'

/** Bit 2 of `questionNaire.index`, counted from 1. */
const ANSWERED = 2

/**
 * Adds to the bits that are set: index 1 with id 2 gives 1 | 2 = 3.
 */
function setBit(player: Player, id: number, game: Game): void {
  updateUser(player, { questionNaire: { index: (player.userInfo.questionNaire?.index ?? 0) | (1 << (id - 1)) } }, game)
}

export const WispwoldArea: Answers = {
  setIndex(player, { id }, game) {
    // The answered bit can't be set from here; `commitAnswer` does that.
    if (id !== 1) return refuse('参数错误')
    setBit(player, id, game)
  },

  /** The answers aren't kept. The reward is that of the mail with the survey, or else the table's. */
  commitAnswer(player, { questionType = 0 }, game) {
    const bonus = rowOf('questionNaire', `config_${questionType}`)?.args.bonus
    const answered = player.part<number[]>('surveys', () => [])
    if (!bonus) return refuse('问卷不存在')
    if (answered.includes(questionType)) return refuse('这份问卷已经填写过了')
    // Noted before the reward goes out, so a repeated request is refused above.
    answered.push(questionType)
    setBit(player, ANSWERED, game)
    const mail = mailsOf(player).find(({ misc }) => misc?.questionNaire === questionType)
    if (mail) takeAttachments(player, mail, game)
    else grant(player, bonus, game)
  },
}
