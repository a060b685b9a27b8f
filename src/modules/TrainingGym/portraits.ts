import { MVCMgr } from '#framework/MVCMgr'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'

export function defaultSkinOf(roleId: number): RoleSkinTypeData | null {
  return RoleSkinConfig.inst.getTypeData(RoleConfig.inst.getTypeData(roleId)?.defaultSkin)
}

/** The player's own roles wear the skins that he has chosen. */
export function skinOf(roleId: number, isOwn: boolean): RoleSkinTypeData | null {
  const role = isOwn ? MVCMgr.roleProxy.getRoleInfo(roleId) : undefined
  return (role?.hasRole && RoleSkinConfig.inst.getTypeData(role.useSkinID, false)) || defaultSkinOf(roleId)
}
