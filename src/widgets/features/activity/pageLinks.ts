/** Screens that buttons of several pages lead to, and a question about notifications that several pages ask. */
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'

/** Opens the equipment of the first of these roles that wears something to upgrade, else that of the first role. */
export function openRoleToUpgrade(roleIds: readonly (number | undefined)[]): void {
  ModuleMgr.openModule(UIDefine.RoleEquip, true, { gotoRoleId: roleIds.find(wearsUpgradable) ?? roleIds[0] })
}

function wearsUpgradable(roleId: number | undefined): boolean {
  const worn = Object.values((roleId && MVCMgr.roleProxy.getRoleInfo(roleId)?.equipList) || {})
  return worn.some((rid) => MVCMgr.itemProxy.getItemInfoByRid(rid)?.itemTypeData.nextID)
}

export function openSkillVideo(roleID: number, skillID?: number): void {
  ModuleMgr.openModule(UIDefine.RoleSkillVideo, false, { roleID, skillID })
}

/** Whether `data` of USER_DATA_UPDATE holds a change of the player's stars. */
export function hasNewStars(data: object): boolean {
  return ['humanStar', 'ghostStar', 'modeData'].some((field) => field in data)
}
