import { above } from '#common/above'
import { FUNCTION_SWITCH, GameModeID, MicroStatus } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { isSwitchedOff } from '#framework/ui/featureSwitches'
import type { RoomProxy } from '#models/RoomProxy'

/** Takes the player into the voice channel of the room. If it has none for him, he only leaves the one that he was in. */
export async function joinRoomVoice(room: RoomProxy): Promise<void> {
  const voice = above.AgoraReMgr?.instance
  if (!voice) return
  if (isSwitchedOff(FUNCTION_SWITCH.ROOM_VOICE)) voice.selfRadioStatus = voice.selfMicroStatus = MicroStatus.Mute
  if (!hasRoomVoice(room)) {
    void voice.leaveChannel()
    return
  }
  await voice.joinChannel(room.voiceID, room.myRoomMemberVo?.agoraToken ?? '', GlobalValue.userInfo.userID)
  // The player can have changed the room meanwhile.
  if (hasRoomVoice(room)) voice.initUsersStatus([...room.allUserDic.values()], room.roomId)
}

/** Not in custom rooms, and not for spectators. The voice manager must get no records of users then, or it would enter the last channel again. */
export function hasRoomVoice(room: RoomProxy): boolean {
  return room.mode !== GameModeID.customRoom && !!room.myRoomMemberVo && !isSwitchedOff(FUNCTION_SWITCH.ROOM_VOICE)
}
