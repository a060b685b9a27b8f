import { FUNCTION_SWITCH, GameModeID, MicroStatus, VoiceType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { isMe, isSameUser } from '#common/users'
import { GlobalDefine } from '#framework/GlobalDefine'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MICROPHONE } from '#framework/host/Permissions'
import { MVCMgr } from '#framework/MVCMgr'
import { isSwitchedOff } from '#framework/ui/featureSwitches'
import { Toasts } from '#framework/ui/Toasts'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { VoiceRoom } from '#services/voice/RoomSwitcher'
import { RoomSwitcher } from '#services/voice/RoomSwitcher'
import type { UserId, VoiceStatusPush, VoiceUser, VoiceUserStatus, VoiceUsers } from '#services/voice/records'
import { hearsStranger } from '#services/voice/records'

const LEVEL_INTERVAL_MS = 1000

/**
 * The voice chat of the player's team room or battle: who is in it, whom he hears, who is speaking.
 * `Camps` holds the players who have changed their camp.
 */
export abstract class VoiceRules<Camps> {
  /** The player's own settings. They stay when he leaves a room, and are sent with the request for the next one. */
  selfRadioStatus: MicroStatus | 0 = MicroStatus.Camp
  selfMicroStatus: MicroStatus | 0 = MicroStatus.Mute
  /** Levels by user id; anything but 0 means that the user is speaking. */
  streamLvObj: Record<string, number> = {}

  private users: VoiceUserStatus[] = []
  private readonly teamMates = new Set<VoiceUserStatus>()
  private readonly rooms = new RoomSwitcher()
  private lastRoom: VoiceRoom | null = null
  private levelTimer: TimerId = 0
  /** Counts changes of the speaker. A change that waits for the service compares it, and ends if there has been another one. */
  private speakerChanges = 0

  /** Fills the fields of a new record that the server doesn't send. */
  protected abstract completeRecord(record: VoiceUserStatus, user: VoiceUser, camps: Camps | undefined): void

  // --- the room

  async joinChannel(roomId: string | number, token: string, _userId?: UserId): Promise<void> {
    if (!hasVoice()) return
    this.lastRoom = { id: roomId, token }
    await this.enter(this.lastRoom)
  }

  async reJoinChannel(): Promise<void> {
    const room = this.lastRoom
    if (!hasVoice() || !room?.id || !room.token || this.rooms.isSettled) return
    await this.enter(room)
    // Changes of the microphone that were made outside of the room haven't reached the service.
    OpenTarnApi.muteLocalAudio(this.selfMicroStatus === MicroStatus.Mute)
  }

  /** Also for spectators: they may have been in a room before. */
  async leaveChannel(): Promise<void> {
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
    if (this.rooms.isSettled && !this.levelTimer) this.updateStreamLv()
  }

  private async enter(room: VoiceRoom): Promise<void> {
    await this.rooms.switchTo(room)
    if (this.rooms.isTarget(room)) this.updateStreamLv()
  }

  private leave(): Promise<void> {
    this.speakerChanges++
    this.clearTimer()
    return this.rooms.switchTo(null)
  }

  // --- who is in the room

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
      microStatus: skipStatuses ? 0 : this.microphoneOf(user),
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
    return this.users.find((user) => isSameUser(user.userID, userId)) ?? null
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

  /** `isAnswer`: the server has confirmed a change of this user's microphone. */
  updateUserStatus(user: VoiceUser, roomId: UserId = 0, isAnswer = false): void {
    if (GlobalValue.isAudience) return
    const me = this.getMyVoiceData()
    let record = this.getUserData(user.userID)
    if (!record) {
      record = this.initVoiceData(user, true, roomId)
      this.addTeamMate(me, record)
    }
    const { camp, loudspeakerStatus: radioStatus = 0 } = user
    const microStatus = this.microphoneOf(user, isAnswer)
    const shieldList = user.shieldList?.map(String) ?? []
    const campChanged = camp !== record.camp
    const microphoneChanged = microStatus !== record.microStatus
    const hearingChanged = radioStatus !== record.radioStatus || shieldList.join() !== (record.shieldList ?? []).join()
    Object.assign(record, { camp, microStatus, radioStatus, shieldList })
    if (record === this.getMyVoiceData()) {
      if (campChanged || hearingChanged) this.selfRadioChange(record)
      if (microphoneChanged) this.selfMicroChange(record)
    } else if (campChanged || microphoneChanged) this.updateMuting(me, record)
  }

  voiceStatusChange({ userID, voiceType, status, shieldList }: VoiceStatusPush): void {
    this.changeUser(userID, {
      ...(voiceType === 'microphone' && { microphoneStatus: status }),
      ...(voiceType === 'loudspeaker' && { loudspeakerStatus: status }),
      ...(shieldList && { shieldList }),
    })
  }

  /** Changes the record of a user who has one; its other fields stay. */
  protected changeUser(userID: UserId, change: Partial<VoiceUser>): void {
    const record = this.getUserData(userID)
    if (!record) return
    const { camp, microStatus, radioStatus, shieldList } = record
    const isAnswer = change.microphoneStatus !== undefined
    this.updateUserStatus({ userID, camp, microphoneStatus: microStatus, loudspeakerStatus: radioStatus, shieldList, ...change }, 0, isAnswer)
  }

  // --- the player's speaker and microphone

  /**
   * Only the answer to his own tap opens the player's microphone. The records of rooms and battles can close it, but may be older than his last tap
   * somewhere else.
   */
  private microphoneOf({ userID, microphoneStatus = MicroStatus.Mute }: VoiceUser, isAnswer = false): MicroStatus {
    const staysClosed = isMe(userID) && (GlobalValue.userInfo.checkGagSpeak() || (!isAnswer && this.selfMicroStatus === MicroStatus.Mute))
    return staysClosed ? MicroStatus.Mute : microphoneStatus
  }

  /** The player has been gagged. */
  closeMicrophone(): void {
    const me = this.getMyVoiceData()
    this.selfMicroStatus = MicroStatus.Mute
    if (!me) return
    me.microStatus = MicroStatus.Mute
    this.selfMicroChange(me)
  }

  async selfRadioChange(me: VoiceUserStatus | null): Promise<void> {
    if (!me) return
    const change = ++this.speakerChanges
    this.selfRadioStatus = me.radioStatus
    MVCMgr.facade.sendNotification(MainNotes.AGORA_STATUS_CHANGE, VoiceType.Radio)
    if (me.radioStatus === MicroStatus.Mute) {
      this.leave()
      OpenTarnApi.muteAllRemoteAudio(true)
      return
    }
    if (!isSwitchedOff(FUNCTION_SWITCH.GAME_VOICE)) await this.reJoinChannel()
    // Joins even if that switch is off, because it is only for battles, and team rooms keep their voice chat.
    if (change === this.speakerChanges) await this.reJoinChannel()
    if (change !== this.speakerChanges) return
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
    const inputCache = MVCMgr.inputCacheProxy
    if (inputCache.hasRequestedMicPermission) {
      Toasts.show('请前往手机设置中打开麦克风权限')
      return false
    }
    const granted = await new Promise<boolean>((resolve) => OpenTarnApi.requestPermission(MICROPHONE, resolve))
    inputCache.hasRequestedMicPermission = true
    return granted
  }

  // --- whom he hears

  /** Whether the player doesn't hear the other one. */
  checkMuteStatus(me: VoiceUserStatus | null, other: VoiceUserStatus): boolean {
    if (!me) return false
    if (me.shieldList?.includes(String(other.userID))) return true
    return !this.teamMates.has(other) && !hearsStranger(me, other)
  }

  muteOtherUsers(me: VoiceUserStatus): void {
    for (const other of this.users) if (!isSameUser(other.userID, me.userID)) this.updateMuting(me, other)
  }

  private updateMuting(me: VoiceUserStatus | null, other: VoiceUserStatus): void {
    OpenTarnApi.muteRemoteAudioStream(other.userID, this.checkMuteStatus(me, other))
  }

  // --- who is speaking

  updateStreamLv(): void {
    this.clearTimer()
    this.levelTimer = timers.every(() => this.getRecvStreamLevel(), LEVEL_INTERVAL_MS)
  }

  async getRecvStreamLevel(): Promise<void> {
    // `clearTimer` replaces the record. Answers that come later must not change the new one.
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
