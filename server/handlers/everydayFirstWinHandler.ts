import { BattleResult } from '#common/define/settlement'
import type { Reply } from '#net/reply'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { give, updateUser } from '#server/belongings'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import type { GuestKind } from '#server/guestKinds'
import { isSeasoned } from '#server/guestKinds'
import type { Player } from '#server/Player'
import { postLeftOfDay } from '#server/PlayerActivity'
import { FIRST_ID } from '#server/residents'
import { rowOf, rows } from '#server/tables'

/** After the day's first win the player can send the people of the town a gift, and opens one from a resident. */

const MAX_MESSAGE_LENGTH = 20
const RESIDENTS_WHO_GIVE = 12

const inTurn = <Entry>(entries: readonly Entry[], turn: number) => entries[turn % entries.length]

/** Resident, item and message all follow from one number. */
function giftOf(turn: number): Body {
  return {
    userID: String(FIRST_ID + (turn % RESIDENTS_WHO_GIVE)),
    itemID: inTurn(rows('leaveMessageGift'), turn).itemID,
    leaveMessage: inTurn(rows('leaveMessageDefault'), turn).content,
  }
}

const contentOf = ({ userInfo }: Player): Body => ({ itemList: [{ id: userInfo.dayFirstWin.giftInfo.itemID, amount: 1 }] })

function change(player: Player, fields: Body, game: Game): void {
  updateUser(player, { dayFirstWin: { ...player.userInfo.dayFirstWin, ...fields } }, game)
}

/** A seasoned guest arrives with the day's win behind. */
export const userInfo = (kind: GuestKind) => ({ dayFirstWin: { flag: Number(isSeasoned(kind)), giftInfo: giftOf(0) } })

export function newDay(player: Player, game: Game): Body {
  const { isSend, isReward } = player.userInfo.dayFirstWin
  postLeftOfDay(player, '每日首胜', isSend && !isReward ? [contentOf(player)] : [], game)
  return { dayFirstWin: { flag: 0, giftInfo: giftOf(player.userInfo.totalLoginDay) } }
}

export const onEvent: EventHandler = (player, { type, result }, game) => {
  if (type === 'finishCombat' && result === BattleResult.WON && !player.userInfo.dayFirstWin.flag) change(player, { flag: 1 }, game)
}

/** Replaces an unopened gift by that of the next resident. */
export function changeGiver(player: Player, game: Game): Reply | undefined {
  const { isReward, giftInfo } = player.userInfo.dayFirstWin
  if (isReward) return refuse('今天的礼物已经打开了')
  change(player, { giftInfo: giftOf(Number(giftInfo.userID) - FIRST_ID + 1) }, game)
}

export const WispwoldArea: Answers = {
  openUi(_player, _request, { residents }) {
    const exchange = (turn: number) => {
      const [from, to] = [turn, turn + 5].map((one) => inTurn(residents, one).userInfo.userName)
      return `${to}收到了${from}送出的${rowOf('item', giftOf(turn).itemID)?.name}`
    }
    return { code: 0, broList: [1, 2, 3, 4].map(exchange) }
  },

  /** The gift costs nothing. */
  sendGift(player, { itemID, leaveMessage = '' }, game) {
    const { flag, isSend } = player.userInfo.dayFirstWin
    if (!flag) return refuse('今天还没有获胜')
    if (isSend) return refuse('今天已经送过礼物了')
    if (!rows('leaveMessageGift').some((gift) => gift.itemID === itemID)) return refuse('没有这件礼物')
    if (leaveMessage.length > MAX_MESSAGE_LENGTH) return refuse('留言太长了')
    change(player, { isSend: 1 }, game)
    game.emit(player, { type: 'sendGift', count: 1 })
  },

  getReward(player, _request, game) {
    const { isSend, isReward } = player.userInfo.dayFirstWin
    if (!isSend) return refuse('先送出一份礼物吧')
    if (isReward) return refuse('今天的礼物已经打开了')
    change(player, { isReward: 1 }, game)
    // `give` without a popup, because the client shows this gift in a window of its own.
    give(player, contentOf(player), game)
  },
}
