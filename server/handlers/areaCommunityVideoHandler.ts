/*
 * Answers the client's requests about community videos: listing them, opening one, commenting on
 * it and clearing the marks of new ones. What a player has seen is kept in his
 * `communityVideo.readNew`. `videoPage` and `clrNew` add ids there, and `videoList` leaves those
 * ids out of `friendList`.
 */
import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { isFollowing } from '#server/social/ties'
import { objectionTo } from '#server/speech'
import { addBarrage, findVideo, recordOf, videosOf } from '#server/tv/communityVideos'

const GONE = '视频已下架'

const readNewOf = ({ userInfo }: Player): Record<number, number> => userInfo.communityVideo?.readNew ?? {}

/** The client compares a video's stamp with the player's. These videos never change, so the id can be the stamp of both. */
function markSeen(player: Player, ids: number[], game: Game): void {
  // Ids 3 and 7 become `{ 3: 3, 7: 7 }`. The old entries are spread in before them, so earlier
  // sightings are kept.
  const stamps = Object.fromEntries(ids.map((id) => [id, id]))
  updateUser(player, { communityVideo: { readNew: { ...readNewOf(player), ...stamps } } }, game)
}

export const WispwoldArea: Answers = {
  /** `friendList`: the unseen ones of those whom the player follows. */
  videoList(player, _request, game) {
    const list = videosOf(game).map((video) => recordOf(video, player, game))
    return { code: 0, list, friendList: list.filter(({ id, userID }) => !(id in readNewOf(player)) && isFollowing(player, game.findPlayer(userID)!)) }
  },

  videoInfo(player, { videoID }, game) {
    const video = findVideo(videoID, game)
    return video ? { code: 0, info: recordOf(video, player, game) } : refuse(GONE)
  },

  videoPage(player, { videoID }, game) {
    const video = findVideo(videoID, game)
    if (!video) return refuse(GONE)
    video.playCount++
    markSeen(player, [video.id], game)
  },

  chat(player, { videoID, content = '', videoTime = 0 }, game) {
    const video = findVideo(videoID, game)
    if (!video) return refuse(GONE)
    // A comment belongs to a moment of the video, counted from 0, which is also used when the
    // client sends none.
    if (videoTime < 0) return refuse('参数错误')
    // The objection is returned before anything is stored, so a refused text never reaches the
    // video.
    const objection = objectionTo(player, content, game)
    if (objection) return objection
    addBarrage(video, player, content, videoTime, game.seconds)
  },

  clrNew(player, _request, game) {
    const ids = videosOf(game).map(({ id }) => id)
    markSeen(player, ids, game)
  },
}
