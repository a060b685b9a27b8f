/** The screens for the states of a room. */
import { ClientLogEnum, RoomSubId } from '#common/define/ClientLogEnum'
import { GameModeID } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { RoomInfo } from '#models/vo/rooms'
import { CMD } from '#net/CMD'
import { SCREEN_OF_TYPE } from '#session/battle/loadingScreens'
import { closeIfOpen } from '#session/closeIfOpen'

/** Does nothing for battle types without a loading screen, which load behind the plain bar. */
export function openLoadingScreen(startUpParams: object): void {
  const id = SCREEN_OF_TYPE[MVCMgr.roomProxy.battleType]
  if (id) ModuleMgr.openModule(id, true, startUpParams)
}

/** Shows the room's screen. If the player is in the lobby and keeps the seat, shows the bar that leads back to the room. */
export function showRoom(roomInfo: RoomInfo): void {
  if (MVCMgr.roomProxy.pauseRoom) {
    showBackBar()
    return
  }
  closeIfOpen(UIDefine.BackRoom)
  if (ModuleMgr.moduleIsOpen(UIDefine.RoomModule)) reportRoomScreens(RoomSubId.ROOM_SUB_3, { roomInfo })
  // Queued, because the queue may still have to close the old room's screen, which is the same module.
  ModuleMgr.syncOpenModule(UIDefine.RoomModule)
}

export function showBackBar(): void {
  if (!ModuleMgr.moduleIsOpen(UIDefine.BackRoom)) openOverLobby(UIDefine.BackRoom)
}

/** Shows the room again, or the lobby for a beginner, whose first rooms match without being shown. */
export function showAfterCancel(): void {
  if (MVCMgr.roomProxy.pauseRoom) {
    showBackBar()
    return
  }
  const { userInfo } = GlobalValue
  const isBeginner = !userInfo.isNewPlayer() && userInfo.getModeData(GameModeID.free).humanNomalCnt < GlobalDefine.newPlayerMatchCnt
  openUnlessOpen(isBeginner ? UIDefine.HudMain : UIDefine.RoomModule)
}

/** Opens the lobby first if it isn't open, because it would cover the module if it opened later. */
export function openOverLobby(id: string): void {
  if (!ModuleMgr.moduleIsOpen(UIDefine.HudMain)) ModuleMgr.syncOpenModule(UIDefine.HudMain)
  ModuleMgr.syncOpenModule(id)
}

export function openUnlessOpen(id: string): void {
  if (!ModuleMgr.moduleIsOpen(id)) ModuleMgr.openModule(id)
}

// --- inconsistent states are reported to the operators and not shown to the player

export function reportRoom(subId: RoomSubId, memo: object): void {
  CMD.instance.clientErrorLog(ClientLogEnum.ROOM_ERROR, memo, subId)
}

/** Reports the fault together with where the room was entered from. */
export function reportRoomScreens(subId: RoomSubId, memo: object): void {
  reportRoom(subId, { ...memo, roomBackIsOpenSelectMode: GlobalValue.roomBackIsOpenSelectMode })
}
