import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import type { EventHandler } from '#server/events'
import type { Player } from '#server/Player'
import { findVideo } from '#server/tv/communityVideos'

/** Gifts that the player has sent and not yet credited to a video. */
const giftsOf = (player: Player) => player.part('videoGifts', () => ({ open: 0 }))

export const onEvent: EventHandler = (player, { type }) => {
  if (type === 'sendGift') giftsOf(player).open = 1
}

export const communityVideo: Answers = {
  contentList(_player, { videoID, timeIndex }, game) {
    const barrages = findVideo(videoID, game)?.barrages.filter(({ videoTimeIndex }) => videoTimeIndex === timeIndex)
    return barrages ? { code: 0, list: barrages.sort((a, b) => a.videoTime - b.videoTime) } : refuse('视频已下架')
  },

  addGift(player, { videoID }, game) {
    const video = findVideo(videoID, game)
    if (!video || !giftsOf(player).open) return refuse('还没有送出礼物')
    giftsOf(player).open = 0
    video.gifts++
    return undefined
  },

  /** The player has left the TV; there is nothing to release here. */
  close() {},
}
