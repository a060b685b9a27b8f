/** A video that a player has uploaded. */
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
  /** In seconds. */
  releasTime: number
  /** The video is marked as new until the player has seen it with this timestamp. */
  removeTimeLast?: number
  /** Set by the client when a push says that the video was removed. */
  down?: boolean
}

export const TAKEN_DOWN = '视频已下架，看看其他视频吧~'

/** The newest first. These are the model's own records, not copies. */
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

/** Changes only this client's data; the server keeps its own record. */
export function markSeen(video: CommunityVideo): void {
  if (!isNew(video)) return
  const { userInfo } = GlobalValue
  userInfo.communityVideo = { ...userInfo.communityVideo, readNew: { ...userInfo.communityVideo?.readNew, [video.id]: video.removeTimeLast } }
  MVCMgr.facade.sendNotification(MainNotes.TVVIDEO_LIST_UPDATE)
}
