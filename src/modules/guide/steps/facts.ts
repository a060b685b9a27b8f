/** What steps ask about the player and his battle. */

import type { BattleGuideMgr } from '#battle/extras/guide/BattleGuideMgr'
import type { DirectorStep } from '#battle/extras/guide/DirectorStep'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { EquipModel } from '#models/EquipModel'
import type { StepParam } from '#modules/guide/steps/Step'
import { CMD } from '#net/CMD'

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
  return ModuleMgr.moduleIsOpen(UIDefine.MsgMatchWait) || ModuleMgr.moduleIsOpening(UIDefine.MsgMatchWait)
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
