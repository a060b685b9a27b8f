import { above } from '#common/above'
import { FUNCTION_SWITCH, GameModeID, MicroStatus } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { RoomProxy } from '#models/RoomProxy'

/** Takes a seated player into the voice channel of the room. Custom rooms have none. */
export async function joinRoomVoice(room: RoomProxy): Promise<void> {
  const voice = above.AgoraReMgr?.instance
  const own = room.myRoomMemberVo
  if (!voice || !own) return
  const { userInfo } = GlobalValue
  if (userInfo.gmFunctionSwitch[FUNCTION_SWITCH.ROOM_VOICE]) {
    voice.selfRadioStatus = voice.selfMicroStatus = MicroStatus.Mute
    // With records of users the service would enter the last channel again.
    void voice.leaveChannel()
    return
  }
  // The service makes its records from the members, and would switch the microphone on again.
  if (userInfo.checkGagSpeak()) own.microphoneStatus = voice.selfMicroStatus = MicroStatus.Mute
  const isSilent = () => room.mode === GameModeID.customRoom
  if (isSilent()) return
  await voice.joinChannel(room.voiceID, own.agoraToken ?? '', userInfo.userID)
  // The player can have changed the room meanwhile.
  if (!isSilent()) voice.initUsersStatus([...room.allUserDic.values()], room.roomId)
}
