import { above } from '#common/above'
import type { AUDIENCE_TYPE } from '#common/define/Enums'
import { AUDIENCE_ENTRY_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import { refused } from '#net/reply'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { firstSubFile, serverSeconds } from '#widgets/features/watchLive'

/** false: the server has refused, most likely because the battle is over. */
export async function watchFriend({ userID, battleWatchTime }: { userID: string; battleWatchTime?: number }, from: AUDIENCE_TYPE): Promise<boolean> {
  // The chat opens over a room, too.
  if (MVCMgr.roomProxy.pauseRoom || ModuleMgr.moduleIsOpen(UIDefine.RoomModule)) {
    Toasts.show('你当前在房间里，无法回放')
    return true
  }
  const tv = AudienceTvHandler.instance
  const reply = await tv.enterRoom(userID, AUDIENCE_ENTRY_TYPE.FRIEND)
  if (refused(reply)) return false
  const watch = (url: string) => above.RecordPlayer?.inst.watchSubRecord(url, firstSubFile(serverSeconds(), battleWatchTime), from)
  if (refused(await tv.getVideoUrl(reply.data.videoId, userID, null, watch))) tv.exitAudience()
  return true
}
