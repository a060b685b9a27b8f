/** Gifts between players, in the lobby and in battles. */
import { BYTE_DEFINE } from '#common/define/Enums'
import type { Reply } from '#net/reply'
import type { Body } from '#server/answers'
import { refuse, refuseUnknown } from '#server/answers'
import { amountHeld, isCount, pay, takeItems, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import { isSeasoned } from '#server/guestKinds'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'
import { isResponsive } from '#server/residents'
import { pushLine } from '#server/social/missedLines'
import { sendLine } from '#server/social/privateLines'
import { newPacket, openPacket } from '#server/social/redPackets'
import { hasBlocked, noteGiven, setNews } from '#server/social/ties'
import { rowOf } from '#server/tables'

/**
 * Moves gifts from one player to another and keeps what was received. transferGift is the way in:
 * it checks the request, lets payGift charge the sender, books heroism with him, and has
 * receiveGift book the charm and the gift with the receiver. Gifts of enough charm then bring a
 * red packet for the other players. The kept entry holds only the giver's id; receivedRecord adds
 * his name and look when the client needs them.
 */
interface Received {
  rid: string
  giftID: number
  num: number
  userID: string
  isNew: boolean
  /** `ANSWERED`, or 0. */
  flag: number
}

export const ANSWERED = 1
const MAX_AT_ONCE = 9999
const MAX_KEPT = 100
/** From this much charm on, a gift brings a red packet. */
const PACKET_CHARM = 200

/** What a seasoned guest has got, and given. */
export const FIRST_RECEIVED = [
  { giftID: 1, num: 10, userID: '9001', isNew: false },
  { giftID: 2, num: 1, userID: '9004', isNew: false },
  { giftID: 3, num: 1, userID: '9008', isNew: false },
  { giftID: 1, num: 1, userID: '9002', isNew: true },
]
export const FIRST_SENT = [
  { giftID: 1, num: 6 },
  { giftID: 2, num: 2 },
]

/**
 * Number lets an id that arrives as a string find its row.
 */
export const giftRow = (giftID: unknown): Body | undefined => rowOf('gift', Number(giftID))

/**
 * Hands out the kept object itself, not a copy, because receiveGift replaces its list. A seasoned
 * guest starts with rids 1 to 4, anyone else with an empty list.
 */
export function receivedOf(player: Player): { list: Received[] } {
  return player.part('gifts', () => ({ list: isSeasoned(player.kind) ? FIRST_RECEIVED.map((gift, i) => ({ ...gift, rid: String(i + 1), flag: 0 })) : [] }))
}

/** A received gift for the client, with its giver's present look. */
export function receivedRecord(gift: Received, game: Game): Body {
  // The defaults stand in for a giver who can no longer be found.
  const { userName = '', sex = 0, avatar = '', headFrameID = 1, noble } = game.findPlayer(gift.userID)?.userInfo ?? {}
  // isComm goes by the charm of a single piece, whereas the packet in transferGift goes by the
  // total: ten gifts of 30 charm are still common, though their 300 bring a packet.
  return { ...gift, userName, sex, avatar, headFrameID, memo: { noble }, isComm: giftRow(gift.giftID)?.charm < PACKET_CHARM }
}

/**
 * Builds a new log instead of changing the old one: { 1: 6 } and two more of gift 1 give { 1: 8 }.
 * A missing log or gift counts from 0.
 */
export function logWith(log: Body | undefined, { giftID, num }: { giftID: number; num: number }): Body {
  return { totalData: { ...log?.totalData, [giftID]: (log?.totalData?.[giftID] ?? 0) + num } }
}

/** Takes the gifts that are in the bag first, and buys the rest. */
function payGift(player: Player, { itemID, costType, costValue }: Body, num: number, game: Game): Reply | undefined {
  // With 3 in the bag, 5 to give and a costValue of 10, held is 3 and the price is 20.
  const held = Math.min(amountHeld(player, itemID), num)
  // Payment comes first because it may be refused; the bag must then be untouched.
  const refusal = pay(player, { [costType]: (num - held) * costValue }, game)
  if (!refusal) takeItems(player, itemID, held, game)
  return refusal
}

function receiveGift(receiver: Player, sender: Player, giftID: number, num: number, game: Game): void {
  const { charm = 0, receiveGiftLog, giftData } = receiver.userInfo
  const gained = num * giftRow(giftID)?.charm
  const kept = receivedOf(receiver)
  // Counts on from the newest entry, not from the length, so rids keep rising after old gifts are
  // dropped: a last rid of 140 gives 141. The first gift ever gets 1.
  const gift = { rid: String(Number(kept.list.at(-1)?.rid ?? 0) + 1), giftID, num, userID: sender.userID, isNew: true, flag: 0 }
  // The newest stand at the end, so the oldest fall out beyond MAX_KEPT.
  kept.list = [...kept.list, gift].slice(-MAX_KEPT)
  noteGiven(sender, receiver, { charm: gained })
  updateUser(
    receiver,
    { charm: charm + gained, receiveGiftLog: logWith(receiveGiftLog, gift), giftData: { newCharm: (giftData?.newCharm ?? 0) + gained } },
    game,
  )
  game.push(receiver, 'msgNewGiftReceive', receivedRecord(gift, game))
  setNews(receiver, BYTE_DEFINE.RECEIVE_GIFT, 1, game)
}

/** Checks, takes the price and books it with both. A refusal has changed nothing. */
export function transferGift(player: Player, { giftID, receiveUserID, num }: Request, game: Game): Reply | undefined {
  const row = giftRow(giftID)
  const receiver = game.findPlayer(receiveUserID)
  if (!row || !isCount(num) || num > MAX_AT_ONCE) return refuse('参数错误')
  if (!receiver) return refuseUnknown(receiveUserID)
  if (receiver === player) return refuse('不能给自己送礼物')
  if (hasBlocked(receiver, player)) return refuse('对方不接收你的礼物')
  // The last step that can refuse, so all bookings must stay below it.
  const refusal = payGift(player, row, num, game)
  if (refusal) return refusal

  // The row's own id, since the request may have carried it as a string.
  const gift = { giftID: row.giftID, num }
  const { heroism = 0, sendGiftLog } = player.userInfo
  updateUser(player, { heroism: heroism + num * row.heroism, sendGiftLog: logWith(sendGiftLog, gift) }, game)
  receiveGift(receiver, player, row.giftID, num, game)
  // The total counts: four gifts of 50 charm reach 200, three don't.
  if (num * row.charm >= PACKET_CHARM) {
    const packet = newPacket(player, receiver, gift, game)
    for (const other of game.players) {
      // The check is passed as a function, so it looks the packet up when it is called, not now.
      if (!hasBlocked(other, player)) pushLine(other, 'msgAppearRedPaper', packet, game, () => !!openPacket(other, packet.paperID, game))
    }
  }
  // Only a resident who is around and not gagged gives thanks, and not to somebody who has blocked
  // him.
  if (isResponsive(receiver, game) && !hasBlocked(player, receiver)) sendLine(receiver, player, `谢谢你的${row.name}！`, game)
  // Counts pieces, not transfers: five at once count as five.
  game.emit(player, { type: 'sendGift', count: num })
  return undefined
}
