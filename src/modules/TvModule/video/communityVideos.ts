/** The videos that players have uploaded, and which of them the player has seen. */
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { IVideoListItem } from '#models/vo/videos'
import { CommConfig } from '#tables/readers/CommConfig'

export interface CommunityVideo extends IVideoListItem {
  id: number
  title: string
  introduction: string
  coverPhotoUrl: string
  videoUrl: string
  /** The uploader. */
  userID: number
  playCount: number
  comments: number
  gifts: number
  /** Seconds. */
  releasTime: number
  /** The stamp that the "new" mark goes by. */
  removeTimeLast?: number
  /** Set here, when a push says that it has been taken down. */
  down?: boolean
}

export const TAKEN_DOWN = '视频已下架，看看其他视频吧~'

/** The model's own records, the newest first. */
export function listedVideos(): CommunityVideo[] {
  const videos = (MVCMgr.communityVideoProxy.video?.list ?? []) as CommunityVideo[]
  return [...videos].sort((a, b) => b.releasTime - a.releasTime)
}

export function hotnessOf({ playCount, comments, gifts }: CommunityVideo): number {
  const [perPlay = 0, perComment = 0, perGift = 0] = (CommConfig.inst.getTypeData('tvVideoHot')?.list ?? []) as number[]
  return Math.floor(perPlay * playCount + perComment * comments + perGift * gifts)
}

export function isNew({ id, removeTimeLast }: CommunityVideo): boolean {
  const seen = GlobalValue.userInfo.communityVideo?.readNew?.[id]
  return removeTimeLast !== undefined && (seen === undefined || Number(seen) < removeTimeLast)
}

/** Notes it only on this client: the server's own record comes with the user's data. */
export function markSeen(video: CommunityVideo): void {
  if (!isNew(video)) return
  const { userInfo } = GlobalValue
  userInfo.communityVideo = { ...userInfo.communityVideo, readNew: { ...userInfo.communityVideo?.readNew, [video.id]: video.removeTimeLast } }
  MVCMgr.facade.sendNotification(MainNotes.TVVIDEO_LIST_UPDATE)
}
