import { MicroStatus } from '#common/define/Enums'

/** Always compared as text, because servers send both. */
export type UserId = string | number

/** A member of a room or a role of a battle, as the server sends it. */
export interface VoiceUser {
  userID: UserId
  camp?: number
  roleType?: number
  microphoneStatus?: number
  loudspeakerStatus?: number
  shieldList?: readonly UserId[] | null
  roomID?: UserId
}

/** A list, or a map by user id. */
export type VoiceUsers = readonly VoiceUser[] | ReadonlyMap<UserId, VoiceUser> | Readonly<Record<UserId, VoiceUser>>

export interface VoiceUserStatus {
  userID: UserId
  camp: number | undefined
  roleType?: number
  microStatus: MicroStatus | 0
  radioStatus: MicroStatus | 0
  /** Users whom the player doesn't want to hear. */
  shieldList?: string[]
  /** The team room that he came from; 0: none. */
  roomID?: UserId
}

/** Body of "MSG_VOICE_STATUS_CHANGE". */
export interface VoiceStatusPush {
  userID: UserId
  voiceType?: string
  status?: number
  shieldList?: readonly UserId[] | null
}

/** Whether `listener` hears a player who isn't his teammate and whom he hasn't shielded. */
export function hearsStranger(listener: VoiceUserStatus, speaker: VoiceUserStatus): boolean {
  const sameCamp = listener.camp === speaker.camp
  switch (listener.radioStatus) {
    case MicroStatus.All:
      return sameCamp ? speaker.microStatus !== MicroStatus.Team : speaker.microStatus === MicroStatus.All
    case MicroStatus.Camp:
      return sameCamp && speaker.microStatus !== MicroStatus.Team
    case MicroStatus.Team:
      return false
    default:
      // A player whose speaker is off leaves the voice room, so nobody has to be blocked.
      return true
  }
}
