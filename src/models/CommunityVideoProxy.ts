import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import type { IVideoList, IVideoListItem } from '#models/vo/videos'
import { BaseProxy } from '#platform/notify/BaseProxy'

/** The last list of videos of the spectator TV. */
export class CommunityVideoProxy extends BaseProxy {
  static override readonly NAME = 'CommunityVideoProxy'

  /** The server's last reply. A refusal has no list. */
  video: IVideoList | undefined

  setVideoList(reply: IVideoList): void {
    this.video = reply
    this.sendNotification(MainNotes.TVVIDEO_LIST_UPDATE)
  }

  /** Changes the entry in place, so that lists that contain it have the new values. */
  setVideoInfo(info: IVideoListItem): void {
    const entry = this.video?.list?.find(({ id }) => String(id) === String(info.id))
    if (!entry) return
    for (const field of Object.keys(entry)) if (!(field in info)) delete entry[field]
    Object.assign(entry, info)
    this.sendNotification(MainNotes.TVVIDEO_VideoInfo, info)
  }
}

MVCMgr.enter('communityVideoProxy', CommunityVideoProxy)
