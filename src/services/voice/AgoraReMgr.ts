/*
 * Keeps one shared set of voice rules, made on first access, in which a camp given in `camps`
 * replaces the one in a user's own data. Camp changes and muting run through the inherited
 * methods, so the user records there stay the only state.
 */
import { above } from '#common/above'
import { MicroStatus } from '#common/define/Enums'
import { app } from '#platform/engine/App'
import type { UserId, VoiceUser, VoiceUserStatus } from '#services/voice/records'
import { VoiceRules } from '#services/voice/VoiceRules'

/** By user id. */
type NewCamps = Readonly<Record<UserId, { camp: number }>>

/** The game's voice rooms. */
export class AgoraReMgr extends VoiceRules<NewCamps> {
  private static _instance: AgoraReMgr | undefined

  static get instance(): AgoraReMgr {
    AgoraReMgr._instance ??= new AgoraReMgr()
    return AgoraReMgr._instance
  }

  userCampChange(userId: UserId, camp: number): void {
    this.changeUser(userId, { camp })
  }

  /** Browsers: speaker and microphone off, without asking the server. */
  async h5LeaveRoom(): Promise<void> {
    const me = this.getMyVoiceData()
    if (app.isNative || !me) return
    // Both fields are set before the calls below, because those read the record: a muted speaker
    // makes `selfRadioChange` leave the room.
    me.microStatus = MicroStatus.Mute
    me.radioStatus = MicroStatus.Mute
    await this.selfRadioChange(me)
    this.selfMicroChange(me)
  }

  protected completeRecord(record: VoiceUserStatus, user: VoiceUser, camps: NewCamps | undefined): void {
    // With camps `{ 7: { camp: 2 } }`, user 7 gets camp 2 even if his data says 1. A camp of 0
    // counts too, since only null and undefined fall through.
    record.camp = camps?.[user.userID]?.camp ?? user.camp
  }
}

declare module '#common/above' {
  interface Above {
    AgoraReMgr: typeof AgoraReMgr
  }
}
above.AgoraReMgr = AgoraReMgr
