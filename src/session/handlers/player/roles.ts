/** Requests about the player's roles. Changes come as pushes. */
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { CMD } from '#net/CMD'
import { askPlayer } from '#session/handlers/player/ask'
import type { CodeCallback } from '#session/handlers/replies'
import { passCode } from '#session/handlers/replies'
import { RoleConfig } from '#tables/readers/RoleConfig'

/**
 * Sends the role together with its skin, and remembers the role's type on this device.
 */
export function setUseRole(roleID: number, skinID: number, callback?: CodeCallback): void {
  askPlayer('setUseRole', { roleID, skinID }, passCode(callback))
  // Runs right after sending, without waiting for the answer. A role that isn't in the table
  // leaves the stored type as it was.
  const role = RoleConfig.inst.getTypeData(roleID)
  if (role) LocalStorageMgr.instance.setLastRoleType(role.type)
}

export function setUseSkinID(roleID: number, skinID: number, callback?: CodeCallback): void {
  askPlayer('setUseSkinID', { roleID, skinID }, passCode(callback))
}

/** Sends an operation of the server's "roleHandler". */
function askRoles(operation: string, body: object, callback?: CodeCallback, isDone?: () => boolean): void {
  // Unlike `askPlayer`, wraps the callback here, so callers hand over a plain `CodeCallback`.
  CMD.instance.sendClientRequest(`${CMD.instance.area}roleHandler.${operation}`, body, passCode(callback), isDone)
}

export function roleStory(callback?: CodeCallback): void {
  // The body is empty but not null, which `askRoles` doesn't accept.
  askRoles('roleStory', {}, callback)
}

export function getRoleStoryAward(storyId: number, roleId: number, callback?: CodeCallback): void {
  askRoles('getRoleStoryAward', { storyId, roleId }, callback)
}

export function upRoleTalent(talentId: number, roleId: number, callback?: CodeCallback): void {
  // A function, because the level must be looked up afresh each time `isDone` is asked.
  const level = () => MVCMgr.roleProxy.getRoleTalentInfo(roleId, talentId).talentLevel
  // Must be read before sending, or a quick update could already be in it. From level 2, for
  // example, the request counts as done at 3.
  const before = level()
  askRoles('upRoleTalent', { talentId, roleId }, callback, () => level() > before)
}

export function getRolePlotVotes(roleId: number, callback?: CodeCallback): void {
  askRoles('getRolePlotVotes', { roleId }, callback)
}

export function addRolePlotVote(roleId: number, storyId: number, option: number, callback?: CodeCallback): void {
  askRoles('addRolePlotVote', { roleId, storyId, option }, callback)
}
