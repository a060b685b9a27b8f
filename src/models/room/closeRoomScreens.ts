import { RoomSubId } from '#common/define/ClientLogEnum'
import { InvitePageType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { closeIfOpen } from '#session/closeIfOpen'
import { reportRoomScreens } from '#session/handlers/match/roomScreens'
import { SelectModeConfig } from '#tables/readers/SelectModeConfig'

/** Closes the room's screens after the player has left it, and returns to where the room was entered from. `info` is only for reports. */
export function closeRoomScreens(mode: number, info: object): void {
  const hasLobby = ModuleMgr.moduleIsOpen(UIDefine.HudMain)
  const isInBattle = !hasLobby && ModuleMgr.moduleIsOpen(UIDefine.BattleModule)
  // Not reported during the results, because the player may leave the room to watch the replay.
  if (isInBattle && !GlobalValue.isInSettlement) reportRoomScreens(RoomSubId.ROOM_SUB_4, { info })
  if (!isInBattle) {
    if (!hasLobby) ModuleMgr.syncOpenModule(UIDefine.HudMain)
    queueReturn(mode)
  }
  closeIfOpen(UIDefine.BackRoom)
  if (ModuleMgr.subModuleIsOpen(UIDefine.Invite, 'type', InvitePageType.Send)) ModuleMgr.closeModule(UIDefine.Invite)
  // Outside a battle the room's screen may still be open here, because closing it is queued.
  if (isInBattle && ModuleMgr.moduleIsOpen(UIDefine.RoomModule)) reportRoomScreens(RoomSubId.ROOM_SUB_5, { info })
}

/**
 * The room's screen goes last, so that there is never an empty screen between the two. It is always queued, because it may still be waiting there to
 * be opened.
 */
function queueReturn(mode: number): void {
  if (GlobalValue.roomBackIsOpenSelectMode) {
    const selectModeId = SelectModeConfig.inst.getModeTDByGameModeID(mode)?.id
    ModuleMgr.syncOpenModule(UIDefine.SelectMode, false, { selectModeId })
  }
  ModuleMgr.syncCloseModule(UIDefine.RoomModule)
}
