/*
 * Grants a present for the gift code, in capitals or not, once per player: the code is noted in
 * the player's giftCodes before the grant.
 */
import { GIFT_CODE } from '#server/announcement'
import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { grant } from '#server/belongings'

const PRESENT = { money: 1888, smoney: 88 }

export const WispwoldArea: Answers = {
  getActivatyPrize(player, { cdkey = '' }, game) {
    const used = player.part<string[]>('giftCodes', () => [])
    if (cdkey.toUpperCase() !== GIFT_CODE) return refuse('兑换码无效')
    if (used.includes(GIFT_CODE)) return refuse('该兑换码已经使用过了')
    used.push(GIFT_CODE)
    grant(player, PRESENT, game)
  },
}
