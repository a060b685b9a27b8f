import type { AUDIENCE_TYPE } from '#common/define/Enums'
import { AUDIENCE_ENTRY_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import { isAccepted } from '#net/reply'
import { watchLive } from '#widgets/features/watchLive'

/** false after a refusal, most likely because the battle is over. */
export async function watchFriend({ userID }: { userID: string }, from: AUDIENCE_TYPE): Promise<boolean> {
  // The chat also opens over a room, and over the results of a battle, which is still open below them.
  if (MVCMgr.roomProxy.pauseRoom || [UIDefine.RoomModule, UIDefine.BattleModule].some((id) => ModuleMgr.moduleIsOpen(id))) {
    Toasts.show('你当前在房间里，无法回放')
    return true
  }
  const room = await watchLive({ userID }, from, AUDIENCE_ENTRY_TYPE.FRIEND)
  return !room || isAccepted(room)
}
