import { RoomSubId } from '#common/define/ClientLogEnum'
import { InvitePageType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { RoomProxy } from '#models/RoomProxy'
import { closeIfOpen } from '#session/closeIfOpen'
import { reportRoomScreens } from '#session/handlers/match/roomScreens'
import { SelectModeConfig } from '#tables/readers/SelectModeConfig'

/** Closes the room's screens after the player has left it, and returns to where the room was entered from. `info` is only for reports. */
export function closeRoomScreens({ mode, pauseRoom }: RoomProxy, info: object): void {
  if (ModuleMgr.moduleIsOpen(UIDefine.HudMain)) queueReturn(mode, pauseRoom)
  else if (ModuleMgr.moduleIsOpen(UIDefine.BattleModule)) reportRoomScreens(RoomSubId.ROOM_SUB_4, { info })
  else {
    ModuleMgr.syncOpenModule(UIDefine.HudMain)
    queueReturn(mode, pauseRoom)
  }
  closeIfOpen(UIDefine.BackRoom)
  if (ModuleMgr.subModuleIsOpen(UIDefine.Invite, 'type', InvitePageType.Send)) ModuleMgr.closeModule(UIDefine.Invite)
  if (ModuleMgr.moduleIsOpen(UIDefine.RoomModule)) reportRoomScreens(RoomSubId.ROOM_SUB_5, { info })
}

/**
 * The room's screen goes last, so that there is never an empty screen between the two. It is always queued, because it may still be waiting there to
 * be opened. Only a player who has gone to the lobby has closed it himself; closing it again would also close what he has opened since.
 */
function queueReturn(mode: number, isInLobby: boolean): void {
  if (GlobalValue.roomBackIsOpenSelectMode) {
    const selectModeId = SelectModeConfig.inst.getModeTDByGameModeID(mode)?.id
    ModuleMgr.syncOpenModule(UIDefine.SelectMode, false, { selectModeId })
  }
  const isClosed = isInLobby && !ModuleMgr.moduleIsOpen(UIDefine.RoomModule) && !ModuleMgr.moduleIsOpening(UIDefine.RoomModule)
  if (!isClosed) ModuleMgr.syncCloseModule(UIDefine.RoomModule)
}
