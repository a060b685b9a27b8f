import { above } from '#common/above'
import type { AUDIENCE_ENTRY_TYPE, SEND_GIFT_TYPE } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import type { UserInfo } from '#models/vo/UserInfo'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { Reply, ReplyFn } from '#net/reply'
import { showServerRefusal } from '#net/reply'
import { watchJoining } from '#session/rules/joining'

/** A player whose battle can be watched. */
export type TvUser = UserInfo & { skinID?: number; roleID?: number; mode?: number }

export type TvOper = 'getNewUserList' | 'refresh' | 'changeBatch'
/** "hamburger": players on a winning streak. */
export type TvChannel = 'hamburger' | 'follow' | 'human' | 'ghost'

export interface TvRoomReply extends Reply {
  /** `watchTime` in s. */
  data: { videoId: number | string; watchTime: number }
}

/** Another player's wins in a row. */
export interface Streak {
  userID: string
  winningStreakCnt: number
}

export interface VideoUrlReply extends Reply {
  url?: string
}

const TV = 'audienceTV.audienceTVHandler.'
/** Code of `roomChat`: the player is in no room of the TV, so nobody else gets the line. */
const NO_TV_ROOM = 2

/** Pushes that are only passed on to screens, as these notifications. */
const notificationOfPush = {
  MSG_TV_ROOM_CHAT: MainNotes.AUDIENCE_ROOM_CHAT,
  MSG_TV_ROOM_SEND_GIFT: MainNotes.AUDIENCE_ROOM_SEND_GIFT,
  MsgCommunityVideo: MainNotes.TVVIDEO_CommunityVideo,
}

/** Watching other players' battles. */
export class AudienceTvHandler extends BaseMyHandler {
  static readonly instance = new AudienceTvHandler()

  /** The battle whose record was asked for last, to watch somebody in it. */
  watchedVideo: number | string = ''
  private userInfoList: TvUser[] = []
  private newStreak: Streak | null = null

  protected override initBroadcast(): void {
    this.m_pClientPomelo?.Broadcast('msgPropellingHamburger', (streak: Streak) => {
      this.newStreak = streak
      MVCMgr.facade.sendNotification(MainNotes.AUDIENCE_TV_SERISE_WIN, streak)
    })
    for (const [name, note] of Object.entries(notificationOfPush)) this.m_pClientPomelo?.Broadcast(name, (body) => MVCMgr.facade.sendNotification(note, body))
  }

  /** Returns a streak only once. The first one comes with the login, before the lobby has anything to show it. */
  takeStreak(): Streak | null {
    const streak = this.newStreak
    this.newStreak = null
    return streak
  }

  // --- battles that can be watched

  /** The list comes as the notification `AUDIENCE_TV`, the longest streak first. */
  cmdAudienceTV(oper: TvOper, channel: TvChannel): void {
    this.sendClientRequest(`${this.area}audienceHandler.audienceTV`, { oper, channel }, ({ code, errMsg, retList }) => {
      if (code) {
        Log.e('打开观战TV界面失败', errMsg)
        return
      }
      const users = Object.entries<object>(retList ?? {}).map(([userID, record]): TvUser => MVCMgr.userProxy.describe({ ...record, userID }))
      this.userInfoList = users.sort((a, b) => (b.winningStreakCnt ?? 0) - (a.winningStreakCnt ?? 0) || (b.audienceNum ?? 0) - (a.audienceNum ?? 0))
      MVCMgr.facade.sendNotification(MainNotes.AUDIENCE_TV, { userInfoList: this.userInfoList, channel })
    })
  }

  /** `propelling` 1: the server also sends other players' winning streaks to the lobby; 0: it doesn't. */
  cmdAudienceTVpropelling(propelling: number, callback?: ReplyFn): void {
    this.sendClientRequest(`${this.area}audienceHandler.audienceTVpropelling`, { propelling }, (reply) => {
      Log.i('AudienceTvHandler/cmdAudienceTVpropelling', reply)
      callback?.(reply)
    })
  }

  // --- one battle

  /** The callback is only called after a success. */
  enterRoom(audienceUserID: string, entryType?: AUDIENCE_ENTRY_TYPE, callback?: ReplyFn<TvRoomReply> | null): Promise<TvRoomReply> {
    return new Promise((resolve) => {
      this.sendLoggingRefusal<TvRoomReply>(`${this.area}audienceTVHandler.enterAudienceTVRoom`, { entryType, audienceUserID }, (reply) => {
        if (!reply.code) callback?.(reply)
        resolve(reply)
      })
    })
  }

  exitAudience(callback?: ReplyFn): void {
    this.sendLoggingRefusal(`${this.area}audienceBattleHandler.exitAudience`, null, callback)
  }

  /**
   * The callback gets the address. It isn't called if there is none, or while another replay is being loaded. `userID`:
   * the player to be watched, unless the client's own player has entered a room or a match meanwhile.
   */
  async getVideoUrl(
    videoId: number | string,
    userID?: string | null,
    matchServerID?: string | null,
    callback?: ((url: string) => void) | null,
    type?: 'trainingCamp',
  ): Promise<VideoUrlReply> {
    const hasJoined = watchJoining()
    const reply = await this.request<VideoUrlReply>(`${TV}getVideoUrl`, { videoId, userID, matchServerID, type })
    if (reply.code || !reply.url || above.RecordPlayer?.inst.loadingRecord || (userID && hasJoined())) return reply
    if (userID) {
      GlobalValue.watchUserId = userID
      this.watchedVideo = videoId
    }
    callback?.(reply.url)
    return reply
  }

  getRoomInfo(callback?: ReplyFn | null): void {
    this.sendLoggingRefusal(`${TV}getRoomInfo`, null, callback)
  }

  /** Switches to another player of the same battle. */
  switchChannel(audienceUserID: string): void {
    this.sendLoggingRefusal(`${TV}switchChannel`, { audienceUserID })
  }

  roomChat(content: string, logChat?: string): void {
    const { userID, userName, nowPidraw } = GlobalValue.userInfo
    this.sendLoggingRefusal(`${TV}roomChat`, { content, nowPidraw, userName, logChat }, (reply) => {
      showServerRefusal(reply)
      if (reply.code === NO_TV_ROOM) MVCMgr.facade.sendNotification(MainNotes.AUDIENCE_ROOM_CHAT, { userID, userName, content: reply.content })
    })
  }

  sendGift(giftID: number, receiveUserID: string, num: number, type: SEND_GIFT_TYPE, callback?: ReplyFn | null): void {
    this.sendLoggingRefusal(`${TV}sendGift`, { receiveUserID, giftID, num, type }, callback)
  }

  /** Logs refusals and doesn't show them. */
  private sendLoggingRefusal<R extends Reply = Reply>(route: string, body: object | null, callback?: ReplyFn<R> | null): void {
    this.sendClientRequest<R>(route, body, (reply) => {
      if (reply.code) Log.e(route, reply)
      callback?.(reply)
    })
  }
}
