import { above } from '#common/above'
import { RoomSubId } from '#common/define/ClientLogEnum'
import type { enterTeamRoomType, RoleType } from '#common/define/Enums'
import { CreateRoomSourceType, EXIT_TEAM_ROOM_ERROR_TYPE, GameModeID, MicroStatus, VoiceType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { showAlert } from '#framework/ui/alerts'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { MemberRecord, RoomClientData, RoomInfo } from '#models/vo/rooms'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { PingResult } from '#net/PingMgr'
import { PingMgr, updatePingList } from '#net/PingMgr'
import type { Reply, ReplyFn } from '#net/reply'
import { isAccepted, LOST, REFUSED, SERVER_FAILURE, showMessage, showRefusal, showServerRefusal } from '#net/reply'
import { timers } from '#platform/engine/time'
import { abandonLoading, hasSingleBar, isLoadingScreenOpenOrOpening, removeSingleBar, removeWaitingBar, singleBar } from '#session/battle/loadingScreens'
import { closeIfOpen } from '#session/closeIfOpen'
import { takeAutoMatch } from '#session/handlers/match/autoMatch'
import { warnOfBadNetwork } from '#session/handlers/match/networkWarning'
import { roomPushes } from '#session/handlers/match/roomPushes'
import { reportRoom, showRoom } from '#session/handlers/match/roomScreens'

/** Options of a new room. All of them are sent to the server. */
export interface RoomOptions {
  battleType?: number
  clientData?: RoomClientData
  createRoomSourceID?: CreateRoomSourceType
  [field: string]: unknown
}

/** How the player enters the room of somebody else. */
export interface RoomEntry {
  mode?: number
  camp?: number
  /** User id of the player who has sent the invitation or the team call. */
  inviter?: string
  type?: enterTeamRoomType
}

export interface RoomInfoReply extends Reply {
  roomInfo: RoomInfo
}

type CreatedFn = ((reply: Reply, operation: string) => void) | null
type CodeFn = ((code: number) => void) | null

const AREA = 'WispwoldArea.matchHandler.'
const MATCHING = 'WispwoldMatching.matchHandler.'

/** Code of `TeamRoomMatch`: the reason is shown as an alert, not as a toast. */
const REFUSED_WITH_ALERT = 2
/** Codes of `TeamRoomCancelMatch`: the player is in no room, or the room isn't matching. */
const NO_ROOM = 2
const NO_MATCH = 3

/** Computer players invite a new player after this number of normal games, */
const GAMES_BEFORE_INVITATION = 2
/** at most this often, */
const MAX_INVITATIONS = 2
/** after these delays. */
const FIRST_INVITATION_DELAY_MS = 1000
const SECOND_INVITATION_DELAY_MS = 60_000

/** Team rooms and matches, which are on two servers. Replies don't change the model of the room, only pushes do. */
export class MatchHandler extends BaseMyHandler {
  static readonly instance = new MatchHandler()

  protected override initBroadcast(): void {
    for (const [name, listener] of Object.entries(roomPushes(this))) this.m_pClientPomelo?.Broadcast(name, listener)
  }

  isConnected(): boolean {
    return !!this.m_pClientPomelo?.isConnected()
  }

  // --- entering a room; its screen opens with the push "enterRoom"

  /** Adds fields to `extra`. */
  createTeamRoom(
    camp: RoleType,
    mode: GameModeID,
    role = -1,
    skin = -1,
    extra?: RoomOptions | null,
    flag = true,
    callback?: CreatedFn,
    checkNetwork = true,
  ): void {
    const create = () => this._createTeamRoom(camp, mode, role, skin, extra, flag, callback)
    if (checkNetwork && PingMgr.instance.allHostIsBad()) warnOfBadNetwork(create)
    else create()
  }

  _createTeamRoom(camp: RoleType, mode: GameModeID, role = -1, skin = -1, options?: RoomOptions | null, _flag = true, callback?: CreatedFn): void {
    const room = MVCMgr.roomProxy
    // A second room would make invitations to the first one void.
    if (room.isAwaited) {
      callback?.({ code: LOST }, 'createTeamRoom')
      return
    }
    const answered = room.awaitRoom()
    LocalStorageMgr.instance.setLastRoleType(camp)
    const extra: RoomOptions = Object.assign(options ?? {}, { camp, mode }, ownVoice(), role > 0 ? { role, skin } : {})
    extra.createRoomSourceID ??= CreateRoomSourceType.ZiYouSai
    if (extra.clientData && 'matchUserId' in extra.clientData) MVCMgr.roomProxy.isAutoMatch = true
    this.sendClientRequest(`${AREA}createTeamRoom`, { extra }, (reply) => {
      answered(reply)
      if (reply.code === REFUSED) Log.e('MatchHandler/createTeamRoom', reply.errMsg)
      if (callback) callback(reply, 'createTeamRoom')
      else showRefusal(reply)
    })
  }

  /** Returns 0 or the reason of a refusal. A `JOIN_ROOM_ERROR` makes an invitation into the room useless. */
  async enterTeamRoom(roomID: number, extra: RoomEntry = {}): Promise<number> {
    const answered = MVCMgr.roomProxy.awaitRoom()
    const reply = await this.request(`${AREA}enterTeamRoom`, { roomID, extra: Object.assign(extra, ownVoice()) })
    answered(reply)
    // Also if the player owns it at once, because his friend's line is lost.
    if (!reply.code) MVCMgr.roomProxy.friendsRoomId = roomID
    else showMessage(reply)
    return reply.code === REFUSED ? reply.errorType || REFUSED : (reply.code ?? 0)
  }

  /** 0: the player can join it. */
  async canJoinRoom(roomID: number): Promise<number> {
    return (await this.request(`${AREA}canJoinRoom`, { roomID })).code ?? 0
  }

  /** Fetches the player's room and shows it. A refusal means that the player is in no room. */
  getTeamRoomInfo(callback?: ReplyFn<RoomInfoReply> | null): void {
    this.sendClientRequest<RoomInfoReply>(`${MATCHING}getTeamRoomInfo`, null, (reply) => {
      const room = MVCMgr.roomProxy
      room.clearRoomData()
      if (reply.code) room.endWaiting()
      callback?.(reply)
      if (reply.code) return
      room.matchExitBtnFlag = false
      void room.initData(reply.roomInfo)
      if (this.checkTeamRoomMatch(reply.roomInfo)) this.immediatelyMatchLoadBar(reply.roomInfo)
      else showRoom(reply.roomInfo)
    })
  }

  // --- leaving the room, for good or for a while

  /** `isRepeated`: the caller asks again if the request is lost, so the player doesn't have to, and knows what a refusal then means. */
  exitTeamRoom(callback?: ReplyFn | null, isRepeated = false): void {
    this.sendClientRequest(`${AREA}exitTeamRoom`, null, (reply) => {
      callback?.(reply)
      if (reply.code === LOST || reply.error === SERVER_FAILURE) reportRoom(RoomSubId.ROOM_SUB_7, reply)
      if (!reply.code) closeIfOpen(UIDefine.BattleLoadModule)
      else if (isRepeated) return
      else if (reply.code === LOST) showMessage(reply)
      else if (reply.code === REFUSED && hasLeftAlready(reply)) MVCMgr.roomProxy.leaveRoom({ userID: GlobalValue.userInfo.userID })
    })
  }

  /** Goes to the lobby and keeps the seat. `callback` isn't called if the player is in another room by the time of the answer. */
  pauseRoom(callback?: CodeFn): void {
    const room = MVCMgr.roomProxy
    const { roomId } = room
    this.sendThen(`${MATCHING}pauseRoom`, null, (code) => {
      if (room.roomId && room.roomId !== roomId) return
      GameTextTipsMgr.getInstance().clearAllAlert()
      if (!isLoadingScreenOpenOrOpening()) ModuleMgr.openModule(UIDefine.BackRoom)
      callback?.(code)
    })
  }

  backRoom(callback?: CodeFn): void {
    this.sendClientRequest(`${MATCHING}backRoom`, null, (reply) => {
      if (!reply.code) {
        callback?.(0)
        // Queued, because the lobby may still be opening, and the queue then still has to close the room's old screen.
        ModuleMgr.syncOpenModule(UIDefine.RoomModule, true, { backRoom: true })
      }
      if (!reply.code || reply.code === REFUSED) ModuleMgr.closeModule(UIDefine.BackRoom)
      else showMessage(reply)
    })
  }

  // --- matching

  TeamRoomMatch(callback?: ReplyFn | null): void {
    this.sendClientRequest(`${MATCHING}TeamRoomMatch`, null, (reply) => {
      // After a cut the server goes on with the search by itself, and refuses the request for another one.
      if (reply.code === REFUSED && MVCMgr.roomProxy.isMatching) reply.code = 0
      // Matching that the client has begun by itself begins again with the room, which the server sends after a reconnect.
      if (reply.code === REFUSED || (reply.code === LOST && !callback)) showMessage(reply)
      if (reply.code === REFUSED_WITH_ALERT) showAlert(reply.errMsg)
      if (reply.code) this.removeImmediatelyMatchLoadBar()
      if (reply.code && reply.code !== LOST) removeWaitingBar()
      callback?.(reply)
    })
  }

  /** After a success, the push "cancelMatch" leads back to the room. */
  TeamRoomCancelMatch(callback?: CodeFn): void {
    this.sendClientRequest(`${MATCHING}TeamRoomCancelMatch`, null, ({ code = 0, errMsg }) => {
      callback?.(code)
      GlobalValue.isGhostGuideEnter = false
      if (code === NO_ROOM || code === NO_MATCH) abandonLoading()
      else Log.i('MatchHandler/TeamRoomCancelMatch', code, errMsg)
      // This also leads to the lobby.
      if (code === NO_ROOM) MVCMgr.roomProxy.leaveRoom({ userID: GlobalValue.userInfo.userID })
    })
  }

  /** Starts matching if the room is to match at once. Returns whether it did. */
  checkTeamRoomMatch(roomInfo: RoomInfo | undefined): boolean {
    const startsMatching = takeAutoMatch(roomInfo)
    // After a refusal the room is shown, so that the player can start the match.
    if (startsMatching)
      this.TeamRoomMatch(({ code }) => {
        if (code && code !== LOST && roomInfo) showRoom(roomInfo)
      })
    return startsMatching
  }

  /** For battles that load behind the plain bar: shows it already while matching. */
  immediatelyMatchLoadBar(roomInfo: RoomInfo | undefined): void {
    if (roomInfo && this.isConnected() && hasSingleBar(roomInfo)) singleBar().showLoading()
  }

  removeImmediatelyMatchLoadBar(): void {
    if (hasSingleBar(MVCMgr.roomProxy)) removeSingleBar()
  }

  updatePingList(pingList: PingResult[]): void {
    updatePingList(pingList)
  }

  // --- in the room

  TeamRoomPrepare(callback?: CodeFn): void {
    this.sendClientRequest(`${MATCHING}TeamRoomPrepare`, null, ({ code = 0 }) => callback?.(code))
  }

  TeamRoomCancelPrepare(callback?: CodeFn): void {
    this.sendClientRequest(`${MATCHING}TeamRoomCancelPrepare`, null, ({ code = 0 }) => callback?.(code))
  }

  /** `isBlackList` 1: the member can't come back. */
  TeamRoomkick(userID: string, isBlackList = 0, callback?: CodeFn): void {
    this.sendClientRequest(`${MATCHING}TeamRoomKick`, { userID, isBlackList }, (reply) => {
      callback?.(reply.code ?? 0)
      showServerRefusal(reply)
    })
  }

  selectRole(roleID: number, skinID: number): void {
    this.sendClientRequest(`${AREA}selectRole`, { roleID, skinID }, showServerRefusal)
  }

  /** An empty list removes the chosen item. */
  selectItem(itemList: readonly { rid: string; amount: number }[] = []): Promise<Reply> {
    return this.request(`${AREA}selectItem`, { itemList })
  }

  selectMapID(mapID: number, callback?: CodeFn): void {
    this.sendThen(`${MATCHING}selectMapID`, { mapID }, callback)
  }

  changeVoiceStatus(kind: VoiceType, status: MicroStatus, callback?: ReplyFn): void {
    const voiceType = kind === VoiceType.Micro ? 'microphone' : 'loudspeaker'
    this.sendClientRequest(`${MATCHING}changeVoiceStatus`, { voiceType, status }, (reply) => {
      showServerRefusal(reply)
      callback?.(reply)
    })
  }

  // --- seats

  roomEntereSeatsByPos(seatPos: number): void {
    this.sendClientRequest(`${MATCHING}roomEntereSeatsByPos`, { seatPos }, showServerRefusal)
  }

  audienceEnterGameSeat(seatPos: number): void {
    this.sendClientRequest(`${MATCHING}audienceEnterGameSeat`, { seatPos }, showServerRefusal)
  }

  /** `roleType`: the camp to be watched. */
  roomEnterAudienceSeats(roleType = 0): void {
    this.sendThen(`${MATCHING}roomEnterAudienceSeats`, { roleType }, () => Toasts.show('你成功进入了旁观者'))
  }

  cmdAddAI(pos: number, aiLevel: number): void {
    this.sendClientRequest(`${MATCHING}addAI`, { pos, aiLevel }, showServerRefusal)
  }

  changeAILevel(pos: number, aiLevel: number): void {
    this.sendClientRequest(`${MATCHING}changeAILevel`, { pos, aiLevel }, showServerRefusal)
  }

  // --- commentators

  applyCommentator(callback?: CodeFn): void {
    this.sendThen(`${MATCHING}applyCommentator`, null, callback)
  }

  /** `isQuiet`: the screen asks by itself, so the player, who may be leaving, reads of no refusal. */
  getCommentatorsApplyList(callback?: ((applicants: Record<string, MemberRecord>) => void) | null, isQuiet = false): void {
    this.sendClientRequest(`${MATCHING}getCommentatorsApplyList`, null, (reply) => {
      if (!reply.code) callback?.(reply.data)
      else if (!isQuiet) showRefusal(reply)
    })
  }

  agreeCommentator(agreeUserID: string, callback?: CodeFn): void {
    this.sendThen(`${MATCHING}agreeCommentator`, { agreeUserID }, callback)
  }

  ignoreCommentator(applyUserID: string, callback?: CodeFn): void {
    this.sendThen(`${MATCHING}ignoreCommentator`, { applyUserID }, callback)
  }

  cleanCommentatorsApplyList(callback?: CodeFn): void {
    this.sendThen(`${MATCHING}cleanCommentatorsApplyList`, null, callback)
  }

  // --- computer players invite the new player

  /** Whether they may do so now. */
  get canInviteNewPlayer(): boolean {
    const { newAIInviteTimes, recNewAIInvite } = GlobalValue.userInfo
    const games = GlobalValue.userInfo.getModeData(GameModeID.free).humanNomalCnt
    return !GlobalValue.isInBattle && games === GAMES_BEFORE_INVITATION && newAIInviteTimes < MAX_INVITATIONS && recNewAIInvite < 1
  }

  /** ms until the next invitation. */
  get newPlayerInviteWait(): number {
    return GlobalValue.userInfo.newAIInviteTimes === 1 ? SECOND_INVITATION_DELAY_MS : FIRST_INVITATION_DELAY_MS
  }

  triggerNewPlayerAIInvite(callback?: CodeFn): void {
    if (this.canInviteNewPlayer) this.sendThen(`${AREA}triggerNewPlayerAIInvite`, null, callback)
  }

  /** Triggers the invitations one after another. Their number is counted here, because the server doesn't send it. */
  newPlayerAiInvite(): void {
    if (!this.canInviteNewPlayer) return
    GlobalValue.firstInviteAI = true
    const next = () => {
      GlobalValue.userInfo.newAIInviteTimes++
      this.newPlayerAiInvite()
    }
    timers.once(() => this.triggerNewPlayerAIInvite(next), this.newPlayerInviteWait)
  }

  /** Reports that the computer players have said all their lines in the room. */
  newPlayerAIScenarioFinish(callback?: CodeFn): void {
    this.sendThen(`${AREA}newPlayerAIScenarioFinish`, null, callback)
  }

  /** Calls back only after a success. The reason of a refusal is shown. */
  private sendThen(route: string, body: object | null, callback?: CodeFn): void {
    this.sendClientRequest(route, body, (reply) => {
      if (isAccepted(reply)) callback?.(0)
    })
  }
}

/** Whether the player's microphone and speaker are on. The other members see it. */
function ownVoice(): { microphone: number; loudspeaker: number } {
  const voice = above.AgoraReMgr?.instance
  return { microphone: voice?.selfMicroStatus ?? MicroStatus.Mute, loudspeaker: voice?.selfRadioStatus ?? MicroStatus.Mute }
}

function hasLeftAlready({ exitErrorType }: Reply): boolean {
  return exitErrorType === EXIT_TEAM_ROOM_ERROR_TYPE.NOT_USER || exitErrorType === EXIT_TEAM_ROOM_ERROR_TYPE.NOT_ROOM_ID
}
