/*
 * Lets a player watch a running battle and take part in the talk around it. What he watches is a
 * channel, made of a match and the user followed in it. `follow` sets it on entering,
 * `switchChannel` changes only the followed user, and chat and gifts reach the listeners of a
 * channel.
 */
import { FRIENDINDEX } from '#common/define/Enums'
import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import type { EventHandler } from '#server/events'
import type { Player } from '#server/Player'
import { isResponsive } from '#server/residents'
import { transferGift } from '#server/social/gifts'
import { forbids, hasBlocked } from '#server/social/ties'
import { objectionTo } from '#server/speech'
import { audienceOf, channelOf, follow, listenersOf, playsIn, spectatorsOf } from '#server/tv/audience'
import { liveMatchOf, watchTimeOf } from '#server/tv/liveBattles'

/** The client then shows the line to its writer alone. */
const NO_SPECTATORS = 2
/** Kind of a gift whose sender plays in the battle. */
const PLAYS_HERE = 1
const NOT_WATCHING = '你不在观战房间中'

export const onEvent: EventHandler = (player, { type }, game) => {
  // A login starts without a channel; watching begins again with `enterAudienceTVRoom`.
  if (type === 'login') follow(player, undefined, game)
}

export const WispwoldArea: Answers = {
  enterAudienceTVRoom(player, { audienceUserID }, game) {
    const userID = String(audienceUserID)
    const match = liveMatchOf(userID, game)
    if (!match) return refuse('该玩家不在对局中')
    const watched = game.findPlayer(userID)
    const isUnwanted = watched && (forbids(watched, FRIENDINDEX.FORBITLOOKON) || hasBlocked(watched, player))
    // Members of the same room may watch each other even where the setting or a block would forbid
    // it.
    if (isUnwanted && !game.rooms.of(player)?.members.has(watched)) return refuse('该玩家不允许观战')
    follow(player, { match, userID }, game)
    return { code: 0, data: { videoId: match.plan.battleID, watchTime: watchTimeOf(match) } }
  },
}

export const audienceTV: Answers = {
  /** The client adds "&id=N" for each sub-file. */
  getVideoUrl(player, { videoId }, game) {
    const name = String(videoId)
    if (!game.records.has(name)) return refuse('录像已过期')
    // The name is encoded so that a character such as `&` in it can't be taken for the start of
    // the next parameter.
    return { code: 0, url: `${game.webAddressOf(player)}/record?name=${encodeURIComponent(name)}` }
  },

  getRoomInfo(player, _request, game) {
    const channel = audienceOf(game).get(player)
    return channel ? { code: 0, audienceUserID: channel.userID, audienceNum: spectatorsOf(channel, game).length } : refuse(NOT_WATCHING)
  },

  switchChannel(player, { audienceUserID }, game) {
    const channel = audienceOf(game).get(player)
    if (!channel) return refuse(NOT_WATCHING)
    // The new user must sit in the match already being watched; for another match the client has
    // to enter again.
    if (!channel.match.seatOf(String(audienceUserID))) return refuse('该玩家不在对局中')
    return follow(player, { ...channel, userID: String(audienceUserID) }, game)
  },

  roomChat(player, { content = '' }, game) {
    const objection = objectionTo(player, content, game)
    if (objection) return objection
    const channel = channelOf(player, game)
    if (!channel || spectatorsOf(channel, game).length === 0) return { code: NO_SPECTATORS, content }
    const say = (speaker: Player, words: string) => {
      const line = { userID: speaker.userID, userName: speaker.userInfo.userName, content: words }
      // The listeners are looked up for each line, and those who have blocked the speaker are
      // passed over without telling him.
      for (const hearer of listenersOf(channel, game)) if (!hasBlocked(hearer, speaker)) game.push(hearer, 'MSG_TV_ROOM_CHAT', line)
    }
    say(player, content)
    const followed = game.findPlayer(channel.userID)
    // A followed player who is responsive replies after the player's own line, so hearers get the
    // two in order.
    return followed && isResponsive(followed, game) ? say(followed, followed.nextLine()) : undefined
  },

  /** Shown to the sender, and on the receiver's channel. A replay has no channels. */
  sendGift(player, request, game) {
    // The gift changes hands first; if that is refused, nobody sees it announced.
    const refusal = transferGift(player, request, game)
    if (refusal) return refusal
    const { giftID: giftId, num: giftNum, receiveUserID } = request
    const match = channelOf(player, game)?.match
    const audienceType = match && playsIn(match, player, game) ? PLAYS_HERE : 0
    const gift = { sendUserID: player.userID, sendName: player.userInfo.userName, receiveUserID, giftId, giftNum, audienceType }
    // Outside a match there are no hearers, and the gift is shown to its sender alone.
    const hearers = match ? listenersOf({ match, userID: String(receiveUserID) }, game) : []
    // The sender may also be listening on the receiver's channel; the set makes sure that he gets
    // the message once.
    for (const hearer of new Set([player, ...hearers])) game.push(hearer, 'MSG_TV_ROOM_SEND_GIFT', gift)
    return undefined
  },
}
