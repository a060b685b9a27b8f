/** Targets of buttons that several pages have, and what these pages listen for. */
import { RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'

/** false: the player has no ghost, or its tutorial before him, and is shown that instead. */
export function mayPlayGhost(): boolean {
  const { userInfo } = GlobalValue
  if (MVCMgr.roleProxy.getRoleListByType(RoleType.GHOST, TypeDefine.USE_TYPE_HAS_ROLE).length === 0) ModuleMgr.openModule(UIDefine.NoGhost)
  else if (!userInfo.isNewPlayer() && userInfo.isGhostGuide()) ModuleMgr.openModule(UIDefine.GetHongYueModule, false)
  else return true
  return false
}

/** The equipment of the first of these roles that wears something to raise; else that of the first. */
export function openUpgradableRole(roleIds: readonly (number | undefined)[]): void {
  ModuleMgr.openModule(UIDefine.RoleEquip, true, { gotoRoleId: roleIds.find(wearsUpgradable) ?? roleIds[0] })
}

function wearsUpgradable(roleId: number | undefined): boolean {
  const worn = Object.values((roleId && MVCMgr.roleProxy.getRoleInfo(roleId)?.equipList) || {})
  return worn.some((rid) => MVCMgr.itemProxy.getItemInfoByRid(rid)?.itemTypeData.nextID)
}

export function openSkillVideo(roleID: number, skillID?: number): void {
  ModuleMgr.openModule(UIDefine.RoleSkillVideo, false, { roleID, skillID })
}

/** For `data` of USER_DATA_UPDATE: stars have changed, be it to none. */
export function bringsStars(data: object): boolean {
  return ['humanStar', 'ghostStar', 'modeData'].some((field) => field in data)
}
