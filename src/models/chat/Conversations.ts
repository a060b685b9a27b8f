import { DISPLAY_TYPE } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { isSameUser } from '#common/users'
import { hasLine } from '#models/chat/history'
import type { PrivateChatEntry, PrivateMessage, UnreadCount, UnreadMessages } from '#models/vo/chat'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { userFoundIn } from '#session/handlers/playerReplies'

/** Stars that come by themselves are those of free matches, whichever ladder their owner shows. */
export function ladderOf({ modeData, displayType }: Pick<PrivateMessage, 'modeData' | 'displayType'>): DISPLAY_TYPE | undefined {
  return modeData ? displayType : DISPLAY_TYPE.free
}

/** The private conversations. It asks the server for the other player's details and for messages that came while the player was away. */
export class Conversations {
  /** The newest first. */
  readonly _chatUserList: PrivateChatEntry[] = []
  /** Senders whose messages haven't been fetched yet. */
  _unReadList: readonly UnreadCount[] = []

  find(userID: string): PrivateChatEntry | undefined {
    return this._chatUserList.find(({ userDetails }) => isSameUser(userDetails.userID, userID))
  }

  remove(userID: string): void {
    const entry = this.find(userID)
    if (entry) this._chatUserList.splice(this._chatUserList.indexOf(entry), 1)
  }

  clear(): void {
    this._chatUserList.length = 0
    this._unReadList = []
  }

  /** Starts a conversation with somebody. undefined: the server doesn't know the player. */
  async create(userID: string): Promise<PrivateChatEntry | undefined> {
    const reply = await PlayerHandler.instance.getUserDetails(userID)
    // Another message of the same sender may have started it meanwhile.
    const existing = this.find(userID)
    if (existing) return existing
    const userDetails = userFoundIn(reply)
    if (!userDetails) {
      console.error('获取聊天对象的信息失败', userID, reply.errMsg)
      return undefined
    }
    const entry = { userDetails, hasOffLineMsg: false, unreadNum: 0, record: [] }
    this._chatUserList.unshift(entry)
    return entry
  }

  /**
   * Starts the conversations one after another, to keep the server's order. After a lost connection, existing ones have new messages to fetch, but only
   * when they are opened: the server then forgets them, and the player may leave the game before he reads them.
   */
  async createForUnread(): Promise<void> {
    const senders = this._unReadList
    for (const { sendId, num } of senders) {
      const entry = this.find(sendId) ?? (await this.create(sendId))
      if (!entry) continue
      entry.hasOffLineMsg = true
      // Not the sum: lines that came just before the connection broke may be among them, and have been counted then.
      entry.unreadNum = Math.max(entry.unreadNum, num)
    }
    if (this._unReadList === senders) this._unReadList = []
  }

  /** Each message contains its sender's current name and pictures. */
  updateSender({ userDetails }: PrivateChatEntry, { userName, sex, avatar, headFrameID }: PrivateMessage): void {
    Object.assign(userDetails, { userName, sex, avatar, headFrameID })
  }

  /** The other player may have changed his name since the conversation began. */
  async refresh({ userDetails }: PrivateChatEntry): Promise<void> {
    Object.assign(userDetails, userFoundIn(await PlayerHandler.instance.getUserDetails(userDetails.userID)))
  }

  /** To be called for each conversation that is read: a server may keep its messages until then, also those that it has pushed. */
  async fetchOffline(entry: PrivateChatEntry): Promise<void> {
    const reply = await FriendHandler.instance.getUnreadMsgList(entry.userDetails.userID)
    // After a failure the server keeps the messages, and they are fetched when the conversation is opened again.
    if (!reply.code) this.addUnreadMsg(entry, reply)
  }

  addUnreadMsg(entry: PrivateChatEntry, { sender = entry.userDetails, list = [] }: UnreadMessages): void {
    const { userID, avatar, headFrameID, chatFrameID, chatContentFrameID, noble, modeData, humanStar, ghostStar } = entry.userDetails
    const { userID: sendId, uid, userName, sex } = sender
    const grades = { displayType: ladderOf(entry.userDetails), modeData, humanStar, ghostStar }
    const look = { userID, uid, userName, sex, avatar, headFrameID, chatFrameID, chatContentFrameID, noble, ...grades }
    const arrival = { sendId, recvId: GlobalValue.userInfo.userID, hide: 0, recvTime: ServerTime.instance.getServerDateValue() }
    const lines = list.map(({ content, createTime }) => ({ ...look, ...arrival, content, createTime })).filter((line) => !hasLine(entry.record, line))
    // At the front, so that they come before pushed messages of the same second.
    entry.record.unshift(...lines)
    entry.record.sort((a, b) => (a.createTime ?? 0) - (b.createTime ?? 0))
    entry.hasOffLineMsg = false
  }
}
