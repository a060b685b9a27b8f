import { MVCMgr } from '#framework/MVCMgr'
import type { IBarrageItem, IVideoList, IVideoListItem } from '#models/vo/videos'
import { BaseHandler } from '#net/BaseHandler'
import type { Reply } from '#net/reply'

type VideoID = IVideoListItem['id']

const AREA = 'WispwoldArea.areaCommunityVideoHandler.'
const VIDEO = 'communityVideo.communityVideoHandler.'

/** Battles that players have published. They are on two servers. Refusals are left to the callers to show. */
export class CommunityVideoHandler extends BaseHandler {
  static readonly instance = new CommunityVideoHandler()

  // --- the list

  async videoList(): Promise<IVideoList> {
    const reply = await this.sendClientRequest<IVideoList>(`${AREA}videoList`)
    MVCMgr.communityVideoProxy.setVideoList(reply)
    return reply
  }

  async videoInfo(videoID: VideoID): Promise<Reply & { info: IVideoListItem }> {
    const reply = await this.sendClientRequest<Reply & { info: IVideoListItem }>(`${AREA}videoInfo`, { videoID })
    if (!reply.code) MVCMgr.communityVideoProxy.setVideoInfo(reply.info)
    return reply
  }

  /** Marks the new videos as seen. */
  async clrNew(): Promise<number> {
    return (await this.sendClientRequest(`${AREA}clrNew`)).code ?? 0
  }

  async reset(): Promise<number> {
    return (await this.sendClientRequest(`${AREA}reset`)).code ?? 0
  }

  // --- one video

  videoPage(videoID: VideoID): Promise<Reply> {
    return this.sendClientRequest(`${AREA}videoPage`, { videoID })
  }

  /** Sends a comment. `videoTime`: seconds from the start of the video. */
  chat(videoID: VideoID, content: string, videoTime: number): Promise<Reply> {
    return this.sendClientRequest(`${AREA}chat`, { videoID, content, videoTime })
  }

  /** The comments of one minute; the first is 0. */
  contentList(videoID: VideoID, timeIndex: number): Promise<Reply & { list?: IBarrageItem[] }> {
    return this.sendClientRequest(`${VIDEO}contentList`, { videoID, timeIndex })
  }

  addGift(videoID: VideoID): Promise<Reply> {
    return this.sendClientRequest(`${VIDEO}addGift`, { videoID })
  }

  close(): Promise<Reply> {
    return this.sendClientRequest(`${VIDEO}close`)
  }
}
