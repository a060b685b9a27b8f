import { ByteTool } from '#common/ByteTool'
import type { FRIENDINDEX } from '#common/define/Enums'
import { AlertBtnType, BYTE_DEFINE, GameModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { ObjUtil } from '#common/ObjUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { PrivateMessage, UnreadCount, UnreadMessages } from '#models/vo/chat'
import type { FriendRecord, InviteRecord, RecommendRecord } from '#models/vo/friends'
import { BaseHandler } from '#net/BaseHandler'
import { CMD } from '#net/CMD'
import type { Reply } from '#net/reply'
import { isAccepted, showServerRefusal } from '#net/reply'
import { wallNow } from '#platform/engine/time'
import { PlayerHandler } from '#session/handlers/PlayerHandler'

export interface UserReply extends Reply {
  user: FriendRecord
}

export interface ListReply<Entry = FriendRecord> extends Reply {
  list?: Entry[]
}

/** Replies as the server's documents show them. */
const FRIEND = {
  uid: '',
  sex: 0,
  userName: '',
  avatar: '',
  headFrameID: 0,
  chatFrameID: 0,
  chatContentFrameID: 0,
  humanStar: 0,
  ghostStar: 0,
  lastLogoutTime: 0,
  status: 0,
  humanGameCnt: 0,
  ghostGameCnt: 0,
  humanWinCnt: 0,
  ghostWinCnt: 0,
  friendIndex: 0,
  isFriend: false,
  roomID: 0,
  createTime: 0,
  combatID: 0,
  creditScore: 0,
}
const PLAIN = { code: 0, errMsg: '' }
const ONE = { code: 0, user: FRIEND }
const MANY = { code: 0, list: [FRIEND] }
const RECOMMENDED = { code: 0, list: [{ ...FRIEND, count: 0, time: 0 }] }

/** The flag of `delNewSign` for the recommendations. */
const SIGN_OF_RECOMMENDATIONS = 2

/** Follows, fans, the black list, private lines and invitations. */
export class FriendHandler extends BaseHandler {
  static readonly instance = new FriendHandler()
  protected override prefix = 'friend.friendHandler.'

  // --- follows and the black list

  async getFollow(): Promise<number> {
    const reply = await this.checked<ListReply>('getFollow', {}, MANY)
    if (!reply.code) MVCMgr.friendProxy.initFollowList(reply)
    return reply.code ?? 0
  }

  async addFollow(fuserID: string): Promise<UserReply> {
    const reply = await this.checked<UserReply>('addFollow', { fuserID }, ONE)
    if (isAccepted(reply)) MVCMgr.friendProxy.addFollow(reply)
    return reply
  }

  async delFollow(fuserID: string): Promise<number> {
    const { code = 0 } = await this.checked('delFollow', { fuserID }, PLAIN)
    if (!code) MVCMgr.friendProxy.delFollow(fuserID)
    return code
  }

  async getBlack(): Promise<number> {
    const reply = await this.checked<ListReply>('getBlack', {}, MANY)
    if (!reply.code) MVCMgr.friendProxy.initBlackList(reply)
    return reply.code ?? 0
  }

  async addBlack(fuserID: string): Promise<UserReply> {
    const reply = await this.checked<UserReply>('addBlack', { fuserID }, ONE)
    if (isAccepted(reply)) MVCMgr.friendProxy.addBlack(reply)
    return reply
  }

  async delBlack(fuserID: string): Promise<number> {
    const code = await this.codeOf('delBlack', { fuserID })
    if (!code) MVCMgr.friendProxy.delBlack(fuserID)
    return code
  }

  $msgInitFollows(body: ListReply): void {
    MVCMgr.friendProxy.initFollowList(body)
  }

  // --- fans and recommendations; only their screen keeps them

  /** The newest first. */
  async getFansByPage(page: number): Promise<ListReply> {
    const reply = await this.strangers('getFansByPage', { page }, MANY)
    reply.list?.sort((a, b) => (b.createTime ?? 0) - (a.createTime ?? 0))
    return reply
  }

  delFans(fuserID: string): Promise<number> {
    return this.codeOf('delFans', { fuserID })
  }

  getRecommendList(): Promise<ListReply<RecommendRecord>> {
    return this.strangers<RecommendRecord>('getRecommendList', {}, RECOMMENDED)
  }

  addRecommend(targetId: string, count: number): Promise<number> {
    return this.codeOf('addRecommend', { targetId, time: Math.trunc(wallNow() / 1000), count })
  }

  delRecommend(targetId: string): Promise<number> {
    return this.codeOf('delRecommend', { targetId })
  }

  clearRecommendList(): Promise<number> {
    return this.codeOf('clearRecommendList', {})
  }

  /** Something has been looked at. The mark of the recommendations goes whatever the server says. */
  delNewSign(flag: number): Promise<number> {
    const code = this.codeOf('delNewSign', { flag })
    const player = PlayerHandler.instance
    if (flag === SIGN_OF_RECOMMENDATIONS) player.userAstring = ByteTool.setBytesBit(player.userAstring, BYTE_DEFINE.FRIEND_NEW_RECOMMEND, 0)
    return code
  }

  // --- private lines

  async chat(recvId: string, content: string): Promise<Reply> {
    const { chatFrameID, chatContentFrameID } = GlobalValue.userInfo
    const reply = await this.sendClientRequest('chat', { ...sender(GameModeID.free), chatFrameID, chatContentFrameID, recvId, content, logChat: content })
    showServerRefusal(reply)
    return reply
  }

  /** The senders of lines that have come while the player was away, with the number of lines. */
  async getUnreadMsgNum(): Promise<ListReply<UnreadCount>> {
    const reply = await this.sendClientRequest<ListReply<UnreadCount>>('getUnreadMsgNum')
    if (!reply.code) void MVCMgr.chatingProxy.updateUnreadMsg(reply.list ?? [])
    return reply
  }

  getUnreadMsgList(sendId: string): Promise<Reply & UnreadMessages> {
    return this.sendClientRequest('getUnreadMsgList', { sendId })
  }

  $FRIEND_NEW_CHAT(line: PrivateMessage): void {
    void MVCMgr.chatingProxy.updateFriendChat(line)
  }

  // --- invitations and privacy

  invite(recvId: string, camp: number, roomID: number, activityID: number | null | undefined, mode: number): Promise<Reply> {
    // A ladder has the number of the mode that it is climbed in.
    const { displayType } = GlobalValue.userInfo
    const invitation: InviteRecord = { ...sender(Number(displayType)), displayType, activityID, recvId, camp, roomID, mode }
    return this.checked('invite', invitation, PLAIN)
  }

  /** This request belongs to the area server. */
  setFriendIndex(index: FRIENDINDEX, value: boolean): Promise<number> {
    return new Promise((resolve) => {
      CMD.instance.sendClientRequest('WispwoldArea.playerHandler.setFriendIndex', { index, value }, ({ code = 0, errMsg, error }) => {
        if (code) GameTextTipsMgr.getInstance().createAlert(errMsg ?? error?.desc, AlertBtnType.SURE)
        resolve(code)
      })
    })
  }

  // --- ways to ask

  private async codeOf(operation: string, body: object): Promise<number> {
    return (await this.sendClientRequest(operation, body)).code ?? 0
  }

  private async checked<R extends Reply = Reply>(operation: string, body: object, sample: object): Promise<R> {
    const reply = await this.sendClientRequest<R>(operation, body)
    if (!reply.code) ObjUtil.checkServerDataValid(operation, reply, sample)
    return reply
  }

  /** The server leaves out the status of those who are offline. */
  private async strangers<Entry extends FriendRecord>(operation: string, body: object, sample: object): Promise<ListReply<Entry>> {
    const reply = await this.sendClientRequest<ListReply<Entry>>(operation, body)
    ObjUtil.checkServerDataValid(operation, reply, sample)
    for (const entry of reply.list ?? []) entry.status ??= 0
    return reply
  }
}

/** The friend server knows nothing of the player: what the other one shall see is sent along, with the stars of that mode. */
function sender(mode: GameModeID) {
  const { userInfo } = GlobalValue
  const { userID: sendId, userName, sex, avatar, headFrameID, noble } = userInfo
  const { humanStar, ghostStar } = userInfo.getModeData(mode)
  return { sendId, userName, sex, avatar, headFrameID, noble, humanStar, ghostStar }
}
