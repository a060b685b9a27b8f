import { anyOf } from '#common/ArrayUtil'
import { above } from '#common/above'
import { RoomSubId } from '#common/define/ClientLogEnum'
import type { ONLINE_STATUS } from '#common/define/Enums'
import { GameModeID, RoomPauseStatus, RoomState } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { isAI } from '#models/isAI'
import type { MemberUpdate } from '#models/room/memberUpdate'
import { applyUpdate, changesLook } from '#models/room/memberUpdate'
import { hasRoomVoice, joinRoomVoice } from '#models/room/roomVoice'
import type { MemberDic } from '#models/room/Seats'
import { Seats } from '#models/room/Seats'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import type { MemberRecord, RoomClientData, RoomInfo, RoomUpdate } from '#models/vo/rooms'
import type { Reply } from '#net/reply'
import { now } from '#platform/engine/time'
import { BaseProxy } from '#platform/notify/BaseProxy'
import type { VoiceStatusPush } from '#services/voice/records'
import { closeRoomScreens, reportRoom, reportRoomScreens, showBackBar } from '#session/handlers/match/roomScreens'
import { ModeConfig } from '#tables/readers/ModeConfig'

type WithUserID = { userID: string }

/** How to get the number of seats from the mode's row. Other modes have `humanCount` seats. */
const seatCounts: Readonly<Record<number, (mode: { humanNum: number; ghostNum: number }) => number>> = {
  [GameModeID.battleground]: (mode) => mode.humanNum,
  [GameModeID.customRoom]: (mode) => mode.ghostNum + mode.humanNum,
  [GameModeID.hunting]: (mode) => mode.ghostNum,
}

/** The data of a room that comes later than this after the answer won't come. */
const DATA_LIMIT_MS = 10_000

/** The player's team room. Only pushes change it, which `MatchHandler` passes on. */
export class RoomProxy extends BaseProxy {
  static override readonly NAME = 'RoomProxy'
  /** Seats of an ordinary room. */
  static readonly humanCount = 5

  // --- the room; the first four fields are undefined before the first room
  /** 0: none. */
  roomId!: number
  ownerID!: string
  /** The player's own. */
  camp!: number
  voiceID!: string
  roomStatus = 1
  mode: GameModeID = GameModeID.match5v1
  battleType: number = TypeDefine.BATTLE_TYPE_NORMAL
  clientData: RoomClientData | undefined
  /** Only for custom rooms. */
  mapID: number | undefined
  /** s */
  createTime = 0
  /** A room in which a new player plays with computer players. */
  isHumanNewPlayerAIRoom = false
  /** The last room that the player has joined. It stays a room for friends if he owns it later, because they have left. */
  friendsRoomId = 0

  // --- the room's battle, for spectators; times in ms
  videoID = 0
  battleStartTime = 0
  roomStartGameTime = 0

  // --- matching; times in s
  /** True until the match is cancelled or the battle starts. Popups and hints aren't shown meanwhile. */
  isMatching = false
  startMatchTime = 0
  endMatchTime = 0
  /** The room that is being created is to start matching at once. */
  isAutoMatch = false
  /** The client has started the match, not the player. */
  matchExitBtnFlag = false

  /** For each request for a room: until when the player waits for its data. */
  private readonly waits = new Set<{ until: number }>()
  private _roomCount = 0
  private readonly m_pDic = new Seats()
  private readonly audienceDic = new Seats()
  private readonly commentatorDic = new Seats()

  // --- the whole room

  get isAwaited(): boolean {
    const time = now()
    return [...this.waits].some(({ until }) => time < until)
  }

  /** Call this with the request for a room, and the result with its answer. A refusal ends only the waiting for that request. */
  awaitRoom(): (reply: Reply) => void {
    const wait = { until: Number.POSITIVE_INFINITY }
    this.waits.add(wait)
    return ({ code }) => {
      if (code) this.waits.delete(wait)
      else wait.until = now() + DATA_LIMIT_MS
    }
  }

  /** The data of a room has come, or won't come. */
  endWaiting(): void {
    this.waits.clear()
  }

  /** Stores everything and sends the notification at once. The promise only waits for the voice channel. */
  async initData(room: RoomInfo): Promise<void> {
    this.endWaiting()
    this.camp = room.camp
    this.roomId = room.roomID
    this.ownerID = room.ownerUserID
    if (!isMe(room.ownerUserID)) this.friendsRoomId = room.roomID
    this.roomStatus = room.roomStatus
    this.voiceID = room.voiceID
    this.clientData = room.clientData
    this.isHumanNewPlayerAIRoom = room.isHumanNewPlayerAIRoom
    this.createTime = room.createTime
    this.mapID = room.mapID ?? 0
    this.videoID = room.videoID ?? 0
    this.battleStartTime = room.battleStartTime ?? 0
    this.roomStartGameTime = room.roomStartGameTime ?? 0
    this.battleType = room.battleType ?? this.battleType
    this.mode = room.mode ?? this.mode
    this._roomCount = countSeats(room.mode)
    this.m_pDic.reset(room.userArr)
    this.audienceDic.reset(room.audienceArr)
    this.commentatorDic.reset(room.commentatorArr)
    for (const member of this.m_pDic.list) if (member.status === RoomState.ready) reportRoom(RoomSubId.ROOM_SUB_2, member)
    this.sendNotification(MainNotes.ROOM_INITED, room)
    await this.initAgora()
  }

  initAgora(): Promise<void> {
    return joinRoomVoice(this)
  }

  /** For a player who returns to a running battle: only the members are known then. */
  initReconnectData(members: readonly MemberRecord[]): void {
    this.m_pDic.reset(members)
    const own = this.myRoomMemberVo
    if (!own) return
    this.camp = own.camp ?? 0
    this.roomId = own.roomID ?? 0
  }

  updateRoomInfo(update: RoomUpdate | null | undefined): void {
    if (!update) return
    for (const field of ['roomStatus', 'mapID', 'videoID', 'battleStartTime', 'roomStartGameTime'] as const) {
      const value = update[field]
      if (value !== undefined) this[field] = value
    }
    this.sendNotification(MainNotes.UPDATE_ROOM_INFO)
  }

  roomOwnerChange(userID: string): void {
    this.ownerID = userID
    this.sendNotification(MainNotes.ROOM_OWNER_CHANGE, userID)
  }

  /** Keeps mode, battle type and matching state, because the data of the next room may lack them. */
  clearRoomData(): void {
    this.resetRoom()
    this.videoID = 0
    this.battleStartTime = 0
    this.roomStartGameTime = 0
    for (const seats of [this.m_pDic, this.audienceDic, this.commentatorDic]) seats.reset()
  }

  private resetRoom(): void {
    this.roomId = 0
    this.ownerID = ''
    this.roomStatus = 0
    this.camp = 0
    this.isHumanNewPlayerAIRoom = false
  }

  // --- leaving and taking seats

  /** Somebody has left the room. If it was the player himself, the other members are kept. */
  leaveRoom(info: Partial<WithUserID>): void {
    const userID = info?.userID
    if (!userID) {
      reportRoomScreens(RoomSubId.ROOM_SUB_6, { info })
      return
    }
    if (isMe(userID)) this.leaveOwnRoom(info)
    else above.AgoraReMgr?.instance.delUserStatus(userID)
    this.sendNotification(MainNotes.ROOM_USER_LEAVE_ROOM, this.m_pDic.leave(userID))
    this.notifyCount()
  }

  private leaveOwnRoom(info: object): void {
    closeRoomScreens(this, info)
    this.resetRoom()
    this.matchExitBtnFlag = false
    this.isAutoMatch = false
    this.clientData = undefined
    GlobalValue.roomBackIsOpenSelectMode = false
    void above.AgoraReMgr?.instance.leaveChannel()
  }

  enterGameSeats({ userInfo, changePos }: { userInfo?: MemberRecord; changePos?: number | string }): void {
    if (!userInfo) return
    const info = this.m_pDic.enter(userInfo)
    this.keepWayBack(info)
    this.sendNotification(MainNotes.ROOM_ENTER_GAME_SEATS, { info, changePos: Math.trunc(Number(changePos)) || 0 })
    if (hasRoomVoice(this)) above.AgoraReMgr?.instance.updateUserStatus(info, this.roomId)
    this.notifyCount()
  }

  /** When the player changes seats, he leaves the old one first, which has closed the bar that leads back to the room. */
  private keepWayBack({ userID }: RoomMemberVo): void {
    if (isMe(userID) && this.pauseRoom) showBackBar()
  }

  leaveGameSeats(user: WithUserID | null | undefined): void {
    const member = user && this.m_pDic.get(user.userID)
    if (!member) return
    if (member === this.myRoomMemberVo && this.pauseRoom && ModuleMgr.isWanted(UIDefine.BackRoom)) ModuleMgr.closeModule(UIDefine.BackRoom)
    this.sendNotification(MainNotes.ROOM_LEAVE_GAME_SEATS, this.m_pDic.leave(user.userID))
  }

  private notifyCount(): void {
    this.sendNotification(MainNotes.ROOM_ROLE_COUNT_CHANGE, { userData: this.allUserDic })
  }

  // --- seated members

  stateChange(userID: string, status: RoomState): void {
    this.updateMember(userID, { status }, MainNotes.ROOM_MEMBER_STATS_CHANGE)
  }

  lineStatusChange(userID: string, lineStatus: ONLINE_STATUS): void {
    this.updateMember(userID, { lineStatus }, MainNotes.ROOM_MEMBER_STATS_CHANGE)
  }

  updateSelectRole({ userID, roleInfo, roleID, skinID }: MemberRecord): void {
    this.updateMember(userID, { roleInfo, roleID, skinID }, MainNotes.ROOM_ROLE_SKIN_CHANGE)
  }

  private updateMember(userID: string, fields: Partial<MemberRecord>, note: string): void {
    const member = this.m_pDic.get(userID)
    if (member) this.sendNotification(note, Object.assign(member, fields))
  }

  updateSelectItems(choice: MemberRecord): void {
    const member = this.m_pDic.get(choice.userID)
    if (member) member.itemList = choice.itemList
    this.sendNotification(MainNotes.ROOM_UPDATE_SELECT_ITEMS, choice)
  }

  /** Takes all changed fields of a member, not only the pause. Spectators pause, too, but have no seat to be drawn again. */
  setUserPauseStatus(update: MemberUpdate): void {
    const member = this.getRoomInfoByUserID(update.userID)
    if (member) applyUpdate(member, update)
    if (changesLook(update)) this.sendNotification(MainNotes.ROOM_ROLE_UPDATE, this.getInfoByuserID(update.userID))
  }

  /** Kept for when the player enters the voice channel anew. */
  setVoiceStatus({ userID, voiceType, status }: VoiceStatusPush): void {
    const member = this.m_pDic.get(String(userID))
    if (member && voiceType === 'microphone') member.microphoneStatus = status
    if (member && voiceType === 'loudspeaker') member.loudspeakerStatus = status
  }

  // --- spectators and commentators

  enterAudienceSeats(record: MemberRecord | null | undefined): void {
    if (record) this.enterSpectators(MainNotes.ENTER_AUDIENCE_SEATS, this.audienceDic.enter(record))
  }

  leaveAudienceSeats(user: WithUserID | null | undefined): void {
    if (user) this.notifySpectatorChange(MainNotes.LEAVE_AUDIENCE_SEATS, this.audienceDic.leave(user.userID))
  }

  enterCommentatorSeats(record: MemberRecord | null | undefined): void {
    if (record) this.enterSpectators(MainNotes.ENTER_COMMENTATOR_SEATS, this.commentatorDic.enter(record))
  }

  leaveCommentatorSeats(user: WithUserID | null | undefined): void {
    if (user) this.notifySpectatorChange(MainNotes.LEAVE_COMMENTATOR_SEATS, this.commentatorDic.leave(user.userID))
  }

  /** A player has applied to comment. */
  addCommentator(application: object): void {
    this.sendNotification(MainNotes.APPLY_COMMENTATOR_COUNT_CHANGE, application)
  }

  private enterSpectators(note: string, entry: RoomMemberVo): void {
    this.keepWayBack(entry)
    this.notifySpectatorChange(note, entry)
  }

  private notifySpectatorChange(note: string, entry: RoomMemberVo | undefined): void {
    this.sendNotification(note, entry)
    this.sendNotification(MainNotes.AUDIENCE_COMMENTATOR_COUNT_CHANGE, entry)
  }

  // --- members

  get allUserDic(): MemberDic {
    return this.m_pDic.dic
  }

  get allAudienceDic(): MemberDic {
    return this.audienceDic.dic
  }

  get allCommentatorDic(): MemberDic {
    return this.commentatorDic.dic
  }

  get myRoomMemberVo(): RoomMemberVo | undefined {
    return this.m_pDic.get(GlobalValue.userInfo?.userID)
  }

  get commentator(): RoomMemberVo | undefined {
    return this.commentatorDic.list[0]
  }

  getInfoByuserID(userID: string): RoomMemberVo | undefined {
    return this.m_pDic.get(userID)
  }

  getAudienceByuserID(userID: string): RoomMemberVo | undefined {
    return this.audienceDic.get(userID)
  }

  getCommentatorByuserID(userID: string): RoomMemberVo | undefined {
    return this.commentatorDic.get(userID)
  }

  /** Searches players, spectators and commentators. */
  getRoomInfoByUserID(userID: string): RoomMemberVo | undefined {
    return this.getInfoByuserID(userID) ?? this.getAudienceByuserID(userID) ?? this.getCommentatorByuserID(userID)
  }

  getInfoByPos(pos: number): RoomMemberVo | undefined {
    return this.m_pDic.list.find((member) => member.pos === pos)
  }

  /** Whether the user has a player's seat. */
  isInRoom(userID: string): boolean {
    return !!this.m_pDic.get(userID)
  }

  /** The player first. */
  battlegroundUserList(): RoomMemberVo[] {
    const own = this.myRoomMemberVo
    return this.m_pDic.list.sort((a, b) => Number(b === own) - Number(a === own))
  }

  /** Sorted by team. The player's team comes first, and in it the player. */
  huntingUserList(): RoomMemberVo[] {
    const ownTeam = this.myRoomMemberVo?.teamID ?? 0
    return this.battlegroundUserList().sort((a, b) => Number(b.teamID === ownTeam) - Number(a.teamID === ownTeam) || a.teamID - b.teamID)
  }

  /** For a spectator: a random player to be watched, but no computer player. */
  getUserIDByBattleUserDic(): string | undefined {
    if (!this.audienceDic.get(GlobalValue.userInfo.userID)) return undefined
    const people = this.m_pDic.list.filter((member) => !isAI(member.userID))
    return anyOf(people)?.userID
  }

  // --- state

  /** Seats for players. */
  get roomCount(): number {
    return this._roomCount
  }

  get matchUserId(): string | undefined {
    return this.clientData?.matchUserId
  }

  /** The player is in the lobby and keeps the seat, be it a spectator's. */
  get pauseRoom(): boolean {
    return !!this.roomId && this.getRoomInfoByUserID(GlobalValue.userInfo?.userID)?.pauseStatus === RoomPauseStatus.pause
  }

  /** Whether anybody else has a seat of any kind here, and would be left alone. */
  get hasCompany(): boolean {
    const users = [this.allUserDic, this.allAudienceDic, this.allCommentatorDic].flatMap((dic) => [...dic.keys()])
    return !!this.roomId && users.some((userID) => !isMe(userID) && !isAI(userID))
  }

  /** Whether all members are ready; the owner doesn't have to be. */
  isAllReady(): boolean {
    const owner = this.m_pDic.get(this.ownerID)
    return this.m_pDic.list.every((member) => member === owner || member.status !== RoomState.noReady)
  }

  /** Whether all are ready and no seat is free. */
  isFiveReady(): boolean {
    return this.isAllReady() && this.allUserDic.size >= this.roomCount
  }
}

function countSeats(mode: number | undefined): number {
  if (mode === undefined || !seatCounts[mode]) return RoomProxy.humanCount
  const row = ModeConfig.inst.getTypeData(mode)
  return row ? seatCounts[mode](row) : RoomProxy.humanCount
}

MVCMgr.enter('roomProxy', RoomProxy)
