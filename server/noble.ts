/** Requests of the VIP screen and the voucher shop. */
import { HIDE_TYPE, ItemId } from '#common/define/Enums'
import type { Answer, Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { amountHeld, grant, isCount, takeItems, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import { PRIVILEGES, wearNobleFrame } from '#server/handlers/frameHandler'
import type { Player } from '#server/Player'
import { sendMail } from '#server/social/mail'
import { rowOf, rows } from '#server/tables'

const EMONEY_PER_VOUCHER = 10

/** Each week brings the benefit of the VIP level by letter. */
export function payWeeklyBenefit(player: Player, game: Game): Body {
  const { level } = player.userInfo.noble
  // A level without a row or a bonus brings no letter, but the answer is the same empty one.
  const bonusInfo = rowOf('nobleLevelUpExp', level)?.weekBonus
  const content = `新的一周，门前的灯已经替你添好了油。<br>这是贵族${level}级的每周福利，请收下。`
  if (bonusInfo) sendMail(player, { title: '贵族每周福利', content, bonusInfo }, game)
  return {}
}

export const changeVouchers: Answer = (player, { amount }, game) => {
  if (!isCount(amount) || amountHeld(player, ItemId.RMB_TICKET) < amount) return refuse('抵用金不足')
  takeItems(player, ItemId.RMB_TICKET, amount, game)
  // The rate is for one voucher and `amount` is the number of times, so 3 vouchers bring 30.
  grant(player, { emoney: EMONEY_PER_VOUCHER }, game, amount)
}

export const nobleAnswers: Answers = {
  /** `value` 1 hides the privilege. */
  nobleSet(player, { type = 0, value }, game) {
    const { noble } = player.userInfo
    // An unknown type ends up without a row and gets the same refusal as a level that is too low.
    const privilege = HIDE_TYPE[type] && rows('noblePrivilege').find(({ hideType }) => hideType === type)
    if (!privilege || noble.level < Number(privilege.openLevel)) return refuse('贵族等级不足')
    // Type 1 has bit 1, type 3 has bit 4: with a `setUp` of 5, showing type 3 again leaves 1.
    const bit = 1 << (type - 1)
    updateUser(player, { noble: { ...noble, setUp: value ? noble.setUp | bit : noble.setUp & ~bit } }, game)
    const frame = PRIVILEGES[type]
    // A frame is put on when its privilege is shown again; hiding it just sets the bit here.
    if (frame && !value) wearNobleFrame(player, frame, game)
  },
}
