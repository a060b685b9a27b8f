import { above } from '#common/above'
import type { CircleTipType } from '#common/define/Enums'
import { ChatContentType, ChatingType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Toasts } from '#framework/ui/Toasts'
import { Conversations, ladderOf } from '#models/chat/Conversations'
import { reasonNotToJoin } from '#models/chat/conveneRule'
import { appendBounded, countRecent, hasLine, ownLines } from '#models/chat/history'
import { isCircle, SmallCircles } from '#models/chat/SmallCircles'
import { announcesStreak, isSameStreak, longestStreak, streakLine } from '#models/chat/winStreaks'
import { copyInto } from '#models/copyInto'
import type {
  ChatMessage,
  CircleMessage,
  ConveneCall,
  GiftChatEntry,
  IFriendWinningStreak,
  PrivateChatEntry,
  PrivateMessage,
  ShareCard,
  UnreadCount,
} from '#models/vo/chat'
import type { CircleID, CircleMemberRecord, CircleRecord, SmallCircleInfo } from '#models/vo/friends'
import { SmallCircleMemberInfo } from '#models/vo/friends'
import { REFUSED } from '#net/reply'
import { BaseProxy } from '#platform/notify/BaseProxy'
import type { LineCallback } from '#session/handlers/ChatHandler'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { isAvatarOfGame } from '#session/rules/avatars'
import { mayCome } from '#session/rules/popups'
import { CommConfig } from '#tables/readers/CommConfig'

/** Times in seconds. */
interface SpamRule {
  /** The same text can't be sent again within this time. */
  A: number
  /** The period in which equal lines are counted. */
  B: number
  /** After this number of equal lines the player is gagged. */
  C: number
  /** Length of the gag. */
  D: number
  /** Reason of the gag. */
  msg: string
}

/** Value of `tabType` while the chat window is closed. */
const CLOSED = -1
const MAX_LINES = 50
const MAX_STREAKS = 100
const MAX_PRIVATE_LINES = 200

/** The lines of all chat channels in this run. Lists begin with the oldest line. */
export class ChatingProxy extends BaseProxy {
  static override readonly NAME = 'ChatingProxy'

  // --- numbers of lines that came while their tab wasn't open; the chat window resets them
  worldNewCount = 0
  roomNewCount = 0
  giftNewCount = 0
  winNewCount = 0
  littleCircleBtnRedCount = 0
  /** By circle id. */
  littleCircleNewObj: Record<CircleID, number> = {}

  // --- state of the chat window
  /** "": none. */
  selectedChatUserId = ''
  curCircleInfo: SmallCircleInfo | undefined
  /** false: the last private line doesn't belong to the conversation that is shown. */
  isChatingMsg = true
  inputCacheTxt = ''
  /** Whom that text is for. "": whoever the chat shows next. */
  inputAddressee = ''
  /** A card for which the player is still writing a text. */
  shareContent: ShareCard | null | undefined
  private _tabType: ChatingType | typeof CLOSED = CLOSED

  private _worldDataList: ChatMessage[] = []
  private _roomDataList: ChatMessage[] = []
  private _giftDataList: GiftChatEntry[] = []
  private readonly _friendWinningList: IFriendWinningStreak[] = []
  private readonly _littleCircleList: CircleMessage[] = []
  private changeMsgList: SmallCircleMemberInfo[] = []
  private readonly conversations = new Conversations()
  /** Whose last line came while no hint could be shown. */
  private untoldSender = ''
  private readonly circles = new SmallCircles()

  get tabType(): ChatingType | typeof CLOSED {
    return this._tabType
  }

  set tabType(tab: ChatingType | typeof CLOSED) {
    this._tabType = tab
    if (tab !== ChatingType.PrivateChannel) this.selectedChatUserId = ''
  }

  chatingClose(): void {
    this.tabType = CLOSED
  }

  /** Removes all lines of players, because game managers have switched the chat off. */
  delAllChat(): void {
    this.conversations.clear()
    this._worldDataList = this._worldDataList.filter((line) => line.chatType)
    this._roomDataList = []
    this.worldNewCount = 0
    this.roomNewCount = 0
    this.selectedChatUserId = ''
    this.sendNotification(MainNotes.CHATING_DEL_ALL)
  }

  // --- world and room

  get worldDataList(): ChatMessage[] {
    return this._worldDataList
  }

  get roomDataList(): ChatMessage[] {
    return this._roomDataList
  }

  updateWorldChat(message: ChatMessage): void {
    if (hasLine(this._worldDataList, message)) return
    message.recvTime = ServerTime.instance.getServerDateValue()
    message.isNew = true
    appendBounded(this._worldDataList, [message], MAX_LINES)
    if (this.tabType !== ChatingType.WorldChannel) this.worldNewCount++
    this.sendNotification(MainNotes.CHATING_WORLD_CHAT, message)
  }

  removeWorldChat(message: ChatMessage): void {
    const index = this._worldDataList.indexOf(message)
    if (index < 0) return
    this._worldDataList.splice(index, 1)
    this.sendNotification(MainNotes.CHATING_WORLD_CHAT)
  }

  updateRoomChat(message: ChatMessage): void {
    if (hasLine(this._roomDataList, message)) return
    appendBounded(this._roomDataList, [message], MAX_LINES)
    if (this.tabType !== ChatingType.RoomChannel) this.roomNewCount++
    this.sendNotification(MainNotes.CHATING_ROOM_CHAT, message)
  }

  /** Other players' team calls that the player can join. */
  getValidConveneList(): ChatMessage[] {
    const calls = this._worldDataList.filter(({ chatType, userID }) => chatType === ChatContentType.CONVENE && !isMe(userID))
    return calls.filter((call) => this.checkCanConvene(call).succ)
  }

  checkCanConvene(call: Partial<ConveneCall>): { succ: boolean; errMsg?: string } {
    const errMsg = reasonNotToJoin(call)
    return errMsg ? { succ: false, errMsg } : { succ: true }
  }

  // --- spam

  /** Call this before a line is sent. true: the player has sent the same text a moment ago. */
  checkRepeat(text: string): boolean {
    return this.countRecentLines(text, spamRule().A) > 0
  }

  /** Call this after a line was sent. Gags the player and returns true if he has sent that text too often. */
  checkGag(text: string): boolean {
    const { B, C, D, msg } = spamRule()
    if (this.countRecentLines(text, B) < C) return false
    ChatHandler.instance.gagUser(D / 60, msg)
    return true
  }

  /** The player's own lines with these words, in all channels. */
  ownLines(text: string): ChatMessage[] {
    return ownLines([...this.spamLists, ...this.circles.allLines], text)
  }

  private get spamLists(): ChatMessage[][] {
    return [this._worldDataList, this._roomDataList, ...this.chatUserList.map((entry) => entry.record)]
  }

  private countRecentLines(text: string, seconds: number): number {
    return countRecent(this.spamLists, text, seconds)
  }

  // --- gifts and their red packets

  get giftDataList(): GiftChatEntry[] {
    return this._giftDataList
  }

  updateGiftChat(list: GiftChatEntry[]): void {
    this._giftDataList = list
    this.sendNotification(MainNotes.CHATING_GIFT_CHAT)
  }

  updateRedPaper(paper: GiftChatEntry): void {
    appendBounded(this._giftDataList, [paper], MAX_LINES)
    if (this.tabType !== ChatingType.GiftChannel) this.giftNewCount++
    this.sendNotification(MainNotes.CHATING_GIFT_CHAT, paper)
  }

  updateGrabStatus({ paperID, canGrap }: Pick<GiftChatEntry, 'paperID' | 'canGrap'>): void {
    const papers = this._giftDataList.filter((paper) => String(paper.paperID) === String(paperID))
    for (const paper of papers) paper.canGrap = canGrap
    if (papers.length > 0) this.sendNotification(MainNotes.CHATING_GIFT_STATUS, papers.at(-1))
  }

  // --- friends' win streaks

  get friendWinningList(): IFriendWinningStreak[] {
    return this._friendWinningList
  }

  /** Returns the number of new ones. `postToWorld`: adds a line about the longest to the world channel, unless there is one already. */
  addFriendWinningStreak(list: readonly IFriendWinningStreak[] | null | undefined, postToWorld = false): number {
    const known = this._friendWinningList
    const newStreaks: IFriendWinningStreak[] = []
    for (const streak of known) streak.isNew = false
    for (const streak of list ?? []) {
      const isSame = (other: IFriendWinningStreak) => isSameStreak(other, streak)
      if (!known.some(isSame) && !newStreaks.some(isSame)) newStreaks.push(Object.assign(streak, { isNew: true }))
    }
    appendBounded(known, newStreaks, MAX_STREAKS)
    this.winNewCount += newStreaks.length
    const best = postToWorld && longestStreak(list ?? [])
    if (best && !this._worldDataList.some((line) => announcesStreak(line, best))) this.updateWorldChat(streakLine(best))
    if (newStreaks.length > 0) this.sendNotification(MainNotes.FRIEND_NEW_WIN, newStreaks)
    return newStreaks.length
  }

  // --- private conversations

  /** The newest conversation first. */
  get chatUserList(): PrivateChatEntry[] {
    return this.conversations._chatUserList
  }

  get privateNewCount(): number {
    return this.chatUserList.reduce((sum, entry) => sum + entry.unreadNum, 0)
  }

  getUserDataByUserId(userID: string): PrivateChatEntry | undefined {
    return this.conversations.find(userID)
  }

  findChatUserList(userID: string): PrivateChatEntry | undefined {
    return this.conversations.find(userID)
  }

  /** Selects the conversation; its lines count as read. */
  setSelectChatUserId(userID: string): void {
    this.selectedChatUserId = userID
    const entry = this.conversations.find(userID)
    if (!entry?.unreadNum) return
    entry.unreadNum = 0
    // Otherwise whoever shows the conversation fetches its lines.
    if (!entry.hasOffLineMsg) void this.conversations.fetchOffline(entry)
    this.sendNotification(MainNotes.CHATING_UNREADNUM_CHANGE)
  }

  delChatByUserId(userID: string): void {
    this.conversations.remove(userID)
    this.setSelectChatUserId('')
    this.sendNotification(MainNotes.CHATING_DEL_USERCHAT)
  }

  /** Takes the senders of lines that have come while the player was away. */
  async updateUnreadMsg(list: readonly UnreadCount[]): Promise<void> {
    this.conversations._unReadList = list
    await this.getUnreadUserInfo()
    if (this.privateNewCount === 0) return
    // The open conversation fetches its lines when it gets this notification.
    this.sendNotification(MainNotes.CHATING_PRIVATE_CHAT)
    this.sendNotification(MainNotes.CHATING_UNREADNUM_CHANGE)
  }

  /** Returns all conversations. Creates missing ones first, for senders of unread lines and for the selected player. */
  async getUnreadUserInfo(): Promise<PrivateChatEntry[]> {
    await this.conversations.createForUnread()
    const selected = this.selectedChatUserId
    if (!selected || this.conversations.find(selected) || (await this.conversations.create(selected))) return this.chatUserList
    // The server doesn't know the player.
    if (this.selectedChatUserId === selected) this.selectedChatUserId = ''
    return this.chatUserList
  }

  /**
   * Returns all lines of the selected conversation. If none is selected, selects the first one. While a conversation with the
   * selected player is still being created, there are no lines.
   */
  async getRecordDataList(): Promise<ChatMessage[]> {
    const entry = this.selectedChatUserId ? this.conversations.find(this.selectedChatUserId) : this.chatUserList[0]
    if (!entry) return []
    this.setSelectChatUserId(entry.userDetails.userID)
    if (entry.hasOffLineMsg) await this.conversations.fetchOffline(entry)
    return entry.record
  }

  async refreshPartner(): Promise<void> {
    const entry = this.conversations.find(this.selectedChatUserId)
    if (!entry) return
    await this.conversations.refresh(entry)
    this.sendNotification(MainNotes.CHATING_PRIVATE_CHAT)
  }

  /** The line appears when the server has pushed it back. */
  async sendPrivateChat(text: string, callback?: LineCallback): Promise<void> {
    if (!this.selectedChatUserId) {
      Toasts.show('请选择一个聊天对象')
      callback?.(REFUSED)
      return
    }
    const { code, errMsg, result } = await FriendHandler.instance.chat(this.selectedChatUserId, text)
    callback?.(code ?? 0, errMsg, result)
  }

  private isReading(userID: string): boolean {
    return this.tabType === ChatingType.PrivateChannel && String(this.selectedChatUserId) === userID
  }

  /** Adds a line that the player has received or sent. */
  async updateFriendChat(message: PrivateMessage): Promise<void> {
    const isOwn = isMe(message.sendId)
    const other = String(isOwn ? message.recvId : message.sendId)
    const onPrivateTab = this.tabType === ChatingType.PrivateChannel
    this.isChatingMsg = isOwn || !onPrivateTab || this.isReading(other)

    const known = this.conversations.find(other)
    const entry = known ?? (await this.conversations.create(other))
    // While a conversation is being created, its line may also come with the unread ones.
    if (entry && hasLine(entry.record, message)) return
    if (entry) {
      if (!isOwn && !isAvatarOfGame(message.avatar)) message.avatar = entry.userDetails.avatar
      message.displayType = ladderOf(message)
      if (known && !isOwn) this.conversations.updateSender(entry, message)
      appendBounded(entry.record, [message], MAX_PRIVATE_LINES)
      if (known && !isOwn && this.isReading(other)) void this.conversations.fetchOffline(entry)
      // A line that the player has written elsewhere, such as a congratulation, leads him to the conversation.
      else if (!isOwn || (known && !onPrivateTab)) entry.unreadNum++
    }
    this.selectedChatUserId ||= this.chatUserList[0]?.userDetails.userID ?? ''
    this.sendNotification(MainNotes.CHATING_PRIVATE_CHAT)
    this.sendNotification(MainNotes.CHATING_UNREADNUM_CHANGE)
    if (entry && !isOwn && this.tabType === CLOSED) this.tellOfLine(other)
  }

  /** Shows a hint for the conversation. Without a sender: the player is back from a match, and hears of the last line that came meanwhile. */
  tellOfLine(sender = this.untoldSender): void {
    const isFree = mayCome('chatHint')
    this.untoldSender = isFree ? '' : sender
    const entry = this.conversations.find(sender)
    if (isFree && entry?.unreadNum) above.HintMgr?.instance.showChatHint(entry)
  }

  /** `USER_STATUS` by user id. */
  updateUserStatus(statuses: Record<string, number> | null | undefined): void {
    const changes = Object.entries(statuses ?? {})
    if (changes.length === 0) return
    for (const [userID, status] of changes) {
      const entry = this.conversations.find(userID)
      if (entry) entry.userDetails.status = status
    }
    this.sendNotification(MainNotes.CHATING_PRIVATE_CHAT)
  }

  // --- small circles

  /** The one that the player leads. */
  get myCircleInfo(): SmallCircleInfo | undefined {
    return this.circles.ledBy(GlobalValue.userInfo.userID)
  }

  get myJoinCircleInfoList(): SmallCircleInfo[] {
    return this.circles.sorted()
  }

  getCircleInfoByID(circleID: CircleID): SmallCircleInfo | undefined {
    return this.circles.find(circleID)
  }

  /** Adds circles, or updates those that are known already. */
  joinSmallCircle(list: readonly CircleRecord[]): void {
    this.sendNotification(MainNotes.JOIN_SMALL_CIRCLE_DATA, list.map((record) => this.circles.join(record)).at(-1))
  }

  /** Takes all circles of the player. Others are removed: the player may have left one while the connection was lost. */
  setSmallCircles(list: readonly CircleRecord[]): void {
    const isLost = ({ circleID }: SmallCircleInfo) => !list.some((record) => String(record.circleID) === String(circleID))
    for (const circle of this.myJoinCircleInfoList.filter(isLost)) this.leaveSmallCircle(circle)
    this.joinSmallCircle(list)
  }

  leaveSmallCircle(record: CircleRecord | null | undefined): void {
    if (!record) return
    this.circles.leave(record.leaderUserID)
    if (isCircle(this.curCircleInfo, record.circleID)) this.curCircleInfo = undefined
    this.sendNotification(MainNotes.LEAVE_SMALL_CIRCLE_DATA, record)
  }

  kickSmallCircle(_circleID: CircleID, userID: string, leaderUserID: string): void {
    this.circles.ledBy(leaderUserID)?.leaveCircle(userID)
    this.sendNotification(MainNotes.KICK_MEMBER_SMALL_CIRCLE)
  }

  /** The number of its members has changed. */
  smallCircleUpdate(record: CircleRecord): void {
    const circle = this.circles.ledBy(record.leaderUserID)
    if (circle) circle.num = record.num
    this.sendNotification(MainNotes.UPDATE_SMALL_CIRCLE, record)
  }

  setCircleState(circleID: CircleID, tipType: CircleTipType): void {
    const member = this.circles.ownMember(circleID)
    if (member) member.tipFlag = tipType
    this.sendNotification(MainNotes.UPDATE_CIRCLE_STATE)
  }

  /** Takes a circle's log of members who have joined or left. */
  setSmallCircleChange(list: readonly CircleMemberRecord[]): void {
    this.changeMsgList = list.map((record) => copyInto(new SmallCircleMemberInfo(), record))
    this.sendNotification(MainNotes.SMALL_CIRCLE_CHANGE, { list: this.changeMsgList })
  }

  getChangeMsgList(): SmallCircleMemberInfo[] {
    return this.changeMsgList
  }

  // --- lines of the circles

  /** Shown in the circles' tab while no circle is selected. */
  get littleCircleList(): CircleMessage[] {
    return this._littleCircleList
  }

  async getSmallCircleRecordList(): Promise<CircleMessage[]> {
    return this.curCircleInfo ? this.circles.linesOf(this.curCircleInfo.circleID) : []
  }

  getCircleLines(circleID: CircleID): CircleMessage[] {
    return this.circles.linesOf(circleID)
  }

  updateSmallCircleChat(message: CircleMessage): void {
    if (hasLine(this.circles.linesOf(message.circleID), message)) return
    this.circles.addLine(message)
    if (this.circles.ownMember(message.circleID)?.tipFlag) this.countCircleLine(message.circleID)
    this.sendNotification(MainNotes.SMALL_CIRCLE_CHAT)
  }

  private countCircleLine(circleID: CircleID): void {
    if (this.tabType !== ChatingType.LittleCircle) this.littleCircleBtnRedCount++
    else if (!this.curCircleInfo || isCircle(this.curCircleInfo, circleID)) return
    this.littleCircleNewObj[circleID] = this.getLittleCircleRedNumByID(circleID) + 1
  }

  getLittleCircleRedNumByID(circleID: CircleID): number {
    return this.littleCircleNewObj[circleID] ?? 0
  }

  /** Marks the circle's lines as read. */
  littleCircleRedCountByID(circleID: CircleID): void {
    this.littleCircleNewObj[circleID] = 0
  }

  /** Without an id, the lines of all circles are deleted. */
  deleteCircleChatMsg(circleID?: CircleID | null): void {
    this.circles.deleteLines(circleID)
    this.sendNotification(MainNotes.SMALL_CIRCLE_CHAT)
  }

  // --- invitations to circles

  get myReciveInviteList(): SmallCircleMemberInfo[] {
    return this.circles.invitations
  }

  /** By circle id, then by inviter. Earlier ones stay. */
  setReciveList(invitations: Record<string, Record<string, CircleMemberRecord>> | null | undefined): void {
    for (const [circleID, byInviter] of Object.entries(invitations ?? {})) {
      for (const [inviter, record] of Object.entries(byInviter)) this.circles.addInvitation(circleID, inviter, record)
    }
    this.sendNotification(MainNotes.RECIVE_CIRCLE_INVITE_LIST)
  }

  setReciveInvite(record: CircleMemberRecord): void {
    this.circles.addInvitation(record.circleID, record.userID, record)
    this.sendNotification(MainNotes.RECIVE_CIRCLE_INVITE_LIST)
  }

  deleteInviteSmallCircle(circleID: CircleID, inviter: string): void {
    this.circles.deleteInvitation(circleID, inviter)
    this.sendNotification(MainNotes.RECIVE_CIRCLE_INVITE_LIST)
  }

  deleteAllInviteSmallCircle(): void {
    this.circles.deleteInvitations()
    this.sendNotification(MainNotes.RECIVE_CIRCLE_INVITE_LIST)
  }
}

function spamRule(): SpamRule {
  return CommConfig.inst.getTypeData('chatCheck')?.list
}

MVCMgr.enter('chatingProxy', ChatingProxy)
