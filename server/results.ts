/** What the screens after a battle ask of the player's handler. */
import { ItemId, MultiplePayId } from '#common/define/Enums'
import type { Answer, Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { combatLogOf } from '#server/battle/booking'
import { rowOf } from '#server/battle/rowOf'
import { changeAmount, give, updateUser } from '#server/belongings'
import { confirmSeason } from '#server/notices'

/** Tickets first; what they leave of the wait is paid for. */
export const openStoredBox: Answer = (player, _request, game) => {
  const { storeBoxID, smoney, packData } = player.userInfo
  const box: Body | undefined = storeBoxID ? rowOf('box', storeBoxID) : undefined
  if (!box) return refuse('没有暂存的宝箱')
  const { reduceTime } = rowOf('item', ItemId.BOX_TICKET)!.clientArg
  const rate = rowOf('multiplePay', MultiplePayId.MP_1)!.cost_arg.args
  const stack = packData.find(({ id }: Body) => id === ItemId.BOX_TICKET)
  const tickets = Math.min(stack?.amount ?? 0, Math.ceil(box.cd / reduceTime))
  const price = Math.ceil(Math.max(0, box.cd - tickets * reduceTime) / rate.time) * rate.smoney
  if (smoney < price) return refuse('青玉不足')
  if (stack && tickets > 0) changeAmount(player, stack, -tickets, game)
  updateUser(player, { smoney: smoney - price, storeBoxID: 0 }, game)
  const [least, most] = box.moneyNumRange
  const { id } = box.itemOut[game.seconds % box.itemOut.length]
  const showBonus = give(player, { money: least + (game.seconds % (most - least + 1)), itemList: [{ id, amount: 1 }] }, game)
  return game.push(player, 'msgBoxBonus', { pos: 0, storeBoxID, showBonus })
}

export const resultAnswers: Answers = {
  /** Once for each player of a battle: the last one, unless a replay names another. Bots take it without counting. */
  like(player, { userID, id }, game) {
    if (String(userID) === player.userID) return refuse('不能给自己点赞')
    const battle = id === undefined ? undefined : combatLogOf(player).find((entry) => String(entry.id) === String(id))
    const { id: battleID, label } = battle ?? player.part('lastBattle', () => ({ id: 0, label: 0 }))
    if (!battleID) return refuse('没有找到这场比赛')
    const { likeInfo = {} } = player.userInfo
    const liked: string[] = likeInfo[label]?.[battleID] ?? []
    if (liked.includes(String(userID))) return refuse('已经点过赞了')
    updateUser(player, { likeInfo: { ...likeInfo, [label]: { ...likeInfo[label], [battleID]: [...liked, String(userID)] } } }, game)
    const other = game.findPlayer(userID)
    if (other) updateUser(other, { likeNum: (other.userInfo.likeNum ?? 0) + 1 }, game)
    return { code: 0 }
  },

  finishResetDanAnimation: confirmSeason,

  multiplePay: (player, request, game) => (request.id === MultiplePayId.MP_2 ? openStoredBox(player, request, game) : refuse('参数错误')),
}
