import { GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import type { RoomInfo } from '#models/vo/rooms'

/** Battle types that the player plays alone. */
const PLAYED_ALONE: readonly unknown[] = [TypeDefine.BATTLE_TYPE_GUIDEGHOST, TypeDefine.BATTLE_TYPE_ATGUIDE, TypeDefine.BATTLE_TYPE_TRY_TO_PLAY]

/** Whether the new room starts matching at once, without its screen. Resets `isAutoMatch`, which was set for this room. */
export function takeAutoMatch(roomInfo: RoomInfo | undefined): boolean {
  const room = MVCMgr.roomProxy
  const wasRequested = room.isAutoMatch && isMe(room.matchUserId)
  room.isAutoMatch = false
  if (wasRequested || (roomInfo && isBeginnersRoom(roomInfo))) {
    room.matchExitBtnFlag = true
    return true
  }
  return PLAYED_ALONE.includes(roomInfo?.battleType)
}

/** A beginner who has followed a friend into his room waits there for him, like everybody else, and begins by himself if the friend has left. */
function isBeginnersRoom({ battleType, mode, camp, ownerUserID, roomID }: RoomInfo): boolean {
  if (battleType !== TypeDefine.BATTLE_TYPE_NORMAL || mode !== GameModeID.free) return false
  if (!isMe(ownerUserID) || roomID === MVCMgr.roomProxy.friendsRoomId) return false
  const { userInfo } = GlobalValue
  const { humanNomalCnt, ghostNomalCnt } = userInfo.getModeData(GameModeID.free)
  if (camp === RoleType.HUMAN) return humanNomalCnt < GlobalDefine.newPlayerMatchCnt
  return camp === RoleType.GHOST && userInfo.isGhostGuide() && ghostNomalCnt < GlobalDefine.ghostPlayerMatchCnt
}
