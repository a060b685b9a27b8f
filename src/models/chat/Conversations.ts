import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import type { PrivateChatEntry, PrivateMessage, UnreadCount, UnreadMessages } from '#models/vo/chat'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'

/** The private conversations, with what has to be fetched for them: who the other one is, and what was written while the player was away. */
export class Conversations {
  /** The newest first. */
  readonly _chatUserList: PrivateChatEntry[] = []
  /** Senders of lines that the server still holds. */
  _unReadList: readonly UnreadCount[] = []

  find(userID: string): PrivateChatEntry | undefined {
    return this._chatUserList.find(({ userDetails }) => String(userDetails.userID) === String(userID))
  }

  remove(userID: string): void {
    const entry = this.find(userID)
    if (entry) this._chatUserList.splice(this._chatUserList.indexOf(entry), 1)
  }

  clear(): void {
    this._chatUserList.length = 0
    this._unReadList = []
  }

  /** The conversation with somebody who has none yet; undefined when the server doesn't tell who that is. */
  async begin(userID: string, unreadNum = 0): Promise<PrivateChatEntry | undefined> {
    const reply = await PlayerHandler.instance.getUserDetails(userID)
    // Another line of the same sender may have begun it meanwhile.
    const begun = this.find(userID)
    if (begun) return begun
    if (reply.code || !reply.userInfo) {
      console.error('获取聊天对象的信息失败', userID, reply.errMsg)
      return undefined
    }
    const entry = { userDetails: reply.userInfo, hasOffLineMsg: unreadNum > 0, unreadNum, record: [] }
    this._chatUserList.unshift(entry)
    return entry
  }

  /** Begins one conversation after another, to keep the server's order. After a lost connection known ones have new lines to fetch. */
  async beginUnread(): Promise<void> {
    const senders = this._unReadList
    for (const { sendId, num } of senders) {
      const known = this.find(sendId)
      if (!known) await this.begin(sendId, num)
      else if (!known.hasOffLineMsg) Object.assign(known, { hasOffLineMsg: true, unreadNum: known.unreadNum + num })
    }
    if (this._unReadList === senders) this._unReadList = []
  }

  /** Each line says how its sender looks now. */
  takeLook({ userDetails }: PrivateChatEntry, { userName, sex, avatar, headFrameID }: PrivateMessage): void {
    Object.assign(userDetails, { userName, sex, avatar, headFrameID })
  }

  async fetchOffline(entry: PrivateChatEntry): Promise<void> {
    const reply = await FriendHandler.instance.getUnreadMsgList(entry.userDetails.userID)
    // After a failure the lines are still with the server, and the next look fetches them.
    if (!reply.code && entry.hasOffLineMsg) this.addUnreadMsg(entry, reply)
  }

  addUnreadMsg(entry: PrivateChatEntry, { sender = entry.userDetails, list = [] }: UnreadMessages): void {
    const { userID, avatar, headFrameID, chatFrameID, chatContentFrameID, noble } = entry.userDetails
    const { userID: sendId, uid, userName, sex, displayType, modeData } = sender
    const look = { userID, uid, userName, sex, avatar, headFrameID, chatFrameID, chatContentFrameID, noble, displayType, modeData }
    const arrival = { sendId, recvId: GlobalValue.userInfo.userID, hide: 0, recvTime: ServerTime.instance.getServerDateValue() }
    // Within one second they come before the lines that were pushed.
    entry.record.unshift(...list.map(({ content, createTime }) => ({ ...look, ...arrival, content, createTime })))
    entry.record.sort((a, b) => (a.createTime ?? 0) - (b.createTime ?? 0))
    entry.hasOffLineMsg = false
  }
}
