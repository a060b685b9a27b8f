/** Which red dots of the role book the player has seen. A dot comes back when the role reaches a higher level. The marks are kept until the game is closed. */

import { RoleType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig, roleLevel } from '#tables/readers/RoleConfig'
import { RoleStoryConfig } from '#tables/readers/RoleStoryConfig'
import type { RoleTalentTypeData } from '#tables/readers/RoleTalentConfig'
import { RoleTalentConfig } from '#tables/readers/RoleTalentConfig'

/**
 * One record for all roles, keyed by role id, unlike the other role marks, which lie under the
 * role's own id.
 */
const TALENT_MARKS = 'RoleItemTalent'

const pageKey = (camp: RoleType) => (camp === RoleType.HUMAN ? 'human' : 'ghost')

function storeMark(key: string | number, fields: object): void {
  // Merges into the stored record, since `lastLevel` and `storyLastLevel` share a role's key and
  // writing one must keep the other. The merge is shallow: a nested entry is replaced whole.
  MVCMgr.roleProxy.setCustomData(key, { ...MVCMgr.roleProxy.getCustomData(key), ...fields })
}

/**
 * Without a mark the seen level is 0. Seen at level 5, a role counts again from level 6, provided
 * a story reward can be claimed.
 */
function hasRewardSince(roleId: number, seenLevel = 0): boolean {
  return roleLevel(roleId) > seenLevel && RoleStoryConfig.inst.roleStoryCanReward(roleId)
}

// --- the button of a camp's page

export function getRoleTypeRed(camp: RoleType): boolean {
  const seen = MVCMgr.roleProxy.getCustomData(pageKey(camp))
  // One role is enough to light the button. These levels are stored apart from `storyLastLevel`,
  // so seeing the page leaves the story dot alone.
  return RoleConfig.inst.getListByType(camp).some(({ id }) => hasRewardSince(id, seen?.[id]?.level))
}

export function markPageSeen(camp: RoleType): void {
  storeMark(pageKey(camp), Object.fromEntries(RoleConfig.inst.getListByType(camp).map(({ id }) => [id, { level: roleLevel(id) }])))
}

// --- a role's row

export function hasRoleNews(role: RoleTypeData): boolean {
  const record = MVCMgr.roleProxy.getRoleInfo(role.id)
  return (!!record && RoleTalentConfig.inst.showTalentRedPoint(record)) || RoleStoryConfig.inst.showStoryRedPoint(role)
}

export function markRoleSeen(roleId: number): void {
  const { roleProxy } = MVCMgr
  const level = roleLevel(roleId)
  storeMark(roleId, { lastLevel: level })
  // The level is already stored here; talents are marked just for roles that have a record.
  if (!roleProxy.getRoleInfo(roleId)) return
  // A talent waits when the role's level allows it but it's still at level 0.
  const isWaiting = (talent: RoleTalentTypeData) => level >= talent.level && roleProxy.getRoleTalentInfo(roleId, talent.talentId).talentLevel <= 0
  const talents = RoleTalentConfig.inst.getRoleTalentList(roleId)
  storeMark(TALENT_MARKS, { [roleId]: Object.fromEntries(talents.map((talent) => [talent.talentId, isWaiting(talent)])) })
}

// --- the story button

export function hasStoryNews(roleId: number): boolean {
  return hasRewardSince(roleId, MVCMgr.roleProxy.getCustomData(roleId)?.storyLastLevel)
}

export function markStorySeen(roleId: number): void {
  // Raises the level that `hasStoryNews` compares with, so its dot goes out until the next level.
  storeMark(roleId, { storyLastLevel: roleLevel(roleId) })
}
