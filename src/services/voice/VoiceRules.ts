import { FUNCTION_SWITCH, GameModeID, MicroStatus, VoiceType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MICROPHONE } from '#framework/host/Permissions'
import { MVCMgr } from '#framework/MVCMgr'
import { isSwitchedOff } from '#framework/ui/featureSwitches'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { VoiceRoom } from '#services/voice/RoomKeeper'
import { RoomKeeper } from '#services/voice/RoomKeeper'
import type { UserId, VoiceStatusPush, VoiceUser, VoiceUserStatus, VoiceUsers } from '#services/voice/records'
import { hearsStranger } from '#services/voice/records'

/** ms */
const LEVEL_PERIOD = 1000

/**
 * The voice room of the player's team room or battle: who is in it, whom he hears, who is speaking.
 * `Camps` tells of players who have gone over to another camp.
 */
export abstract class VoiceRules<Camps> {
  /** The player's own; they outlive rooms and go with the request for the next one. */
  selfRadioStatus: MicroStatus | 0 = MicroStatus.Camp
  selfMicroStatus: MicroStatus | 0 = MicroStatus.Mute
  /** Levels by user id; anything but 0 means that the user is speaking. */
  streamLvObj: Record<string, number> = {}

  private users: VoiceUserStatus[] = []
  private readonly teamMates = new Set<VoiceUserStatus>()
  private readonly keeper = new RoomKeeper()
  private lastRoom: VoiceRoom | null = null
  private levelTimer: TimerId = 0
  /** Changes whenever an earlier change of the speaker that still waits has become pointless. */
  private turn = 0

  /** Puts into a new record what the server's doesn't tell. */
  protected abstract completeRecord(record: VoiceUserStatus, user: VoiceUser, camps: Camps | undefined): void

  // --- the room

  async joinChannel(roomId: string | number, token: string, _userId?: UserId): Promise<void> {
    if (!hasVoice()) return
    this.lastRoom = { id: roomId, token }
    await this.enter(this.lastRoom)
  }

  async reJoinChannel(): Promise<void> {
    const room = this.lastRoom
    if (!hasVoice() || !room?.id || !room.token || this.keeper.isSettled) return
    await this.enter(room)
    // The service didn't hear of changes of the microphone that were made outside of the room.
    OpenTarnApi.muteLocalAudio(this.selfMicroStatus === MicroStatus.Mute)
  }

  async leaveChannel(): Promise<void> {
    if (!hasVoice()) return
    this.forgetUsers()
    await this.leave()
  }

  /** The app goes to the background. */
  signOutGame(): void {
    if (OpenTarnApi.requestPermissioning) this.clearTimer()
    else this.leave()
  }

  async backToGame(): Promise<void> {
    await this.selfRadioChange(this.getMyVoiceData())
    this.selfMicroChange(this.getMyVoiceData())
    // While the system asked for a permission, the room was kept, but the polling of the levels had stopped.
    if (this.keeper.isSettled && !this.levelTimer) this.updateStreamLv()
  }

  private async enter(room: VoiceRoom): Promise<void> {
    await this.keeper.want(room)
    if (this.keeper.wants(room)) this.updateStreamLv()
  }

  private leave(): Promise<void> {
    this.turn++
    this.clearTimer()
    return this.keeper.want(null)
  }

  // --- who is there

  /** With a `roomId` all users are teammates; in a battle each one's own team room decides. */
  initUsersStatus(users: VoiceUsers, roomId: UserId = 0, camps?: Camps): void {
    if (GlobalValue.isAudience) return
    this.forgetUsers()
    for (const user of users instanceof Map ? users.values() : Object.values(users)) this.initVoiceData(user, false, roomId, camps)
    const me = this.getMyVoiceData()
    for (const other of this.users) this.addTeamMate(me, other)
    this.selfRadioChange(me)
    this.selfMicroChange(me)
  }

  initVoiceData(user: VoiceUser, skipStatuses = false, roomId: UserId = 0, camps?: Camps): VoiceUserStatus {
    const record: VoiceUserStatus = {
      userID: user.userID,
      camp: user.camp,
      microStatus: skipStatuses ? 0 : (user.microphoneStatus ?? 0),
      radioStatus: skipStatuses ? 0 : (user.loudspeakerStatus ?? 0),
      shieldList: user.shieldList?.map(String) ?? [],
      roomID: roomId || user.roomID,
    }
    this.completeRecord(record, user, camps)
    this.users.push(record)
    return record
  }

  addTeamMate(me: VoiceUserStatus | null, other: VoiceUserStatus): void {
    if (me && other !== me && other.roomID && other.roomID === me.roomID) this.teamMates.add(other)
  }

  get hasTeamMate(): boolean {
    return this.teamMates.size > 0
  }

  getMyVoiceData(): VoiceUserStatus | null {
    return GlobalValue.userInfo ? this.getUserData(GlobalValue.userInfo.userID) : null
  }

  getUserData(userId: UserId): VoiceUserStatus | null {
    return this.users.find((user) => String(user.userID) === String(userId)) ?? null
  }

  delUserStatus(userId: UserId): void {
    const record = this.getUserData(userId)
    if (GlobalValue.isAudience || !record) return
    this.users = this.users.filter((user) => user !== record)
    this.teamMates.delete(record)
  }

  private forgetUsers(): void {
    this.users = []
    this.teamMates.clear()
  }

  // --- changes

  updateUserStatus(user: VoiceUser, roomId: UserId = 0): void {
    if (GlobalValue.isAudience) return
    const me = this.getMyVoiceData()
    let record = this.getUserData(user.userID)
    if (!record) {
      record = this.initVoiceData(user, true, roomId)
      this.addTeamMate(me, record)
    }
    const { camp, microphoneStatus: microStatus = 0, loudspeakerStatus: radioStatus = 0 } = user
    const shieldList = user.shieldList?.map(String) ?? []
    const movesCamp = camp !== record.camp
    const speaksAnew = microStatus !== record.microStatus
    const listensAnew = radioStatus !== record.radioStatus || shieldList.join() !== (record.shieldList ?? []).join()
    Object.assign(record, { camp, microStatus, radioStatus, shieldList })
    if (record === this.getMyVoiceData()) {
      if (movesCamp || listensAnew) this.selfRadioChange(record)
      if (speaksAnew) this.selfMicroChange(record)
    } else if (movesCamp || speaksAnew) this.decide(me, record)
  }

  voiceStatusChange({ userID, voiceType, status, shieldList }: VoiceStatusPush): void {
    this.amend(userID, {
      ...(voiceType === 'microphone' && { microphoneStatus: status }),
      ...(voiceType === 'loudspeaker' && { loudspeakerStatus: status }),
      ...(shieldList && { shieldList }),
    })
  }

  /** Changes the record of a user who has one; its other fields stay. */
  protected amend(userID: UserId, change: Partial<VoiceUser>): void {
    const record = this.getUserData(userID)
    if (!record) return
    const { camp, microStatus, radioStatus, shieldList } = record
    this.updateUserStatus({ userID, camp, microphoneStatus: microStatus, loudspeakerStatus: radioStatus, shieldList, ...change })
  }

  // --- the player's speaker and microphone

  async selfRadioChange(me: VoiceUserStatus | null): Promise<void> {
    if (!me) return
    const turn = ++this.turn
    this.selfRadioStatus = me.radioStatus
    MVCMgr.facade.sendNotification(MainNotes.AGORA_STATUS_CHANGE, VoiceType.Radio)
    if (me.radioStatus === MicroStatus.Mute) {
      this.leave()
      OpenTarnApi.muteAllRemoteAudio(true)
      return
    }
    if (!isSwitchedOff(FUNCTION_SWITCH.GAME_VOICE)) await this.reJoinChannel()
    // Joins whatever that switch says: team rooms keep their voice when only that of battles is off.
    if (turn === this.turn) await this.reJoinChannel()
    if (turn !== this.turn) return
    OpenTarnApi.muteAllRemoteAudio(false)
    this.muteOtherUsers(me)
  }

  selfMicroChange(me: VoiceUserStatus | null): void {
    if (!me) return
    this.selfMicroStatus = me.microStatus
    MVCMgr.facade.sendNotification(MainNotes.AGORA_STATUS_CHANGE, VoiceType.Micro)
    OpenTarnApi.muteLocalAudio(me.microStatus === MicroStatus.Mute)
  }

  /** The player is asked once in a run; after that he is sent to his phone's settings. */
  async checkAndRequestPermission(): Promise<boolean> {
    if (OpenTarnApi.checkPermission(MICROPHONE)) return true
    const notes = MVCMgr.inputCacheProxy
    if (notes.hasRequestedMicPermission) {
      GameTextTipsMgr.getInstance().createBlack('请前往手机设置中打开麦克风权限')
      return false
    }
    const granted = await new Promise<boolean>((resolve) => OpenTarnApi.requestPermission(MICROPHONE, resolve))
    notes.hasRequestedMicPermission = true
    return granted
  }

  // --- whom he hears

  /** true: blocked. */
  checkMuteStatus(me: VoiceUserStatus | null, other: VoiceUserStatus): boolean {
    if (!me) return false
    if (me.shieldList?.includes(String(other.userID))) return true
    return !this.teamMates.has(other) && !hearsStranger(me, other)
  }

  muteOtherUsers(me: VoiceUserStatus): void {
    for (const other of this.users) if (String(other.userID) !== String(me.userID)) this.decide(me, other)
  }

  private decide(me: VoiceUserStatus | null, other: VoiceUserStatus): void {
    OpenTarnApi.muteRemoteAudioStream(other.userID, this.checkMuteStatus(me, other))
  }

  // --- who is speaking

  updateStreamLv(): void {
    this.clearTimer()
    this.levelTimer = timers.every(() => this.getRecvStreamLevel(), LEVEL_PERIOD)
  }

  async getRecvStreamLevel(): Promise<void> {
    // Kept here, because a new record is made when the polling stops; late answers then change only the old one.
    const levels = this.streamLvObj
    try {
      for (const { userID } of this.users) levels[userID] = await OpenTarnApi.getRecvStreamLevel(String(userID))
    } catch (error) {
      console.error(error)
    }
    MVCMgr.facade.sendNotification(MainNotes.AGORA_UPDATE_STREAM_LEVEL)
  }

  clearTimer(): void {
    this.streamLvObj = {}
    timers.clear(this.levelTimer)
    this.levelTimer = 0
    MVCMgr.facade.sendNotification(MainNotes.AGORA_UPDATE_STREAM_LEVEL)
  }
}

/** Spectators have no voice, and new players get it after their first games. */
function hasVoice(): boolean {
  const games = GlobalValue.userInfo?.getModeData(GameModeID.free).humanNomalCnt ?? 0
  return !GlobalValue.isAudience && games >= GlobalDefine.newPlayerMatchCnt
}
