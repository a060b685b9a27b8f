import { RoleType } from '#common/define/Enums'
import { Log } from '#common/Log'
import type { UserId, VoiceUser, VoiceUserStatus } from '#services/voice/records'
import { VoiceRules } from '#services/voice/VoiceRules'

/** The same voice rooms for rules under which only ghosts change sides, and only to the humans. No mode uses it at present. */
export class AgoraMgr extends VoiceRules<readonly UserId[]> {
  private static _instance: AgoraMgr | undefined

  static get instance(): AgoraMgr {
    AgoraMgr._instance ??= new AgoraMgr()
    return AgoraMgr._instance
  }

  userCampChange(userId: UserId, roleType: RoleType, camp: number): void {
    if (roleType === RoleType.HUMAN) Log.i('AgoraMgr', 'a human keeps his camp', userId)
    else this.changeUser(userId, { camp })
  }

  protected completeRecord(record: VoiceUserStatus, user: VoiceUser, withHumans: readonly UserId[] = []): void {
    record.roleType = user.roleType
    if (withHumans.map(String).includes(String(user.userID))) record.camp = RoleType.HUMAN
  }
}
