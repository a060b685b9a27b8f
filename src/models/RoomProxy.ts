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
import { closeRoomScreens } from '#models/room/closeRoomScreens'
import type { MemberUpdate } from '#models/room/memberUpdate'
import { applyUpdate, changesLook } from '#models/room/memberUpdate'
import { joinRoomVoice } from '#models/room/roomVoice'
import type { MemberDic } from '#models/room/Seats'
import { Seats } from '#models/room/Seats'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import type { MemberRecord, RoomClientData, RoomInfo, RoomUpdate } from '#models/vo/rooms'
import { BaseProxy } from '#platform/notify/BaseProxy'
import { reportRoom, reportRoomScreens, showBackBar } from '#session/handlers/match/roomScreens'
import { ModeConfig } from '#tables/readers/ModeConfig'

type Who = { userID: string }

/** Modes whose seats the mode table counts. */
const seatCounts: Readonly<Record<number, (mode: { humanNum: number; ghostNum: number }) => number>> = {
  [GameModeID.battleground]: (mode) => mode.humanNum,
  [GameModeID.customRoom]: (mode) => mode.ghostNum + mode.humanNum,
  [GameModeID.hunting]: (mode) => mode.ghostNum,
}

/** The player's team room. Only the server's word changes it: `MatchHandler` brings every push here. */
export class RoomProxy extends BaseProxy {
  static override readonly NAME = 'RoomProxy'
  /** Seats of an ordinary room. */
  static readonly humanCount = 5

  // --- the room; the first four fields have no value before the first room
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
  /** Computer players keep a new player company in this room. */
  isHumanNewPlayerAIRoom = false

  // --- its battle, for the spectators; times in ms
  videoID = 0
  battleStartTime = 0
  roomStartGameTime = 0

  // --- matching; times in s
  /** True until the match is cancelled or its battle starts. Popups and hints wait meanwhile. */
  isMatching = false
  startMatchTime = 0
  endMatchTime = 0
  /** The room that is being created shall match at once. */
  isAutoMatch = false
  /** The client has started the match, not the player. */
  matchExitBtnFlag = false

  private _roomCount = 0
  private readonly m_pDic = new Seats()
  private readonly audienceDic = new Seats()
  private readonly commentatorDic = new Seats()

  // --- the whole room

  /** Everything is stored and announced at once; the promise only waits for the voice channel. */
  async initData(room: RoomInfo): Promise<void> {
    this.camp = room.camp
    this.roomId = room.roomID
    this.ownerID = room.ownerUserID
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
    this._roomCount = seatsOf(room.mode)
    this.m_pDic.reset(room.userArr)
    this.audienceDic.reset(room.audienceArr)
    this.commentatorDic.reset(room.commentatorArr)
    // Only a room that has just been made has a single member. In any other, bots and members who were there before may well be ready.
    const [first, ...others] = this.m_pDic.list
    if (first?.status === RoomState.ready && others.length === 0) reportRoom(RoomSubId.ROOM_SUB_2, first)
    this.sendNotification(MainNotes.ROOM_INITED, room)
    await this.initAgora()
  }

  initAgora(): Promise<void> {
    return joinRoomVoice(this)
  }

  /** Back in a running battle, whose players are all that is known of the room. */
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

  /** Mode, battle type and matching state stay, because the data of the next room may lack them. */
  clearRoomData(): void {
    this.forgetRoom()
    this.videoID = 0
    this.battleStartTime = 0
    this.roomStartGameTime = 0
    for (const seats of [this.m_pDic, this.audienceDic, this.commentatorDic]) seats.reset()
  }

  private forgetRoom(): void {
    this.roomId = 0
    this.ownerID = ''
    this.roomStatus = 0
    this.camp = 0
    this.isHumanNewPlayerAIRoom = false
  }

  // --- coming and going

  /** The others keep their seats, also when it is the player who has left. */
  leaveRoom(info: Partial<Who>): void {
    const userID = info?.userID
    if (!userID) {
      reportRoomScreens(RoomSubId.ROOM_SUB_6, { info })
      return
    }
    if (isMe(userID)) this.leaveOwnRoom(info)
    else above.AgoraReMgr?.instance.delUserStatus(userID)
    this.sendNotification(MainNotes.ROOM_USER_LEAVE_ROOM, this.m_pDic.leave(userID))
    this.announceCount()
  }

  private leaveOwnRoom(info: object): void {
    closeRoomScreens(this.mode, info)
    this.forgetRoom()
    this.matchExitBtnFlag = false
    this.isAutoMatch = false
    this.clientData = undefined
    GlobalValue.roomBackIsOpenSelectMode = false
    void above.AgoraReMgr?.instance.leaveChannel()
  }

  enterGameSeats({ userInfo, changePos }: { userInfo?: MemberRecord; changePos?: number | string }): void {
    if (!userInfo) return
    const info = this.m_pDic.enter(userInfo)
    // A change of seats comes as a leave, which closes the way back, and an enter.
    if (info === this.myRoomMemberVo && this.pauseRoom) showBackBar()
    this.sendNotification(MainNotes.ROOM_ENTER_GAME_SEATS, { info, changePos: Math.trunc(Number(changePos)) || 0 })
    above.AgoraReMgr?.instance.updateUserStatus(info, this.roomId)
    this.announceCount()
  }

  leaveGameSeats(who: Who | null | undefined): void {
    const member = who && this.m_pDic.get(who.userID)
    if (!member) return
    const showsWayBack = ModuleMgr.moduleIsOpen(UIDefine.BackRoom) || ModuleMgr.moduleIsOpening(UIDefine.BackRoom)
    if (member === this.myRoomMemberVo && this.pauseRoom && showsWayBack) ModuleMgr.closeModule(UIDefine.BackRoom)
    this.sendNotification(MainNotes.ROOM_LEAVE_GAME_SEATS, this.m_pDic.leave(who.userID))
  }

  private announceCount(): void {
    this.sendNotification(MainNotes.ROOM_ROLE_COUNT_CHANGE, { userData: this.allUserDic })
  }

  // --- seated members

  stateChange(userID: string, status: RoomState): void {
    this.change(userID, { status }, MainNotes.ROOM_MEMBER_STATS_CHANGE)
  }

  lineStatusChange(userID: string, lineStatus: ONLINE_STATUS): void {
    this.change(userID, { lineStatus }, MainNotes.ROOM_MEMBER_STATS_CHANGE)
  }

  updateSelectRole({ userID, roleInfo, roleID, skinID }: MemberRecord): void {
    this.change(userID, { roleInfo, roleID, skinID }, MainNotes.ROOM_ROLE_SKIN_CHANGE)
  }

  private change(userID: string, fields: Partial<MemberRecord>, note: string): void {
    const member = this.m_pDic.get(userID)
    if (member) this.sendNotification(note, Object.assign(member, fields))
  }

  updateSelectItems(choice: MemberRecord): void {
    const member = this.m_pDic.get(choice.userID)
    if (member) member.itemList = choice.itemList
    this.sendNotification(MainNotes.ROOM_UPDATE_SELECT_ITEMS, choice)
  }

  /** Takes over everything that has changed about a member, also the pause. */
  setUserPauseStatus(update: MemberUpdate): void {
    const member = this.m_pDic.get(update.userID)
    if (member) applyUpdate(member, update)
    if (changesLook(update)) this.sendNotification(MainNotes.ROOM_ROLE_UPDATE, member)
  }

  // --- spectators and commentators

  enterAudienceSeats(record: MemberRecord | null | undefined): void {
    if (record) this.announceOnlooker(MainNotes.ENTER_AUDIENCE_SEATS, this.audienceDic.enter(record))
  }

  leaveAudienceSeats(who: Who | null | undefined): void {
    if (who) this.announceOnlooker(MainNotes.LEAVE_AUDIENCE_SEATS, this.audienceDic.leave(who.userID))
  }

  enterCommentatorSeats(record: MemberRecord | null | undefined): void {
    if (record) this.announceOnlooker(MainNotes.ENTER_COMMENTATOR_SEATS, this.commentatorDic.enter(record))
  }

  leaveCommentatorSeats(who: Who | null | undefined): void {
    if (who) this.announceOnlooker(MainNotes.LEAVE_COMMENTATOR_SEATS, this.commentatorDic.leave(who.userID))
  }

  /** A player has applied to comment. */
  addCommentator(application: object): void {
    this.sendNotification(MainNotes.APPLY_COMMENTATOR_COUNT_CHANGE, application)
  }

  private announceOnlooker(note: string, entry: RoomMemberVo | undefined): void {
    this.sendNotification(note, entry)
    this.sendNotification(MainNotes.AUDIENCE_COMMENTATOR_COUNT_CHANGE, entry)
  }

  // --- who is there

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

  /** Finds the member on any kind of seat. */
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

  /** Team by team: the player's first, with the player at its head. */
  huntingUserList(): RoomMemberVo[] {
    const ownTeam = this.myRoomMemberVo?.teamID ?? 0
    return this.battlegroundUserList().sort((a, b) => Number(b.teamID === ownTeam) - Number(a.teamID === ownTeam) || a.teamID - b.teamID)
  }

  /** For a spectator: any of the people who play, to be watched. */
  getUserIDByBattleUserDic(): string | undefined {
    if (!this.audienceDic.get(GlobalValue.userInfo.userID)) return undefined
    const people = this.m_pDic.list.filter((member) => !isAI(member.userID))
    return people[Math.floor(Math.random() * people.length)]?.userID
  }

  // --- how things stand

  /** Seats for players. */
  get roomCount(): number {
    return this._roomCount
  }

  get matchUserId(): string | undefined {
    return this.clientData?.matchUserId
  }

  /** The player is elsewhere in the lobby and keeps the seat. */
  get pauseRoom(): boolean {
    return !!this.roomId && this.myRoomMemberVo?.pauseStatus === RoomPauseStatus.pause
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

function seatsOf(mode: number | undefined): number {
  if (mode === undefined || !seatCounts[mode]) return RoomProxy.humanCount
  const row = ModeConfig.inst.getTypeData(mode)
  return row ? seatCounts[mode](row) : RoomProxy.humanCount
}

MVCMgr.enter('roomProxy', RoomProxy)
