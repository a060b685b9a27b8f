/*
 * Carries chat between the screens, the server and the chat proxy, for the public channels as well
 * as the small circles. What the server pushes goes through the table `pushes` into the proxy.
 * Requests go out with routes built in full from `CHAT` or `CIRCLE`, as the class sets no
 * `prefix`. Those for circles pass through `sendToCircle` or, if an accepted reply must change the
 * proxy at once, through `sendAndUpdateModel`; the rest of the circles' changes arrive as pushes.
 */
import type { CircleTipType } from '#common/define/Enums'
import { WORLD_CHAT_TYPE } from '#common/define/Enums'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import type { ConveneCall, ShareCard, WorldLine } from '#models/vo/chat'
import type { CircleID } from '#models/vo/friends'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { SocketListener } from '#net/PomeloBase'
import type { Reply, ReplyFn } from '#net/reply'
import { isAccepted, showRefusal } from '#net/reply'
import { codeShowingRefusal } from '#session/handlers/replies'
import { withoutFalseNotice } from '#session/rules/notices'

/** Gets the result of sending a line, and shows a refusal. `result`: the words that were refused. */
export type LineCallback = ((code: number, errMsg?: string, result?: Reply['result']) => void) | null

type Callback = ReplyFn | null

const CHAT = 'WispwoldArea.chatHandler.'
const CIRCLE = 'WispwoldArea.areaSmallCircleHandler.'

/**
 * Looks the proxy up at each call. The table below can therefore be built while the module loads,
 * without needing the proxy yet.
 */
const chat = () => MVCMgr.chatingProxy

/**
 * Listeners by the name of their push; a new push only needs an entry here. The three kinds of
 * chat lines pass `withoutFalseNotice` before they reach the proxy, and a further kind should do
 * the same.
 */
const pushes: Record<string, SocketListener> = {
  msgWorldChat: (line) => chat().updateWorldChat(withoutFalseNotice(line)),
  msgRoomChat: (line) => chat().updateRoomChat(withoutFalseNotice(line)),
  // `joinSmallCircle` takes a list, as in the reply of `getSmallCircleDetail`, so the single
  // circle is wrapped.
  msgSmallCircleEnter: (circle) => chat().joinSmallCircle([circle]),
  msgSmallCircleLeave: (circle) => chat().leaveSmallCircle(circle),
  msgSmallCircleChat: (line) => chat().updateSmallCircleChat(withoutFalseNotice(line)),
  msgSmallCircleInvite: (invitation) => {
    // An invitation that carries a code other than 0 is dropped without a message.
    if (!invitation.code) chat().setReciveInvite(invitation)
  },
  msgSmallCircleInviteList: ({ data }) => chat().setReciveList(data),
  msgSmallCircleUpdate: (circle) => chat().smallCircleUpdate(circle),
}

/** The public channels and the small circles. A line of the player appears in the chat when the server pushes it back. */
export class ChatHandler extends BaseMyHandler {
  static readonly instance = new ChatHandler()

  protected override initBroadcast(): void {
    for (const [name, listener] of Object.entries(pushes)) this.m_pClientPomelo?.Broadcast(name, listener)
  }

  // --- channels

  worldChat(content: string, callback?: LineCallback): void {
    this.sendLine(`${CHAT}worldChat`, { content, type: WORLD_CHAT_TYPE.all, logChat: content }, callback)
  }

  roomChat(content: string, callback?: LineCallback): void {
    this.sendLine(`${CHAT}roomChat`, { content, logChat: content }, callback)
  }

  /**
   * After a success the callback gets 0 and nothing else, even if the reply had no code. `errMsg`
   * and `result` are passed only with a refusal.
   */
  private sendLine(route: string, line: object, callback?: LineCallback): void {
    this.sendClientRequest(route, line, ({ code, errMsg, result }) => (code ? callback?.(code, errMsg, result) : callback?.(0)))
  }

  /** Kind 1, the world channel, is the only one. */
  async convene(call: WorldLine & ConveneCall, kind = 1): Promise<number> {
    // Any other kind ends here with 1, which reads as a refusal although nothing was sent or
    // shown.
    if (kind !== 1) return 1
    return codeShowingRefusal(this.request(`${CHAT}worldChat`, call))
  }

  shareWorldChat(card: WorldLine & ShareCard): void {
    this.sendClientRequest(`${CHAT}worldChat`, card, showRefusal)
  }

  /** Returns the number of streaks that are new to the player. */
  async friendWinningStreak(postToWorld: boolean): Promise<number> {
    const reply = await this.request(`${CHAT}friendWinningStreak`)
    showRefusal(reply)
    return chat().addFriendWinningStreak(reply.list, postToWorld)
  }

  /** Gags the player himself, for `min` minutes. */
  gagUser(min: number, gagReason: string, callback?: Callback): void {
    this.sendClientRequest(`${CHAT}gagUser`, { min, gagReason }, callback ?? undefined)
  }

  giftChat(): void {
    this.sendClientRequest(`${CHAT}giftChat`, null, (reply) => {
      // A refusal is only logged; the player sees nothing and the proxy keeps what it had.
      if (reply.code) Log.e('ChatHandler/giftChat', reply.errMsg)
      else chat().updateGiftChat(reply.data.data)
    })
  }

  // --- small circles

  sendSmallCircleClientRequest(operation: string, body?: object | null): Promise<Reply> {
    return this.request(CIRCLE + operation, body)
  }

  async getSmallCircleList(): Promise<number> {
    const { code = 0, list } = await this.sendSmallCircleClientRequest('getSmallCircleList')
    // An accepted reply without a list empties the circles, while a refusal leaves them as they
    // were. The refusal isn't shown here: the caller gets its code.
    if (!code) chat().setSmallCircles(list ?? [])
    return code
  }

  /** The circle's data with its members. */
  getSmallCircleDetail(circleID: CircleID, callback?: Callback): void {
    this.sendAndUpdateModel('getSmallCircleDetail', { circleID }, callback, ({ list }) => chat().joinSmallCircle(list))
  }

  getSmallCircleChangeList(circleID: CircleID, callback?: Callback): void {
    this.sendAndUpdateModel('getSmallCircleChangeList', { circleID }, callback, ({ data }) => chat().setSmallCircleChange(data ?? []))
  }

  createSmallCircle(callback?: Callback): void {
    this.sendAndUpdateModel('createSmallCircle', null, callback, ({ data }) => chat().joinSmallCircle([data]))
  }

  dissolutionSmallCircle(circleID: CircleID, callback?: Callback): void {
    // The circle's messages are deleted only once the server has accepted, so a refused request
    // loses nothing.
    this.sendAndUpdateModel('dissolutionSmallCircle', { circleID }, callback, () => chat().deleteCircleChatMsg(circleID))
  }

  leaveSmallCircle(circleID: CircleID, callback?: Callback): void {
    // The proxy isn't changed by the reply. Its `leaveSmallCircle` runs when `msgSmallCircleLeave`
    // is pushed.
    this.sendToCircle('leaveSmallCircle', { circleID }, callback)
  }

  kickSmallCircle(circleID: CircleID, beKickUserID: string, leaderUserID: string, callback?: Callback): void {
    // `leaderUserID` isn't sent; only the proxy needs it, to record the change.
    this.sendAndUpdateModel('kickSmallCircle', { circleID, beKickUserID }, callback, () => chat().kickSmallCircle(circleID, beKickUserID, leaderUserID))
  }

  circleChat(circleID: CircleID, content: string, callback?: LineCallback): void {
    // Unlike `sendLine`, this passes `errMsg` and `result` on after a success as well. A missing
    // code becomes 0, so that the callback gets a number.
    this.sendToCircle('chat', { circleID, content }, ({ code = 0, errMsg, result }) => callback?.(code, errMsg, result))
  }

  /** Sets whether new lines of the circle are announced. */
  tipFlag(circleID: CircleID, tipType: CircleTipType, callback?: Callback): void {
    this.sendToCircle('tipFlag', { circleID, tipType }, (reply) => {
      // The callback runs before the new state is stored: if it reads the circle's state from the
      // proxy, it still finds the old one.
      callback?.(reply)
      if (!reply.code) chat().setCircleState(circleID, tipType)
    })
  }

  // --- invitations to circles

  inviteSmallCircle(circleID: CircleID, beInviteUserID: string, callback?: Callback): void {
    this.sendToCircle('invite', { circleID, beInviteUserID }, callback)
  }

  /** The list comes as a push. */
  getSmallCircleInviteList(callback?: Callback): void {
    this.sendToCircle('getSmallCircleInviteList', null, callback)
  }

  enterSmallCircle(circleID: CircleID, inviteUserID: string, callback?: Callback): void {
    // `inviteUserID` stays in the client here, where it only picks the invitation to delete.
    // `agreeInvite` below sends it to the server too.
    this.sendAndUpdateModel('enterSmallCircle', { circleID }, callback, () => chat().deleteInviteSmallCircle(circleID, inviteUserID))
  }

  agreeInviteSmallCircle(circleID: CircleID, inviteUserID: string, callback?: Callback): void {
    this.sendAndUpdateModel('agreeInvite', { circleID, inviteUserID }, callback, () => chat().deleteInviteSmallCircle(circleID, inviteUserID))
  }

  ignoreInviteSmallCircle(circleID: CircleID, inviteUserID: string, callback?: Callback): void {
    this.sendAndUpdateModel('ignoreInvite', { circleID, inviteUserID }, callback, () => chat().deleteInviteSmallCircle(circleID, inviteUserID))
  }

  ignoreAllInviteSmallCircle(callback?: Callback): void {
    this.sendAndUpdateModel('ignoreAllInvite', null, callback, () => chat().deleteAllInviteSmallCircle())
  }

  private sendToCircle(operation: string, body: object | null, callback?: Callback): void {
    // Callers may pass null for "no callback"; it is turned into undefined for the optional
    // parameter.
    this.sendClientRequest(CIRCLE + operation, body, callback ?? undefined)
  }

  /** Calls back first. Then `apply` changes the model, or the reason of a refusal is shown. */
  private sendAndUpdateModel(operation: string, body: object | null, callback: Callback | undefined, apply: ReplyFn): void {
    this.sendToCircle(operation, body, (reply) => {
      // At this point the proxy still holds the old data, so a callback can't count on the change.
      // If it throws, `apply` is never reached.
      callback?.(reply)
      if (isAccepted(reply)) apply(reply)
    })
  }
}
