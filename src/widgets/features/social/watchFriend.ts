import type { AUDIENCE_TYPE } from '#common/define/Enums'
import { AUDIENCE_ENTRY_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import { isAccepted } from '#net/reply'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { watchJoining } from '#session/rules/joining'
import { beginToWatch, leaveAudienceRoom, playLive } from '#widgets/features/watchLive'

/** false after a refusal, most likely because the battle is over. */
export async function watchFriend({ userID, battleWatchTime }: { userID: string; battleWatchTime?: number }, from: AUDIENCE_TYPE): Promise<boolean> {
  // The chat also opens over a room, and over the results of a battle, which is still open below them.
  if (MVCMgr.roomProxy.pauseRoom || [UIDefine.RoomModule, UIDefine.BattleModule].some((id) => ModuleMgr.moduleIsOpen(id))) {
    Toasts.show('你当前在房间里，无法回放')
    return true
  }
  const hasJoined = watchJoining()
  const isLatest = beginToWatch(userID)
  if (!isLatest) return true
  const reply = await AudienceTvHandler.instance.enterRoom(userID, AUDIENCE_ENTRY_TYPE.FRIEND)
  const hasEntered = isAccepted(reply)
  if (!isLatest()) return hasEntered
  // After a refusal the player may still be in the room of the battle that he has tapped before.
  if (!hasEntered || hasJoined()) leaveAudienceRoom()
  else await playLive({ userID }, reply.data?.videoId, battleWatchTime, from, isLatest)
  return hasEntered
}
