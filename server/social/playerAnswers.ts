/** Requests of the friend screens and the chat. */
import { FRIENDINDEX } from '#common/define/Enums'
import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { updateUser } from '#server/belongings'
import type { Player } from '#server/Player'
import { mailAnswers } from '#server/social/mail'
import { friendCardOf, othersOf, tiesOf } from '#server/social/ties'

const MAX_FOUND = 20

export const socialAnswers: Answers = {
  ...mailAnswers,

  /** By id, by the code on a shared card, or by a part of the name. */
  getUserDetailsEx(player, { userName = '' }, game) {
    const wanted = userName.trim()
    // The id must match whole. The code is compared in upper case, so it may be typed in lower
    // case, but the name is matched with its case as typed.
    const isWanted = ({ userID, userInfo }: Player) => userID === wanted || userInfo.inviteCode === wanted.toUpperCase() || userInfo.userName.includes(wanted)
    // Every name includes the empty string, so without the check of `wanted` a blank search would
    // list everybody.
    const found = othersOf(player, game).filter((other) => wanted && isWanted(other))
    // Cut before the cards are built; further matches are dropped without notice.
    const userInfos = found.slice(0, MAX_FOUND).map((other) => {
      const { signature = '', followNum, fansNum, likeNum } = other.userInfo
      const card = friendCardOf(other, player, game)
      const noPenalties = { gagEndTime: 0, gagReason: '', sealEndTime: 0, sealReason: '' }
      return { ...card, ...noPenalties, signature, followNum, fansNum, likeNum, totalGameCnt: card.humanGameCnt + card.ghostGameCnt }
    })
    return { code: 0, userInfos, tip: userInfos.length > 0 ? '' : '没有找到这位玩家' }
  },

  /** Pushes only statuses that differ from those that the client has sent. */
  getUserStatus(player, { userStatusMaping = {} }, game) {
    const changes = Object.entries(userStatusMaping).flatMap(([userID, shown]) => {
      const other = game.findPlayer(userID)
      // `flatMap` strips one level of the array, so the inner pair survives for
      // `Object.fromEntries`. Ids that match no player are left out.
      return other && game.statusOf(other) !== shown ? [[userID, game.statusOf(other)]] : []
    })
    if (changes.length > 0) game.push(player, 'msgUpdateUserStatus', { userStatusMaping: Object.fromEntries(changes) })
  },

  getLikeUserInfos(player, _request, game) {
    const info = tiesOf(player).likes.flatMap((like) => {
      const liker = game.findPlayer(like.userID)
      // The like comes last, so its `roleID` and counts from that battle win over fields of the
      // same name on the card.
      return liker ? { ...friendCardOf(liker, player, game), ...like } : []
    })
    return { code: 0, info }
  },

  setFriendIndex(player, { index = 0, value }, game) {
    if (!FRIENDINDEX[index]) return refuse('参数错误')
    // Switches count from 1, as `forbids` reads them: index 3 gives 4, so 1 becomes 5 when
    // switched on, and 5 becomes 1 when switched off.
    const bit = 1 << (index - 1)
    const { friendIndex } = player.userInfo
    updateUser(player, { friendIndex: value ? friendIndex | bit : friendIndex & ~bit }, game)
  },
}
