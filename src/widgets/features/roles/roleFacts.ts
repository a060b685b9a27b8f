/** What several screens ask about a role. */

import { RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { EquipModel } from '#models/EquipModel'
import type { RoleInfo } from '#models/vo/RoleInfo'
import type { UsedRole } from '#models/vo/userRecords'
import { CommConfig } from '#tables/readers/CommConfig'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleLevelUpExpConfig } from '#tables/readers/RoleLevelUpExpConfig'
import { RoleSkinConfig, RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'

export function isAtWeekLimit(role: RoleInfo | undefined): boolean {
  return !!role && role.weekExp >= Number(CommConfig.inst.roleWeekExpLimit)
}

/** Experience from this level to the next; 0 at the top. */
export function expToNextLevel(level: number): number {
  return RoleLevelUpExpConfig.inst.getTypeData(level)?.levelUpExp ?? 0
}

/** The role and skin with which the player goes into battles of that camp. */
export function roleInUse(camp: RoleType | undefined): UsedRole | undefined {
  return camp ? GlobalValue.userInfo.useRole[camp] : undefined
}

/** The camp of the role that the player used last; the humans' before he has played, and the ghost's as long as he hasn't learnt the humans'. */
export function lastCamp(): RoleType {
  if (GlobalValue.userInfo.isHumanLessonLeft) return RoleType.GHOST
  return RoleConfig.inst.getTypeData(GlobalValue.userInfo.lastRoleId?.roleID, false)?.type || RoleType.HUMAN
}

/** The roles of one camp, or with `ALL` of both, by ascending id. Roles that the table lacks have no camp. */
export function ownedRoles(camp: RoleType): RoleInfo[] {
  return MVCMgr.roleProxy.getAllRoleList(TypeDefine.USE_TYPE_ALL).filter((role) => role.hasRole && (camp === RoleType.ALL ? role.type : role.type === camp))
}

/** The skin that comes with a role. null when the tables lack either. */
export function firstSkinOf(roleId: number): RoleSkinTypeData | null {
  const role = RoleConfig.inst.getTypeData(roleId)
  return role && RoleSkinConfig.inst.getTypeData(role.defaultSkin)
}

/** The same for screens that have to list the role also when the tables lack the skin: then it is one without pictures. */
export function defaultSkinOf(role: RoleTypeData): RoleSkinTypeData {
  return RoleSkinConfig.inst.getTypeData(role.defaultSkin) ?? Object.assign(new RoleSkinTypeData(), { imgRes: '' })
}

/** 0 for a skin that is owned for ever. The first skin lasts as long as its role. */
export function daysLeftOfSkin(role: RoleTypeData, skinId: number): number {
  const record = skinId === role.defaultSkin ? MVCMgr.roleProxy.getRoleInfo(role.id) : MVCMgr.roleProxy.getSkinInfo(skinId)
  return record?.day ?? 0
}

/** The skill's description, with the numbers that follow from the role's equipment. */
export function raisedSkillDesc(skillId: number, roleId: number): string {
  return SkillConfig.inst.getUpgradedDesc(skillId, EquipModel.inst.getAllDivDescMapByRole(roleId))
}
