/*
 * Exchanges data about relations between players with the friend server and passes results on to
 * the models. A reply changes the follow and black lists in `friendProxy` only after a success,
 * while fans and recommendations are just returned to the caller. Three private helpers send many
 * of the requests; they differ in whether they reduce the reply to its code, compare it with a
 * sample or fill in missing statuses. Methods that begin with `$` take data from the server and
 * hand it to the same models.
 */
import { ByteTool } from '#common/ByteTool'
import type { FRIENDINDEX } from '#common/define/Enums'
import { BYTE_DEFINE, GameModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { ObjUtil } from '#common/ObjUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { showAlert } from '#framework/ui/alerts'
import type { PrivateMessage, UnreadCount, UnreadMessages } from '#models/vo/chat'
import type { FriendRecord, InviteRecord, RecommendRecord } from '#models/vo/friends'
import { BaseHandler } from '#net/BaseHandler'
import { CMD } from '#net/CMD'
import type { Reply } from '#net/reply'
import { isAccepted, showServerRefusal } from '#net/reply'
import { wallNow } from '#platform/engine/time'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { withoutFalseNotice } from '#session/rules/notices'

/**
 * A refusal comes back with this type too, so test the code before reading `user`.
 */
export interface UserReply extends Reply {
  user: FriendRecord
}

export interface ListReply<Entry = FriendRecord> extends Reply {
  list?: Entry[]
}

/** Samples of replies, as the server's documentation shows them. */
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
const PLAIN_SAMPLE = { code: 0, errMsg: '' }
const USER_SAMPLE = { code: 0, user: FRIEND }
const LIST_SAMPLE = { code: 0, list: [FRIEND] }
/**
 * Adds the two fields that `addRecommend` sends along with the player's id.
 */
const RECOMMENDATIONS_SAMPLE = { code: 0, list: [{ ...FRIEND, count: 0, time: 0 }] }

/** The flag of `delNewSign` for the recommendations. */
const SIGN_OF_RECOMMENDATIONS = 2

/** Follows, fans, the black list, private lines and invitations. */
export class FriendHandler extends BaseHandler {
  static readonly instance = new FriendHandler()
  protected override prefix = 'friend.friendHandler.'

  // --- follows and the black list

  async getFollow(): Promise<number> {
    const reply = await this.sendAndCheck<ListReply>('getFollow', {}, LIST_SAMPLE)
    // Hands over the whole reply, as `$msgInitFollows` does with its body, so both must keep the
    // shape of `ListReply`.
    if (!reply.code) MVCMgr.friendProxy.initFollowList(reply)
    return reply.code ?? 0
  }

  async addFollow(fuserID: string): Promise<UserReply> {
    const reply = await this.sendAndCheck<UserReply>('addFollow', { fuserID }, USER_SAMPLE)
    if (isAccepted(reply)) MVCMgr.friendProxy.addFollow(reply)
    return reply
  }

  async delFollow(fuserID: string): Promise<number> {
    const { code = 0 } = await this.sendAndCheck('delFollow', { fuserID }, PLAIN_SAMPLE)
    // The model gets the id that was asked for, because the expected answer carries no player
    // record.
    if (!code) MVCMgr.friendProxy.delFollow(fuserID)
    return code
  }

  async getBlack(): Promise<number> {
    const reply = await this.sendAndCheck<ListReply>('getBlack', {}, LIST_SAMPLE)
    if (!reply.code) MVCMgr.friendProxy.initBlackList(reply)
    return reply.code ?? 0
  }

  async addBlack(fuserID: string): Promise<UserReply> {
    const reply = await this.sendAndCheck<UserReply>('addBlack', { fuserID }, USER_SAMPLE)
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

  // --- fans and recommendations, which no model stores

  /** The newest first. */
  async getFansByPage(page: number): Promise<ListReply> {
    const reply = await this.sendForStrangers('getFansByPage', { page }, LIST_SAMPLE)
    // Sorts in place and only within this page. A fan without `createTime` counts as 0 and goes
    // last: 10, none, 30 becomes 30, 10, none.
    reply.list?.sort((a, b) => (b.createTime ?? 0) - (a.createTime ?? 0))
    return reply
  }

  delFans(fuserID: string): Promise<number> {
    return this.codeOf('delFans', { fuserID })
  }

  getRecommendList(): Promise<ListReply<RecommendRecord>> {
    return this.sendForStrangers<RecommendRecord>('getRecommendList', {}, RECOMMENDATIONS_SAMPLE)
  }

  addRecommend(targetId: string, count: number): Promise<number> {
    // The clock's milliseconds become whole seconds, so 5999 gives 5.
    return this.codeOf('addRecommend', { targetId, time: Math.trunc(wallNow() / 1000), count })
  }

  delRecommend(targetId: string): Promise<number> {
    return this.codeOf('delRecommend', { targetId })
  }

  clearRecommendList(): Promise<number> {
    return this.codeOf('clearRecommendList', {})
  }

  /** Marks something as seen. The mark of the recommendations is also cleared if the server refuses. */
  delNewSign(flag: number): Promise<number> {
    // Not awaited, so `code` is still a promise and the bit below is cleared before the answer
    // comes.
    const code = this.codeOf('delNewSign', { flag })
    const player = PlayerHandler.instance
    if (flag === SIGN_OF_RECOMMENDATIONS) player.userAstring = ByteTool.setBytesBit(player.userAstring, BYTE_DEFINE.FRIEND_NEW_RECOMMEND, 0)
    return code
  }

  // --- private lines

  async chat(recvId: string, content: string): Promise<Reply> {
    const { chatFrameID, chatContentFrameID } = GlobalValue.userInfo
    const reply = await this.sendClientRequest('chat', {
      ...describeSender(GameModeID.free),
      chatFrameID,
      chatContentFrameID,
      recvId,
      content,
      logChat: content,
    })
    showServerRefusal(reply)
    return reply
  }

  /** For lines that have come while the player was away: their senders, and the number of lines of each. */
  async getUnreadMsgNum(): Promise<ListReply<UnreadCount>> {
    const reply = await this.sendClientRequest<ListReply<UnreadCount>>('getUnreadMsgNum')
    // The update isn't awaited, so the caller may get the reply before the model is done. A
    // missing list becomes an empty one.
    if (!reply.code) void MVCMgr.chatingProxy.updateUnreadMsg(reply.list ?? [])
    return reply
  }

  getUnreadMsgList(sendId: string): Promise<Reply & UnreadMessages> {
    return this.sendClientRequest('getUnreadMsgList', { sendId })
  }

  $FRIEND_NEW_CHAT(line: PrivateMessage): void {
    void MVCMgr.chatingProxy.updateFriendChat(withoutFalseNotice(line))
  }

  // --- invitations and privacy

  invite(recvId: string, camp: number, roomID: number, activityID: number | null | undefined, mode: number): Promise<Reply> {
    // Display types have the numbers of the modes whose grade they show.
    const { displayType } = GlobalValue.userInfo
    // `displayType` is used twice: as a number it picks the mode whose stars are sent, and
    // unchanged it travels along. The stars can therefore belong to another mode than `mode`.
    const invitation: InviteRecord = { ...describeSender(Number(displayType)), displayType, activityID, recvId, camp, roomID, mode }
    return this.sendAndCheck('invite', invitation, PLAIN_SAMPLE)
  }

  /** A request to the area server. */
  setFriendIndex(index: FRIENDINDEX, value: boolean): Promise<number> {
    // `CMD` is called directly, since this class's prefix leads to the friend server. The promise
    // resolves with the code after a refusal too, so callers must test the number and not wait for
    // a rejection.
    return new Promise((resolve) => {
      CMD.instance.sendClientRequest('WispwoldArea.playerHandler.setFriendIndex', { index, value }, ({ code = 0, errMsg, error }) => {
        if (code) showAlert(errMsg ?? error?.desc)
        resolve(code)
      })
    })
  }

  // --- sending

  private async codeOf(operation: string, body: object): Promise<number> {
    // A missing code means success and becomes 0. No model is touched here, so a caller that keeps
    // a list, such as `delBlack`, updates it itself.
    return (await this.sendClientRequest(operation, body)).code ?? 0
  }

  private async sendAndCheck<R extends Reply = Reply>(operation: string, body: object, sample: object): Promise<R> {
    const reply = await this.sendClientRequest<R>(operation, body)
    // A refusal skips the check, because it need not bring the user or list that the sample has.
    if (!reply.code) ObjUtil.checkServerDataValid(operation, reply, sample)
    return reply
  }

  /** Adds the status of players who are offline, which the server leaves out. */
  private async sendForStrangers<Entry extends FriendRecord>(operation: string, body: object, sample: object): Promise<ListReply<Entry>> {
    const reply = await this.sendClientRequest<ListReply<Entry>>(operation, body)
    ObjUtil.checkServerDataValid(operation, reply, sample)
    // Fills in only null or undefined, so a status that the server did send stays. The entries of
    // the reply itself are changed.
    for (const entry of reply.list ?? []) entry.status ??= 0
    return reply
  }
}

/** What the other player sees of the sender, with the stars of that mode. The friend server doesn't know the player's data. */
function describeSender(mode: GameModeID) {
  const { userInfo } = GlobalValue
  // `userID` goes out as `sendId`, the field by which `InviteHandler` looks up the sender of an
  // invitation.
  const { userID: sendId, userName, sex, avatar, headFrameID, noble } = userInfo
  // The mode decides only the stars: `chat` asks for those of the free mode, `invite` for those of
  // the display type.
  const { humanStar, ghostStar } = userInfo.getModeData(mode)
  return { sendId, userName, sex, avatar, headFrameID, noble, humanStar, ghostStar }
}
