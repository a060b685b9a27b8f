/** Opening boxes, those in the slots and the one that a battle has left over. */
import { ItemId, MultiplePayId } from '#common/define/Enums'
import type { Reply } from '#net/reply'
import type { Answer, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { amountHeld, give, pay, takeItems, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { rowOf } from '#server/tables'

export const NO_BOX = '宝箱不存在'

export function boxAt(player: Player, pos: unknown): Body | undefined {
  return player.userInfo.boxList[Number(pos)]
}

export function secondsToWait({ cd, time }: Body, game: Game): number {
  return cd && time ? Math.max(0, time - game.seconds) : cd
}

/** The second at which the box is opened draws the contents: chance enough for a local server. */
function giveContents(player: Player, boxID: number, game: Game): Body {
  const { moneyNumRange, itemOut } = rowOf('box', boxID)!
  const [least, most] = moneyNumRange
  const { id } = itemOut[game.seconds % itemOut.length]
  return give(player, { money: least + (game.seconds % (most - least + 1)), itemList: [{ id, amount: 1 }] }, game)
}

/**
 * The rewards are pushed first, because the client still has to find the box in its list to show it.
 * A box that waits outside the slots moves in.
 */
export function openSlot(player: Player, pos: number, game: Game): void {
  const { [pos]: box, ...boxList } = player.userInfo.boxList
  game.push(player, 'msgBoxBonus', { pos, showBonus: giveContents(player, box.id, game) })
  updateUser(player, { boxList }, game)
  const { storeBoxID } = player.userInfo
  if (!storeBoxID) return
  give(player, { boxs: [{ id: storeBoxID }] }, game)
  updateUser(player, { storeBoxID: 0 }, game)
}

/** Tickets first; what they leave of the wait is paid for. The result is the refusal, if there is one. */
function payForWait(player: Player, seconds: number, game: Game): Reply | undefined {
  const { reduceTime } = rowOf('item', ItemId.BOX_TICKET)!.clientArg
  const rate = rowOf('multiplePay', MultiplePayId.MP_1)!.cost_arg.args
  const tickets = Math.min(amountHeld(player, ItemId.BOX_TICKET), Math.ceil(seconds / reduceTime))
  const refusal = pay(player, { smoney: Math.ceil(Math.max(0, seconds - tickets * reduceTime) / rate.time) * rate.smoney }, game)
  if (!refusal) takeItems(player, ItemId.BOX_TICKET, tickets, game)
  return refusal
}

export const openBoxNow: Answer = (player, { pos }, game) => {
  const box = boxAt(player, pos)
  if (!box) return refuse(NO_BOX)
  const refusal = payForWait(player, secondsToWait(box, game), game)
  if (refusal) return refusal
  openSlot(player, Number(pos), game)
}

export const openStoredBox: Answer = (player, _request, game) => {
  const { storeBoxID } = player.userInfo
  const box = rowOf('box', storeBoxID)
  if (!box) return refuse('没有暂存的宝箱')
  const refusal = payForWait(player, Number(box.cd), game)
  if (refusal) return refusal
  updateUser(player, { storeBoxID: 0 }, game)
  game.push(player, 'msgBoxBonus', { pos: 0, storeBoxID, showBonus: giveContents(player, storeBoxID, game) })
}
