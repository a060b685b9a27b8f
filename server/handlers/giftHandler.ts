/*
 * Handles what a client asks about gifts: sending one, listing and clearing those received, and
 * naming players to follow by their places in rank lists. It also builds the starting gift record
 * of a guest, and at login raises the gift notice if something received is still marked as new.
 * Sending in return, clearing and listing work on the list that `receivedOf` gives for the player,
 * so a flag set by one request shows in the next listing.
 */
import { BYTE_DEFINE, FRIENDINDEX } from '#common/define/Enums'
import type { Answers, Body } from '#server/answers'
import { updateUser } from '#server/belongings'
import { cardOf } from '#server/cards'
import type { EventHandler } from '#server/events'
import type { GuestKind } from '#server/guestKinds'
import { isSeasoned } from '#server/guestKinds'
import type { Player } from '#server/Player'
import { ANSWERED, FIRST_RECEIVED, FIRST_SENT, giftRow, logWith, receivedOf, receivedRecord, transferGift } from '#server/social/gifts'
import { forbids, hasBlocked, othersOf, setNews } from '#server/social/ties'
import { placesOf } from '#server/standings'

/** Rank lists that a recommendation may name. */
const RANKINGS = ['1', '2', '11', '14']

export function userInfo(kind: GuestKind): Body {
  // A guest who isn't seasoned starts with empty lists, so both sums are 0 and both logs keep only
  // their empty `totalData`.
  const [received, sent] = isSeasoned(kind) ? [FIRST_RECEIVED, FIRST_SENT] : [[], []]
  // A gift counts once per piece: 3 pieces of a gift whose row says 10 add 30.
  const worth = (gifts: typeof sent, field: string) => gifts.reduce((sum, { giftID, num }) => sum + num * giftRow(giftID)?.[field], 0)
  const logOf = (gifts: typeof sent) => gifts.reduce<Body>(logWith, { totalData: {} })
  return { charm: worth(received, 'charm'), heroism: worth(sent, 'heroism'), receiveGiftLog: logOf(received), sendGiftLog: logOf(sent) }
}

export const onEvent: EventHandler = (player, { type }, game) => {
  if (type === 'login' && receivedOf(player).list.some(({ isNew }) => isNew)) setNews(player, BYTE_DEFINE.RECEIVE_GIFT, 1, game)
}

export const WispwoldArea: Answers = {
  sendGift(player, request, game) {
    const refusal = transferGift(player, request, game)
    if (refusal) return refusal
    const { giftID, num = 0, rid, receiveUserID } = request
    game.push(player, 'msgSendGiftUpdate', { giftID, num, heroism: num * giftRow(giftID)?.heroism, totalHeroism: player.userInfo.heroism })
    // A gift sent in return names the one it answers by `rid`. That one is marked only if it came
    // from the very player who receives now.
    const answered = receivedOf(player).list.find((gift) => gift.rid === rid && gift.userID === receiveUserID)
    if (!answered) return undefined
    answered.flag = ANSWERED
    game.push(player, 'msgUpdateGiftReceive', { changeInfo: [receivedRecord(answered, game)] })
  },

  getAllReceiveList(player, _request, game) {
    const all = receivedOf(player).list.map((gift) => receivedRecord(gift, game))
    return { code: 0, data: { commList: all.filter(({ isComm }) => isComm), specialList: all.filter(({ isComm }) => !isComm) } }
  },

  clearReceiveNew(player, { giftID }) {
    // Clears the mark on each entry of that gift, whoever sent it. The notice itself stays until
    // `clearReceiveByte` is asked for.
    for (const gift of receivedOf(player).list) if (gift.giftID === giftID) gift.isNew = false
  },

  clearReceiveByte(player, _request, game) {
    setNews(player, BYTE_DEFINE.RECEIVE_GIFT, 0, game)
    updateUser(player, { giftData: { newCharm: 0 } }, game)
  },

  getRankRecommendFollow(player, _request, game) {
    // The infinite `num` sets no upper bound on the places. The lists are worked out once here,
    // not again for each player below.
    const rankings = RANKINGS.map((id) => [id, placesOf(game.everybody, { id, requirement: 1, num: Number.POSITIVE_INFINITY }, game)] as const)
    // Holds only the lists in which he has a place. Someone with none gets an empty object, by
    // which the last line drops him.
    const ranksOf = (one: Player) => Object.fromEntries(rankings.flatMap(([id, places]) => (places.has(one) ? [[id, places.get(one)]] : [])))
    const wanted = othersOf(player, game).filter((one) => !hasBlocked(player, one) && !forbids(one, FRIENDINDEX.FORBIDRECOMMEND))
    const data = wanted.map((one) => ({ ...cardOf(one), value: one.userInfo.charm, ranks: ranksOf(one) }))
    return { code: 0, data: data.filter(({ ranks }) => Object.keys(ranks).length > 0) }
  },
}
