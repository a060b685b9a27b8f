/** Requests of the screens after a battle. */

import { MultiplePayId } from '#common/define/Enums'
import { buyBlockade } from '#server/activities/blockade'
import { buyDollKeys } from '#server/activities/dolls'
import type { Answer, Answers } from '#server/answers'
import { refuse, refuseUnknown } from '#server/answers'
import { updateUser } from '#server/belongings'
import { openBoxNow, openStoredBox } from '#server/items/boxes'
import { changeVouchers } from '#server/noble'
import { confirmSeason } from '#server/rankedSeason'
import { fullCombatLogOf } from '#server/records/pastBattles'
import { refreshForEmoney } from '#server/shop/stock'
import { noteLike } from '#server/social/ties'

/** What `multiplePay` buys, by the row of its table. */
const paidActions: Partial<Record<number, Answer>> = {
  [MultiplePayId.MP_1]: openBoxNow,
  [MultiplePayId.dollKeys]: buyDollKeys,
  [MultiplePayId.MP_2]: openStoredBox,
  [MultiplePayId.blockade]: buyBlockade,
  [MultiplePayId.diYongJin]: changeVouchers,
  [MultiplePayId.stockRefresh]: refreshForEmoney,
}

const BOT_ID = /^AI\d{1,2}$/

export const resultAnswers: Answers = {
  /**
   * A battle can be liked once for each of its players: the last battle, unless a replay names another. Likes for bots are noted but not
   * counted.
   */
  like(player, request, game) {
    const { userID = '', id } = request
    const other = game.findPlayer(userID)
    if (other === player) return refuse('不能给自己点赞')
    if (!other && !BOT_ID.test(userID)) return refuseUnknown(userID)
    const lastBattle = player.part('lastBattle', () => ({ id: 0, label: 0 }))
    const battle = id === undefined ? lastBattle : fullCombatLogOf(player, game).find((entry) => Number(entry.id) === id)
    if (!battle?.id) return refuse('没有找到这场比赛')
    const { id: battleID, label } = battle
    const { likeInfo = {} } = player.userInfo
    const liked: string[] = likeInfo[label]?.[battleID] ?? []
    if (liked.includes(userID)) return refuse('已经点过赞了')
    updateUser(player, { likeInfo: { ...likeInfo, [label]: { ...likeInfo[label], [battleID]: [...liked, userID] } } }, game)
    if (other) noteLike(other, player, request, game)
    return { code: 0 }
  },

  finishResetDanAnimation: confirmSeason,

  multiplePay: (player, request, game) => (paidActions[request.id ?? 0] ?? (() => refuse('参数错误')))(player, request, game),
}
