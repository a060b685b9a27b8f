import { above } from '#common/above'
import type { CircleTipType } from '#common/define/Enums'
import { ChatContentType, ChatingType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Toasts } from '#framework/ui/Toasts'
import { Conversations } from '#models/chat/Conversations'
import { conveneObstacle } from '#models/chat/conveneRule'
import { appendBounded, countRecent } from '#models/chat/history'
import { isCircle, SmallCircles } from '#models/chat/SmallCircles'
import { isSameStreak, longestStreak, streakLine, tellsOf } from '#models/chat/winStreaks'
import { filled } from '#models/filled'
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
import { BaseProxy } from '#platform/notify/BaseProxy'
import type { LineCallback } from '#session/handlers/ChatHandler'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { CommConfig } from '#tables/readers/CommConfig'

/** Times in seconds. */
interface SpamRule {
  /** The same text can't be sent again within this time. */
  A: number
  /** Within this time, */
  B: number
  /** so many equal lines */
  C: number
  /** bring a gag of this length, */
  D: number
  /** for this reason. */
  msg: string
}

/** Value of `tabType` while the chat window is closed. */
const CLOSED = -1
const MAX_LINES = 50
const MAX_STREAKS = 100
const MAX_PRIVATE_LINES = 200

/** What has been said in this run, in all channels. Lists hold the oldest line first. */
export class ChatingProxy extends BaseProxy {
  static override readonly NAME = 'ChatingProxy'

  // --- what came while its tab wasn't shown; the chat window sets it back
  worldNewCount = 0
  roomNewCount = 0
  giftNewCount = 0
  winNewCount = 0
  littleCircleBtnRedCount = 0
  /** By circle id. */
  littleCircleNewObj: Record<CircleID, number> = {}

  // --- how the chat window stands
  /** "": none. */
  selectedChatUserId = ''
  curCircleInfo: SmallCircleInfo | undefined
  /** false: the last private line doesn't belong to the conversation that is shown. */
  isChatingMsg = true
  inputCacheTxt = ''
  /** A card that waits for the text that goes with it. */
  shareContent: ShareCard | null | undefined
  private _tabType: ChatingType | typeof CLOSED = CLOSED

  private _worldDataList: ChatMessage[] = []
  private _roomDataList: ChatMessage[] = []
  private _giftDataList: GiftChatEntry[] = []
  private readonly _friendWinningList: IFriendWinningStreak[] = []
  private readonly _littleCircleList: CircleMessage[] = []
  private changeMsgList: SmallCircleMemberInfo[] = []
  private readonly conversations = new Conversations()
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

  /** The game managers have switched the chat off: removes what players have typed. */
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
    appendBounded(this._roomDataList, [message], MAX_LINES)
    if (this.tabType !== ChatingType.RoomChannel) this.roomNewCount++
    this.sendNotification(MainNotes.CHATING_ROOM_CHAT, message)
  }

  /** The calls that the player may follow. */
  getValidConveneList(): ChatMessage[] {
    return this._worldDataList.filter((line) => line.chatType === ChatContentType.CONVENE && this.checkCanConvene(line).succ)
  }

  checkCanConvene(call: Partial<ConveneCall>): { succ: boolean; errMsg?: string } {
    const errMsg = conveneObstacle(call)
    return errMsg ? { succ: false, errMsg } : { succ: true }
  }

  // --- spam

  /** Asked before a line is sent: whether the player has just said the same. */
  checkRepeat(text: string): boolean {
    return this.timesSaid(text, spamRule().A) > 0
  }

  /** Asked after a line was sent: whether it was said too often, for which the player is gagged. */
  checkGag(text: string): boolean {
    const { B, C, D, msg } = spamRule()
    if (this.timesSaid(text, B) < C) return false
    ChatHandler.instance.gagUser(D / 60, msg)
    return true
  }

  private timesSaid(text: string, seconds: number): number {
    return countRecent([this._worldDataList, this._roomDataList, ...this.chatUserList.map((entry) => entry.record)], text, seconds)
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

  /** Gives the number of new ones. `postToWorld`: the longest is told in the world channel, unless it stands there. */
  addFriendWinningStreak(list: readonly IFriendWinningStreak[] | null | undefined, postToWorld = false): number {
    const known = this._friendWinningList
    const fresh: IFriendWinningStreak[] = []
    for (const streak of known) streak.isNew = false
    for (const streak of list ?? []) {
      const isSame = (other: IFriendWinningStreak) => isSameStreak(other, streak)
      if (!known.some(isSame) && !fresh.some(isSame)) fresh.push(Object.assign(streak, { isNew: true }))
    }
    appendBounded(known, fresh, MAX_STREAKS)
    this.winNewCount += fresh.length
    const best = postToWorld && longestStreak(list ?? [])
    if (best && !this._worldDataList.some((line) => tellsOf(line, best))) this.updateWorldChat(streakLine(best))
    if (fresh.length > 0) this.sendNotification(MainNotes.FRIEND_NEW_WIN, fresh)
    return fresh.length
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
    this.sendNotification(MainNotes.CHATING_UNREADNUM_CHANGE)
  }

  delChatByUserId(userID: string): void {
    this.conversations.remove(userID)
    this.setSelectChatUserId('')
    this.sendNotification(MainNotes.CHATING_DEL_USERCHAT)
  }

  /** The senders of lines that have come while the player was away. */
  async updateUnreadMsg(list: readonly UnreadCount[]): Promise<void> {
    this.conversations._unReadList = list
    await this.getUnreadUserInfo()
    if (this.privateNewCount === 0) return
    // The conversation on the screen fetches its lines now.
    this.sendNotification(MainNotes.CHATING_PRIVATE_CHAT)
    this.sendNotification(MainNotes.CHATING_UNREADNUM_CHANGE)
  }

  /** All conversations, after beginning one for each unread sender and for the selected player. */
  async getUnreadUserInfo(): Promise<PrivateChatEntry[]> {
    await this.conversations.beginUnread()
    const selected = this.selectedChatUserId
    if (selected && !this.conversations.find(selected)) await this.conversations.begin(selected)
    return this.chatUserList
  }

  /** All lines of the selected conversation; without one, the first is selected. */
  async getRecordDataList(): Promise<ChatMessage[]> {
    const entry = this.conversations.find(this.selectedChatUserId) ?? this.chatUserList[0]
    if (!entry) return []
    if (entry.hasOffLineMsg) await this.conversations.fetchOffline(entry)
    this.setSelectChatUserId(entry.userDetails.userID)
    return entry.record
  }

  /** The line shows when the server has pushed it back. */
  async sendPrivateChat(text: string, callback?: LineCallback): Promise<void> {
    if (!this.selectedChatUserId) {
      Toasts.show('请选择一个聊天对象')
      return
    }
    const { code, errMsg, result } = await FriendHandler.instance.chat(this.selectedChatUserId, text)
    callback?.(code ?? 0, errMsg, result)
  }

  /** A line to the player, or one of the player's own. */
  async updateFriendChat(message: PrivateMessage): Promise<void> {
    const isOwn = isMe(message.sendId)
    const other = String(isOwn ? message.recvId : message.sendId)
    const onPrivateTab = this.tabType === ChatingType.PrivateChannel
    const isAside = !isOwn && other !== String(this.selectedChatUserId)
    this.isChatingMsg = !(onPrivateTab && isAside)

    const known = this.conversations.find(other)
    const entry = known ?? (await this.conversations.begin(other))
    if (entry) {
      if (known && !isOwn) this.conversations.takeLook(entry, message)
      if (!isOwn && (!known || !onPrivateTab || isAside)) entry.unreadNum++
      appendBounded(entry.record, [message], MAX_PRIVATE_LINES)
    }
    this.selectedChatUserId ||= this.chatUserList[0]?.userDetails.userID ?? ''
    this.sendNotification(MainNotes.CHATING_PRIVATE_CHAT)
    this.sendNotification(MainNotes.CHATING_UNREADNUM_CHANGE)
    const isIdle = this.tabType === CLOSED && !GlobalValue.isInBattle && !MVCMgr.roomProxy.isMatching
    if (entry && !isOwn && isIdle) above.HintMgr?.instance.showChatHint(entry)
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

  /** All circles of the player. One that has sent him away during a cut could not tell him. */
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

  /** A circle's log: who came and who went. */
  setSmallCircleChange(list: readonly CircleMemberRecord[]): void {
    this.changeMsgList = list.map((record) => filled(new SmallCircleMemberInfo(), record))
    this.sendNotification(MainNotes.SMALL_CIRCLE_CHANGE, { list: this.changeMsgList })
  }

  getChangeMsgList(): SmallCircleMemberInfo[] {
    return this.changeMsgList
  }

  // --- lines of the circles

  /** What the circles' tab lists while no circle is chosen. */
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

  /** By circle id, then by inviter. */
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
