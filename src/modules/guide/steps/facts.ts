/** What steps ask about the player and his battle. */

import type { BattleGuideMgr } from '#battle/extras/guide/BattleGuideMgr'
import type { DirectorStep } from '#battle/extras/guide/DirectorStep'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { EquipModel } from '#models/EquipModel'
import type { StepParam } from '#modules/guide/steps/Step'
import { CMD } from '#net/CMD'
import type { Notification } from '#platform/notify/Notification'

/** Changes the running battle for a tutorial; undefined outside a battle. An import would add the battle's code to the tutorial's download. */
export function director(): BattleGuideMgr | undefined {
  return (GlobalValue.guideCreator as { guideMgr?: BattleGuideMgr } | undefined)?.guideMgr
}

/** The director reads only its own fields of a step. */
export function forDirector(param: StepParam): DirectorStep {
  return param as DirectorStep
}

/** Also true before the first connection. */
export function isOnline(): boolean {
  return CMD.instance.clientPomelo?.isConnected() ?? true
}

export function isInBattle(): boolean {
  return GlobalValue.userInfo.isInBattle || ModuleMgr.moduleIsOpen(UIDefine.BattleModule)
}

export function isRunning(moduleId: string | undefined): boolean {
  return !!moduleId && !!MVCMgr.facade.retrieveMediator(UIDefine.getModuleMediator(moduleId))
}

/** The player is still in the queue for a match. */
export function waitsForMatch(): boolean {
  return ModuleMgr.isWanted(UIDefine.MsgMatchWait)
}

export function opensLobby({ name, body }: Notification): boolean {
  return name === MainNotes.MODULE_OPEN_COMPLETE && body === UIDefine.HudMain
}

/**
 * Whether the player is in the lobby without a match: it has opened, or the screens above it have closed without one. After a lost connection the lobby
 * may also open for a moment although the match is about to begin.
 */
export function isBackInLobby(note: Notification): boolean {
  if (GlobalValue.userInfo.isInBattle) return false
  if (opensLobby(note)) return true
  // The room's screen may have been about to come back when the connection was lost.
  if (note.name === MainNotes.CLIENT_POMELO_RECONET_SUCCESS) return ModuleMgr.moduleIsOpen(UIDefine.HudMain) && !ModuleMgr.moduleIsOpen(UIDefine.RoomModule)
  if (note.name !== MainNotes.MODULE_CLOSED || !ModuleMgr.moduleIsOpen(UIDefine.HudMain)) return false
  if (note.body === UIDefine.MsgMatchWait) return !ModuleMgr.moduleIsOpen(UIDefine.RoomModule)
  // With a room, its screen comes after that of the matching.
  return note.body === UIDefine.RoomModule || (note.body === UIDefine.BattleLoadModule && !MVCMgr.roomProxy.roomId)
}

export function ownsRole(roleId = 0): boolean {
  return MVCMgr.roleProxy.hasRole(roleId)
}

function wearsEquipment(roleId: number): boolean {
  return EquipModel.inst.getEquippedRidListByRoleID(roleId).length > 0
}

/** Whether the lesson about the ghost's equipment can be skipped. */
export function checkGhostHasEquip({ roleId = 0, itemId = 0 }: StepParam): boolean {
  if (!ownsRole(roleId) || MVCMgr.itemProxy.getCanItemTotalAmount(itemId) === 0) return true
  return wearsEquipment(roleId) || MVCMgr.roleProxy.getGhostRoleList().some(({ id }) => wearsEquipment(id))
}

/** Whether the lesson about the human's equipment can be skipped. */
export function checkHumanHasEquip({ roleId = 0 }: StepParam): boolean {
  return !ownsRole(roleId) || wearsEquipment(roleId) || !MVCMgr.roleProxy.getRoleInfo(roleId)?.canWearMore
}

export function hasBox({ boxId }: StepParam): boolean {
  return Object.values(GlobalValue.userInfo.boxList ?? {}).some((box) => box?.id === boxId)
}
