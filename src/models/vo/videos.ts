/** Battles that players have published on the spectator TV. */
import type { Reply } from '#net/reply'

export interface IVideoListItem {
  id: number | string
  /** What the TV shows of it. */
  [field: string]: unknown
}

export interface IVideoList extends Reply {
  list?: IVideoListItem[]
  friendList?: IVideoListItem[]
}

/** Body of `TVVIDEO_CommunityVideo`: videos that were taken down, and videos that have a new address. */
export interface VideoChanges {
  idsRemove?: IVideoListItem['id'][]
  idsUrlChange?: IVideoListItem['id'][]
}

/** A comment that flies over a video. */
export interface IBarrageItem {
  content: string
  /** s from the start of the video. */
  videoTime: number
  userID?: string
  userName?: string
  nobleLevel?: number
}
