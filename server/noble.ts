/** Requests of the VIP screen and the voucher shop. */
import { HIDE_TYPE, ItemId } from '#common/define/Enums'
import type { Answer, Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { amountHeld, grant, isCount, takeItems, updateUser } from '#server/belongings'
import { rows } from '#server/tables'

const EMONEY_PER_VOUCHER = 10

export const changeVouchers: Answer = (player, { amount }, game) => {
  if (!isCount(amount) || amountHeld(player, ItemId.RMB_TICKET) < amount) return refuse('抵用金不足')
  takeItems(player, ItemId.RMB_TICKET, amount, game)
  return grant(player, { emoney: EMONEY_PER_VOUCHER }, game, amount)
}

export const nobleAnswers: Answers = {
  /** `value` 1 hides the privilege. */
  nobleSet(player, { type, value }, game) {
    const { noble } = player.userInfo
    const privilege = HIDE_TYPE[type] && rows('noblePrivilege').find(({ hideType }) => hideType === type)
    if (!privilege || noble.level < Number(privilege.openLevel)) return refuse('贵族等级不足')
    const bit = 1 << (type - 1)
    return updateUser(player, { noble: { ...noble, setUp: value ? noble.setUp | bit : noble.setUp & ~bit } }, game)
  },
}
