/** Which screen goes with which state of a room. */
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

/** Other battle types load behind a plain bar. */
export function openLoadingScreen(startUpParams: object): void {
  const id = SCREEN_OF_TYPE[MVCMgr.roomProxy.battleType]
  if (id) ModuleMgr.openModule(id, true, startUpParams)
}

/** The room's own screen, or the bar that leads back to it for a player who has stepped out. */
export function showRoom(roomInfo: RoomInfo): void {
  if (MVCMgr.roomProxy.pauseRoom) {
    showWayBack()
    return
  }
  closeIfOpen(UIDefine.BackRoom)
  if (ModuleMgr.moduleIsOpen(UIDefine.RoomModule)) reportRoomScreens(RoomSubId.ROOM_SUB_3, { roomInfo })
  // Queued behind the way out of the room before, which would close the new room's screen too.
  ModuleMgr.syncOpenModule(UIDefine.RoomModule)
}

export function showWayBack(): void {
  if (!ModuleMgr.moduleIsOpen(UIDefine.BackRoom)) openOverLobby(UIDefine.BackRoom)
}

/** A beginner never saw the room that matched for the first games, and returns to the lobby. Who is in the lobby already stays there. */
export function showAfterCancel(): void {
  if (MVCMgr.roomProxy.pauseRoom) {
    showWayBack()
    return
  }
  const { userInfo } = GlobalValue
  const isBeginner = !userInfo.isNewPlayer() && userInfo.getModeData(GameModeID.free).humanNomalCnt < GlobalDefine.newPlayerMatchCnt
  openUnlessOpen(isBeginner ? UIDefine.HudMain : UIDefine.RoomModule)
}

/** Opens the lobby first if it isn't open, or it would cover the module. */
export function openOverLobby(id: string): void {
  if (!ModuleMgr.moduleIsOpen(UIDefine.HudMain)) ModuleMgr.syncOpenModule(UIDefine.HudMain)
  ModuleMgr.syncOpenModule(id)
}

export function openUnlessOpen(id: string): void {
  if (!ModuleMgr.moduleIsOpen(id)) ModuleMgr.openModule(id)
}

// --- what shouldn't happen is told to the operators, never to the player

export function reportRoom(subId: RoomSubId, memo: object): void {
  CMD.instance.clientErrorLog(ClientLogEnum.ROOM_ERROR, memo, subId)
}

/** Reports the fault together with where the room was entered from. */
export function reportRoomScreens(subId: RoomSubId, memo: object): void {
  reportRoom(subId, { ...memo, roomBackIsOpenSelectMode: GlobalValue.roomBackIsOpenSelectMode })
}
