/*
 * Answers requests about other people: follows, fans, blocks, recommendations and private lines.
 * `about` wraps the answers that concern one other player, so these run only when he exists and
 * isn't the asker himself. Ties are changed through `follow` and `unfollow` or directly on
 * `tiesOf`, and the lists of cards are built from them at each request. Blocks and the settings
 * read by `forbids` are tested before a requested follow is made or a player's line is sent.
 */
import { BYTE_DEFINE, FRIENDINDEX } from '#common/define/Enums'
import type { Answer, Answers, Body } from '#server/answers'
import { refuse, refuseUnknown } from '#server/answers'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import type { GuestKind } from '#server/guestKinds'
import { isSeasoned } from '#server/guestKinds'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'
import { isAround, isResponsive, isTalkative } from '#server/residents'
import { invite } from '#server/social/invitations'
import { leaveLine, sendLine, takeUnread, unreadOf } from '#server/social/privateLines'
import {
  cardsOf,
  FIRST_FANS,
  FIRST_FOLLOWS,
  FIRST_LIKES,
  follow,
  forbids,
  friendCardOf,
  hasBlocked,
  isFollowing,
  noteRescues,
  sendNews,
  setNews,
  speakerOf,
  tiesOf,
  unfollow,
} from '#server/social/ties'
import { objectionTo } from '#server/speech'

const FANS_PER_PAGE = 20
const MAX_FOLLOWS = 200
/** `flag` of `delNewSign`. */
const SIGN_OF_RECOMMENDATIONS = 2

/** Whom a player has written to. They may answer him, whatever he takes from strangers. */
const addressees = new WeakMap<Player, Set<string>>()

export function userInfo(kind: GuestKind): Body {
  const none = { friendIndex: 0, followNum: 0, fansNum: 0, likeNum: 0, newFollowNum: 0, newFansNum: 0, newLikeNum: 0 }
  if (!isSeasoned(kind)) return none
  // The totals are the lengths of the lists of first ties and follow any change to them, whereas
  // the numbers of new fans and likes are fixed here.
  return { ...none, followNum: FIRST_FOLLOWS.length, fansNum: FIRST_FANS.length, likeNum: FIRST_LIKES.length, newFansNum: 2, newLikeNum: 1 }
}

/**
 * At each login the player gets the list of those he follows; at the first one, a resident has left him a line. Who helps others up in a match is
 * recommended to them.
 */
export const onEvent: EventHandler = (player, { type, rescued }, game) => {
  if (type === 'finishCombat') noteRescues(player, rescued ?? [], game)
  if (type !== 'login') return
  const { follows, rescuers } = tiesOf(player)
  game.push(player, 'msgInitFollows', { list: cardsOf(follows, player, game) })
  sendNews(player, game)
  // The kind is tested first, so a plain player doesn't use up the mark for his first greeting.
  if (player.kind === 'plain' || !player.markOnce('greeted')) return
  const resident = game.residents.find((one) => isTalkative(one, game))
  if (resident) leaveLine(resident, player, resident.nextLine(), game)
  if (rescuers.length > 0) setNews(player, BYTE_DEFINE.FRIEND_NEW_RECOMMEND, 1, game)
}

/** For requests about another player; `field` has his id. */
function about(field: keyof Request, answer: (player: Player, other: Player, game: Game, request: Request) => ReturnType<Answer>): Answer {
  return (player, request, game) => {
    const other = game.findPlayer(request[field])
    // The player's own id gets the same refusal as an unknown one, so the wrapped answers needn't
    // guard against a tie to oneself.
    return other && other !== player ? answer(player, other, game, request) : refuseUnknown(request[field])
  }
}

/** The other player hasn't asked for that, so his client gets his list anew. */
function loseFan(player: Player, other: Player, game: Game): void {
  // The arguments are turned round on purpose: it is the other who stops following the player.
  unfollow(other, player, game)
  game.push(other, 'msgInitFollows', { list: cardsOf(tiesOf(other).follows, other, game) })
}

const newTie = (player: Player, other: Player, game: Game) => ({ code: 0, user: { ...friendCardOf(other, player, game), createTime: game.seconds } })

export const friend: Answers = {
  invite,

  getFollow: (player, _request, game) => ({ code: 0, list: cardsOf(tiesOf(player).follows, player, game) }),

  addFollow: about('fuserID', (player, other, game) => {
    // A block and a setting get the same words, so the reply doesn't tell the player which of them
    // it was.
    if (hasBlocked(other, player) || forbids(other, FRIENDINDEX.FORBIDFOLLOWED)) return refuse('对方不允许被关注')
    // Counted before the new tie is made: with 199 follows one more passes, with 200 it is
    // refused.
    if (Object.keys(tiesOf(player).follows).length >= MAX_FOLLOWS) return refuse('关注的玩家已达上限')
    follow(player, other, game)
    // Somebody for whom `isAround` holds follows back at once, unless the player's own settings
    // forbid being followed.
    if (isAround(other, game) && !forbids(player, FRIENDINDEX.FORBIDFOLLOWED)) follow(other, player, game)
    return newTie(player, other, game)
  }),

  delFollow: about('fuserID', unfollow),

  getFansByPage(player, { page = 0 }, game) {
    // Pages count from 1. A request without a page falls back to 0 and is refused here.
    if (page < 1) return refuse('参数错误')
    const fans = cardsOf(tiesOf(player).fans, player, game).sort((a, b) => b.createTime - a.createTime)
    // The newest fans come first, and page 2 takes indexes 20 to 39. A page past the end gives an
    // empty list, not a refusal.
    return { code: 0, list: fans.slice((page - 1) * FANS_PER_PAGE, page * FANS_PER_PAGE) }
  },

  delFans: about('fuserID', loseFan),

  getBlack: (player, _request, game) => ({ code: 0, list: cardsOf(tiesOf(player).black, player, game) }),

  /** Also ends the other's follow, by which he would see when the player is online, and could watch him. */
  addBlack: about('fuserID', (player, other, game) => {
    // Both directions are cut, here the player's own follow and in `loseFan` the other's.
    unfollow(player, other, game)
    loseFan(player, other, game)
    tiesOf(player).black[other.userID] = game.seconds
    return newTie(player, other, game)
  }),

  delBlack: about('fuserID', (player, other) => {
    // Only the block goes. The follows that `addBlack` ended don't come back.
    delete tiesOf(player).black[other.userID]
  }),

  getRecommendList(player, _request, game) {
    const list = tiesOf(player).rescuers.flatMap((rescue) => {
      const other = game.findPlayer(rescue.targetId)
      // Tested at each request, so a rescuer who has been blocked since then drops out of the
      // reply while his record stays in `rescuers`. The record is spread last, so its fields win
      // over equally named ones of the card.
      return other && !hasBlocked(player, other) && !forbids(other, FRIENDINDEX.FORBIDRECOMMEND) ? { ...friendCardOf(other, player, game), ...rescue } : []
    })
    return { code: 0, list }
  },

  delRecommend(player, { targetId }) {
    const ties = tiesOf(player)
    ties.rescuers = ties.rescuers.filter((rescue) => rescue.targetId !== targetId)
  },

  clearRecommendList(player) {
    tiesOf(player).rescuers = []
  },

  delNewSign(player, { flag }, game) {
    // Other values of `flag` change nothing and aren't refused.
    if (flag === SIGN_OF_RECOMMENDATIONS) setNews(player, BYTE_DEFINE.FRIEND_NEW_RECOMMEND, 0, game)
  },

  chat: about('recvId', (player, other, game, { content = '' }) => {
    if (hasBlocked(player, other)) return refuse('你已屏蔽对方，无法发送消息')
    // The set read here is the other's, not the player's. If B takes no lines from strangers but
    // has written to A, then A is in B's set and may answer.
    const isStranger = !isFollowing(other, player) && !addressees.get(other)?.has(player.userID)
    // A block refuses in either case, the setting only strangers.
    if (hasBlocked(other, player) || (forbids(other, FRIENDINDEX.FORBITMSG) && isStranger)) return refuse('对方不接收你的消息')
    const objection = objectionTo(player, content, game)
    if (objection) return objection
    // Noted only when all refusals are past, so a line that wasn't sent gives nobody the right to
    // answer.
    addressees.set(player, (addressees.get(player) ?? new Set()).add(other.userID))
    sendLine(player, other, content, game)
    game.emit(player, { type: 'privateChat', count: 1, content, userID: other.userID })
    // Sent after the player's own line, so that the answer follows what it answers. It goes
    // straight to `sendLine`, without the checks above and without a 'privateChat' event.
    return isResponsive(other, game) ? sendLine(other, player, other.nextLine(), game) : undefined
  }),

  /** Lines of somebody whom the player has blocked since then stay away until he unblocks him. */
  getUnreadMsgNum(player) {
    // The id alone is enough for this test, so the senders needn't be looked up. With 3 lines from
    // one sender and 2 from a blocked one, the list has a single entry with `num` 3, and the other
    // 2 lines remain stored.
    const heard = Object.entries(unreadOf(player)).filter(([userID]) => !hasBlocked(player, { userID }))
    return { code: 0, list: heard.map(([sendId, lines]) => ({ sendId, num: lines.length })) }
  },

  getUnreadMsgList: about('sendId', (player, sender, game) => ({ code: 0, sender: speakerOf(sender), list: takeUnread(sender, player, game) })),
}
