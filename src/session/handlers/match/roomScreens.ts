/** The screens for the states of a room. */

import { ClientLogEnum, RoomSubId } from '#common/define/ClientLogEnum'
import { GameModeID, InvitePageType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { RoomProxy } from '#models/RoomProxy'
import type { RoomInfo } from '#models/vo/rooms'
import { CMD } from '#net/CMD'
import { replaceIfMissing, SCREEN_OF_TYPE } from '#session/battle/loadingScreens'
import { closeIfOpen } from '#session/closeIfOpen'
import { SelectModeConfig } from '#tables/readers/SelectModeConfig'

/** Does nothing for battle types without a loading screen, which load behind the plain bar. */
export function openLoadingScreen(startUpParams: object): void {
  const id = SCREEN_OF_TYPE[MVCMgr.roomProxy.battleType]
  if (!id) return
  replaceIfMissing(id)
  ModuleMgr.openModule(id, true, startUpParams)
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

/**
 * No match has come of the matching: shows the room again, or the lobby for a beginner, whose own first rooms match without being shown. Nothing is
 * shown over a battle that has opened already, or over a room that is still open.
 */
export function showAfterCancel(leaveRoom: () => void): void {
  if (ModuleMgr.moduleIsOpen(UIDefine.BattleModule) || ModuleMgr.moduleIsOpen(UIDefine.RoomModule)) return
  const { ownerID, pauseRoom, matchExitBtnFlag } = MVCMgr.roomProxy
  if (pauseRoom) {
    showBackBar()
    return
  }
  const { userInfo } = GlobalValue
  const isGuest = !!ownerID && !isMe(ownerID)
  const isBeginner = !isGuest && !userInfo.isNewPlayer() && userInfo.getModeData(GameModeID.free).humanNomalCnt < GlobalDefine.newPlayerMatchCnt
  if (isBeginner) openUnlessOpen(UIDefine.HudMain)
  // He may have stepped out before the search, and left the voice channel to watch a match.
  else ModuleMgr.openModule(UIDefine.RoomModule, true, { backRoom: true })
  if (!isBeginner || !matchExitBtnFlag) return
  // There is no way back into a room that searches by itself, and after the next lost connection it would do so again.
  GlobalValue.roomBackIsOpenSelectMode = false
  leaveRoom()
}

/** Opens the lobby first if it isn't open, because it would cover the module if it opened later. */
export function openOverLobby(id: string): void {
  if (!ModuleMgr.moduleIsOpen(UIDefine.HudMain)) ModuleMgr.syncOpenModule(UIDefine.HudMain)
  ModuleMgr.syncOpenModule(id)
}

export function openUnlessOpen(id: string): void {
  if (!ModuleMgr.moduleIsOpen(id)) ModuleMgr.openModule(id)
}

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
 * be opened. Only a player who has gone to the lobby has closed it himself; a second close might then hit the room that he enters next. He also stays with
 * what he does there.
 */
function queueReturn(mode: number, isInLobby: boolean): void {
  if (GlobalValue.roomBackIsOpenSelectMode && !isInLobby) {
    const selectModeId = SelectModeConfig.inst.getModeTDByGameModeID(mode)?.id
    ModuleMgr.syncOpenModule(UIDefine.SelectMode, false, { selectModeId })
  }
  if (!isInLobby || ModuleMgr.isWanted(UIDefine.RoomModule)) ModuleMgr.syncCloseModule(UIDefine.RoomModule)
}

// --- inconsistent states are reported to the operators and not shown to the player

export function reportRoom(subId: RoomSubId, memo: object): void {
  CMD.instance.clientErrorLog(ClientLogEnum.ROOM_ERROR, memo, subId)
}

/** Reports the fault together with where the room was entered from. */
export function reportRoomScreens(subId: RoomSubId, memo: object): void {
  reportRoom(subId, { ...memo, roomBackIsOpenSelectMode: GlobalValue.roomBackIsOpenSelectMode })
}
