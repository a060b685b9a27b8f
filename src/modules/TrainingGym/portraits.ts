import { MVCMgr } from '#framework/MVCMgr'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { firstSkinOf } from '#widgets/features/roles/roleFacts'

/** The player's own roles wear the skins that he has chosen. */
export function skinOf(roleId: number, isOwn: boolean): RoleSkinTypeData | null {
  const role = isOwn ? MVCMgr.roleProxy.getRoleInfo(roleId) : undefined
  return (role?.hasRole && RoleSkinConfig.inst.getTypeData(role.useSkinID, false)) || firstSkinOf(roleId)
}
