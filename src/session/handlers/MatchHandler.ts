import { above } from '#common/above'
import type { enterTeamRoomType, RoleType } from '#common/define/Enums'
import { AlertBtnType, CreateRoomSourceType, EXIT_TEAM_ROOM_ERROR_TYPE, GameModeID, MicroStatus, VoiceType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { MemberRecord, RoomClientData, RoomInfo } from '#models/vo/rooms'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { PingResult } from '#net/PingMgr'
import { PingMgr, updatePingList } from '#net/PingMgr'
import type { Reply, ReplyFn } from '#net/reply'
import { isAccepted, LOST, REFUSED, showMessage, showServerRefusal } from '#net/reply'
import { timers } from '#platform/engine/time'
import { abandonLoading, hasSingleBar, removeSingleBar, singleBar } from '#session/battle/loadingScreens'
import { closeIfOpen } from '#session/closeIfOpen'
import { takeAutoMatch } from '#session/handlers/match/autoMatch'
import { warnOfBadNetwork } from '#session/handlers/match/networkWarning'
import { roomPushes } from '#session/handlers/match/roomPushes'
import { showRoom } from '#session/handlers/match/roomScreens'

/** How a room shall be made; the server gets all of it. */
export interface RoomWish {
  battleType?: number
  clientData?: RoomClientData
  createRoomSourceID?: CreateRoomSourceType
  [field: string]: unknown
}

/** How the player comes into somebody's room. */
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

/** Code of `TeamRoomMatch`: a reason that the player has to confirm. */
const REFUSED_FOR_LONG = 2
/** Codes of `TeamRoomCancelMatch`: there was neither a match nor a room; there was only no match. */
const NO_ROOM = 2
const NO_MATCH = 3

/** After so many normal games the computer's players invite a new player, */
const GAMES_BEFORE_INVITE = 2
/** and this often, */
const INVITATIONS = 2
/** after these waits in ms. */
const FIRST_INVITE_WAIT = 1000
const SECOND_INVITE_WAIT = 60_000

/** Team rooms and matches, on two servers. No request changes the room: it changes when the server pushes what has happened. */
export class MatchHandler extends BaseMyHandler {
  static readonly instance = new MatchHandler()

  protected override initBroadcast(): void {
    for (const [name, listener] of Object.entries(roomPushes(this))) this.m_pClientPomelo?.Broadcast(name, listener)
  }

  isConnected(): boolean {
    return !!this.m_pClientPomelo?.isConnected()
  }

  // --- into a room; its screen opens with the push "enterRoom"

  /** `extra` is completed in place. */
  createTeamRoom(
    camp: RoleType,
    mode: GameModeID,
    role = -1,
    skin = -1,
    extra?: RoomWish | null,
    flag = true,
    callback?: CreatedFn,
    checkNetwork = true,
  ): void {
    const create = () => this._createTeamRoom(camp, mode, role, skin, extra, flag, callback)
    if (checkNetwork && PingMgr.instance.allHostIsBad()) warnOfBadNetwork(create)
    else create()
  }

  _createTeamRoom(camp: RoleType, mode: GameModeID, role = -1, skin = -1, wish?: RoomWish | null, _flag = true, callback?: CreatedFn): void {
    LocalStorageMgr.instance.setLastRoleType(camp)
    const extra: RoomWish = Object.assign(wish ?? {}, { camp, mode }, ownVoice(), role > 0 ? { role, skin } : {})
    extra.createRoomSourceID ??= CreateRoomSourceType.ZiYouSai
    if (extra.clientData && 'matchUserId' in extra.clientData) MVCMgr.roomProxy.isAutoMatch = true
    this.sendClientRequest(`${AREA}createTeamRoom`, { extra }, (reply) => {
      if (reply.code === REFUSED) Log.e('MatchHandler/createTeamRoom', reply.errMsg)
      if (callback) callback(reply, 'createTeamRoom')
      else showServerRefusal(reply)
    })
  }

  /** 0, or why not. With 3 and 4 the room is out of reach for good. */
  async enterTeamRoom(roomID: number, extra: RoomEntry = {}): Promise<number> {
    const reply = await this.request(`${AREA}enterTeamRoom`, { roomID, extra: Object.assign(extra, ownVoice()) })
    if (reply.code !== REFUSED) return reply.code ?? 0
    showMessage(reply)
    return reply.errorType || REFUSED
  }

  /** 0: it can. */
  async canJoinRoom(roomID: number): Promise<number> {
    return (await this.request(`${AREA}canJoinRoom`, { roomID })).code ?? 0
  }

  /** Fetches the player's room and shows it. After a refusal the player is in none. */
  getTeamRoomInfo(callback?: ReplyFn<RoomInfoReply> | null): void {
    this.sendClientRequest<RoomInfoReply>(`${MATCHING}getTeamRoomInfo`, null, (reply) => {
      const room = MVCMgr.roomProxy
      room.clearRoomData()
      callback?.(reply)
      if (reply.code) return
      room.matchExitBtnFlag = false
      void room.initData(reply.roomInfo)
      if (this.checkTeamRoomMatch(reply.roomInfo)) this.immediatelyMatchLoadBar(reply.roomInfo)
      else showRoom(reply.roomInfo)
    })
  }

  // --- out of it, for good or for a while

  exitTeamRoom(callback?: ReplyFn | null): void {
    this.sendClientRequest(`${AREA}exitTeamRoom`, null, (reply) => {
      callback?.(reply)
      if (!reply.code) closeIfOpen(UIDefine.BattleLoadModule)
      else if (reply.code === LOST) showMessage(reply)
      else if (reply.code === REFUSED && isOutAlready(reply)) MVCMgr.roomProxy.leaveRoom({ userID: GlobalValue.userInfo.userID })
    })
  }

  /** The player looks around in the lobby and keeps the seat. */
  pauseRoom(callback?: CodeFn): void {
    this.whenDone(`${MATCHING}pauseRoom`, null, (code) => {
      GameTextTipsMgr.getInstance().clearAllAlert()
      if (!ModuleMgr.moduleIsOpen(UIDefine.BattleLoadModule)) ModuleMgr.openModule(UIDefine.BackRoom)
      callback?.(code)
    })
  }

  backRoom(callback?: CodeFn): void {
    this.sendClientRequest(`${MATCHING}backRoom`, null, (reply) => {
      if (!reply.code) {
        callback?.(0)
        // Queued, because the player may be back before the lobby is there: the room's screen would then still be waiting to be closed.
        ModuleMgr.syncOpenModule(UIDefine.RoomModule, true, { backRoom: true })
      }
      if (!reply.code || reply.code === REFUSED) ModuleMgr.closeModule(UIDefine.BackRoom)
      else showMessage(reply)
    })
  }

  // --- matching

  TeamRoomMatch(callback?: ReplyFn | null): void {
    this.sendClientRequest(`${MATCHING}TeamRoomMatch`, null, (reply) => {
      showServerRefusal(reply)
      if (reply.code === REFUSED_FOR_LONG) GameTextTipsMgr.getInstance().createAlert(reply.errMsg, AlertBtnType.SURE)
      if (reply.code) this.removeImmediatelyMatchLoadBar()
      callback?.(reply)
    })
  }

  /** The ordinary way back is the push "cancelMatch". */
  TeamRoomCancelMatch(callback?: CodeFn): void {
    this.sendClientRequest(`${MATCHING}TeamRoomCancelMatch`, null, ({ code = 0, errMsg }) => {
      callback?.(code)
      GlobalValue.isGhostGuideEnter = false
      if (code === NO_ROOM || code === NO_MATCH) abandonLoading()
      else Log.i('MatchHandler/TeamRoomCancelMatch', code, errMsg)
      if (code === NO_ROOM) closeIfOpen(UIDefine.RoomModule)
    })
  }

  /** Starts matching if the room is one that matches at once; returns whether it did. */
  checkTeamRoomMatch(roomInfo: RoomInfo | undefined): boolean {
    const matches = takeAutoMatch(roomInfo)
    // Refused, the player starts by himself: nothing else may be on the screen.
    if (matches)
      this.TeamRoomMatch(({ code }) => {
        if (code && code !== LOST && roomInfo) showRoom(roomInfo)
      })
    return matches
  }

  /** Battles that load behind a plain bar show it while matching, too. */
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

  /** An empty list puts the chosen item back. */
  selectItem(itemList: readonly { rid: string; amount: number }[] = []): Promise<Reply> {
    return this.request(`${AREA}selectItem`, { itemList })
  }

  selectMapID(mapID: number, callback?: CodeFn): void {
    this.whenDone(`${MATCHING}selectMapID`, { mapID }, callback)
  }

  changeVoiceStatus(kind: VoiceType, status: MicroStatus): void {
    const voiceType = kind === VoiceType.Micro ? 'microphone' : 'loudspeaker'
    this.sendClientRequest(`${MATCHING}changeVoiceStatus`, { voiceType, status }, showServerRefusal)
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
    this.whenDone(`${MATCHING}roomEnterAudienceSeats`, { roleType }, () => Toasts.show('你成功进入了旁观者'))
  }

  cmdAddAI(pos: number, aiLevel: number): void {
    this.sendClientRequest(`${MATCHING}addAI`, { pos, aiLevel }, showServerRefusal)
  }

  changeAILevel(pos: number, aiLevel: number): void {
    this.sendClientRequest(`${MATCHING}changeAILevel`, { pos, aiLevel }, showServerRefusal)
  }

  // --- commentators

  applyCommentator(callback?: CodeFn): void {
    this.whenDone(`${MATCHING}applyCommentator`, null, callback)
  }

  getCommentatorsApplyList(callback?: ((applicants: Record<string, MemberRecord>) => void) | null): void {
    this.sendClientRequest(`${MATCHING}getCommentatorsApplyList`, null, (reply) => {
      if (isAccepted(reply)) callback?.(reply.data)
    })
  }

  agreeCommentator(agreeUserID: string, callback?: CodeFn): void {
    this.whenDone(`${MATCHING}agreeCommentator`, { agreeUserID }, callback)
  }

  ignoreCommentator(applyUserID: string, callback?: CodeFn): void {
    this.whenDone(`${MATCHING}ignoreCommentator`, { applyUserID }, callback)
  }

  cleanCommentatorsApplyList(callback?: CodeFn): void {
    this.whenDone(`${MATCHING}cleanCommentatorsApplyList`, null, callback)
  }

  // --- computer players invite the new player

  /** Whether they may now. */
  get canInviteNewPlayer(): boolean {
    const { newAIInviteTimes, recNewAIInvite } = GlobalValue.userInfo
    const games = GlobalValue.userInfo.getModeData(GameModeID.free).humanNomalCnt
    return !GlobalValue.isInBattle && games === GAMES_BEFORE_INVITE && newAIInviteTimes < INVITATIONS && recNewAIInvite < 1
  }

  /** ms until they do. */
  get newPlayerInviteWait(): number {
    return GlobalValue.userInfo.newAIInviteTimes === 1 ? SECOND_INVITE_WAIT : FIRST_INVITE_WAIT
  }

  triggerNewPlayerAIInvite(callback?: CodeFn): void {
    if (this.canInviteNewPlayer) this.whenDone(`${AREA}triggerNewPlayerAIInvite`, null, callback)
  }

  /** Asks for one invitation after the other, and counts them itself. */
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
    this.whenDone(`${AREA}newPlayerAIScenarioFinish`, null, callback)
  }

  /** The callback is only called after a success; the player is told of everything else. */
  private whenDone(route: string, body: object | null, callback?: CodeFn): void {
    this.sendClientRequest(route, body, (reply) => {
      if (isAccepted(reply)) callback?.(0)
    })
  }
}

/** Sent along, so that the other members see at once whether the newcomer speaks and listens. */
function ownVoice(): { microphone: number; loudspeaker: number } {
  const voice = above.AgoraReMgr?.instance
  return { microphone: voice?.selfMicroStatus ?? MicroStatus.Mute, loudspeaker: voice?.selfRadioStatus ?? MicroStatus.Mute }
}

function isOutAlready({ exitErrorType }: Reply): boolean {
  return exitErrorType === EXIT_TEAM_ROOM_ERROR_TYPE.NOT_USER || exitErrorType === EXIT_TEAM_ROOM_ERROR_TYPE.NOT_ROOM_ID
}
