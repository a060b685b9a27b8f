/** Updates a hero from a snapshot. */

import { ApertureComp } from '#battle/comps/ApertureComp'
import { setPartitions } from '#battle/comps/ParclosesComp'
import { CombatApi } from '#battle/context/CombatApi'
import { showWhetherDown } from '#battle/context/downedLook'
import { HeroType, MoveState } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { HeroEntry } from '#battle/define/snapshot'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { angleOfHeading } from '#battle/frames/displacement'
import { addSkinEffects, changeSkin, removeSkinEffects } from '#battle/world/create/looks'
import { BattleTime, battleTimeOf } from '#common/BattleTime'
import { MovePathType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'

/** Battles in which scripts turn the roles. There the facing in a snapshot is only used after a restart. */
const SCRIPTED: readonly number[] = [TypeDefine.BATTLE_TYPE_GUIDEHUMAN, TypeDefine.BATTLE_TYPE_GUIDEGHOST, TypeDefine.BATTLE_TYPE_ATGUIDE]
/** Attributes with the same name in snapshots and components. */
const SAME_NAMES = ['maxHp', 'hp', 'power', 'maxPower', 'oxygen', 'maxOxygen', 'itemScope', 'boxScope', 'dangerWarning', 'scaling'] as const

/** `restart`: whether the battle has been restarted. */
export function updateRole(entry: HeroEntry, restart = false): RoleEntity | undefined {
  // Both an unknown uid and an entity that isn't a role end in undefined, and then nothing has
  // been changed.
  const role = CombatApi.creator.getEntity(entry.uid)
  if (!role?.isRole()) return undefined
  const { attributeComp: attributes, positionComp: position, roleMoveComp: move } = role
  // Has to be read before readRole takes over the snapshot. The comparison further down shows
  // whether the hero fell or was rescued in between.
  const wasOut = attributes.isDie
  // Read before stopMove, so that the choice of the jump below rests on how the hero was walking
  // when the snapshot came.
  const isGuided = move.movePathType === MovePathType.GUIDE_PATH
  if (isGuided && restart) move.stopMove()
  // A guided hero is left on his path and jumps only after a restart. Any other hero jumps only
  // while reconnectPos is set, whatever `restart` says.
  if (isGuided ? restart : position.reconnectPos) position.jumpTo(entry.pos.x, entry.pos.y)
  // A heading of 0 is a real direction, so the test is for undefined and not for a falsy value.
  if (entry.dir !== undefined && (restart || !SCRIPTED.includes(CombatApi.battleProxy.battleType))) role.displayComp.mustAngle = angleOfHeading(entry.dir)
  const skin = RoleSkinConfig.inst.getWorn(entry.skinId, attributes.roleTypeData)
  // Rows are compared by identity. If no row is found for the skin, the hero keeps the one he
  // wears.
  const isNewSkin = skin !== null && skin !== attributes.roleSkinTypeData
  // Must come before readRole, which scales the content of the display and reads the needFoot of
  // the skin's row.
  if (isNewSkin) changeSkin(role, skin)
  readRole(role, entry)
  // Shadow and halo are rebuilt only if the skin or the life has changed; otherwise they stay as
  // they are.
  if (isNewSkin || attributes.isDie !== wasOut) showLife(role)
  // Adds the listed skills that have a skillId. A skill that is missing from the snapshot is not
  // taken away here.
  for (const skill of Object.values(entry.skills ?? {})) if (skill?.skillId) role.skillComp.addSkill(skill)
  resumeRole(role, entry)
  return role
}

/** Copies values. The role needn't be in the engine yet. */
export function readRole(role: RoleEntity, entry: HeroEntry): void {
  const { attributeComp: attributes, roleMoveComp: move } = role
  // Without attribs every value taken from there falls back to the present one.
  const { attribs = {} } = entry
  readIdentity(role, entry)
  // Missing attributes keep their value, but a 0 is taken over. With hp at 80, an entry with hp 0
  // gives 0, and one without hp leaves 80.
  for (const name of SAME_NAMES) attributes[name] = attribs[name] ?? attributes[name]
  attributes.soulNum = attribs.soul ?? attributes.soulNum
  attributes.soulMax = attribs.maxSoul ?? attributes.soulMax
  // Unlike the attributes above, this field and the next two are reset if the entry lacks them: to
  // false, 0 and an empty string.
  attributes.isOver = Boolean(entry.isOver)
  attributes.beRescueCount = entry.beRescueCount ?? 0
  attributes.killUserID = String(entry.killUserID ?? '')
  attributes.battlegroundDieTime = battleTimeOf(entry.dieTime)
  attributes.crowStatus = entry.crowStatus ?? attributes.crowStatus
  attributes.crowDistance = entry.touchDistance ?? attributes.crowDistance

  move.moveSpeed = attribs.moveSpeed ?? move.moveSpeed
  move.runSpeed = attribs.runSpeed ?? move.runSpeed
  move.clientMove = Boolean(entry.clientMove)
  // On a guided path the walk itself decides the state, so the snapshot must not overwrite it.
  // Otherwise a missing state means that the hero stands.
  if (move.movePathType !== MovePathType.GUIDE_PATH) move.moveState = entry.moveState ?? MoveState.Stop
  // Derived from the state just settled, so it also fits a guided walk that kept its own.
  move.isRunning = move.moveState === MoveState.Running

  // A role may lack either light, as addLights depends on the row. A scope of 0 is still passed
  // on.
  if (attribs.fanScope !== undefined) role.fanViewComp?.setFanScope(attribs.fanScope)
  if (attribs.centerScope !== undefined) role.pointViewComp?.setPointScope(attribs.centerScope)
  // The distance is handed over squared: a dangerWarning of 300 becomes 90000. It needs the value
  // copied by the loop above.
  role.collisionComp.updateCollision(CombatDefine.COLLISION_USER_DANGER_WARNING, 0, 0, attributes.dangerWarning ** 2)
  role.collisionComp.enable = !attributes.isDie
  role.viewVisibleComp.ignoreLostView = attributes.hp <= 0
  role.positionComp.needFoot = attributes.roleSkinTypeData.needFoot === 1 && !attributes.hurtInfloor
  // A scaling of 0 counts as 1 here, since a scale of 0 would make the figure vanish.
  role.displayComp.content.setScale(attributes.scaling || 1, attributes.scaling || 1)
  // The client may have missed a fall or a rescue.
  showWhetherDown(role)
  // Without this field in the entry the present partitions stay.
  if (entry.parcloses) setPartitions(role, entry.parcloses)
}

/** Resumes what was under way: statuses, a rescue, the use of an item. `isNew`: whether the hero has just appeared, and his statuses with him. */
export function resumeRole(role: RoleEntity, entry: HeroEntry, isNew = false): void {
  resumeStatuses(role, entry, isNew)
  resumeRescue(role, entry)
  resumeItemUse(role, entry)
}

/**
 * Sets who the hero is and whom he imitates. Fields that the entry lacks go back to their
 * defaults, so an imitation ends with the first snapshot that no longer names its target.
 */
function readIdentity(role: RoleEntity, entry: HeroEntry): void {
  const { battleProxy } = CombatApi
  const attributes = role.attributeComp
  const player = battleProxy.getRoleInfo(entry.userID)
  const imitated = entry.tragetUserId ? battleProxy.getRoleInfo(entry.tragetUserId) : undefined
  role.camp = entry.camp ?? 0
  role.guideUid = entry.guideUid ?? player?.guideUid ?? 0
  // An imitator carries the index of the imitated player. With an own index of 2 and an imitated
  // one of 5 the result is 5; if the target isn't found, it is 2.
  attributes.index = (imitated ?? player)?.index ?? 0
  attributes.tragetUserId = imitated?.userID ?? ''
  attributes.changedCamp = imitated?.camp ?? 0
  attributes.FiveElements = entry.FiveElements ?? 0
  attributes.heroType = entry.heroType ?? HeroType.Hero
  // A uid of 0 means no owner and becomes an empty string. As '0' it would be truthy and look like
  // an owner.
  attributes.onwerHeroUid = String(entry.onwerHeroUid || '')
  attributes.useCustomize = entry.useCustomize
}

/** An eliminated hero has neither shadow nor halo. */
function showLife(role: RoleEntity): void {
  const { isDie, roleSkinTypeData: skin } = role.attributeComp
  // Takes everything off first, so that a repeated call can't leave a second shadow or halo
  // behind.
  removeSkinEffects(role)
  role.removeComponent(ApertureComp)
  if (isDie) return
  addSkinEffects(role, skin)
  // The skin's own role row decides about the halo if it has one, otherwise the row of the role.
  if ((skin.roleTypeData ?? role.attributeComp.roleTypeData).showHalo === 1) role.addComponent(CombatApi.creator.getComp(ApertureComp))
}

function resumeStatuses(role: RoleEntity, entry: HeroEntry, isNew: boolean): void {
  const { statusComp: held } = role
  const { statuses } = CombatApi.link
  // A missing list counts as an empty one, so it also clears the held statuses that may be
  // removed.
  const listed = entry.status ?? []
  for (const { id, statusTypeData: row } of held.statusList) {
    // Only a row with reconnectRemove set to false protects a status that is no longer listed. A
    // status without a row is removed.
    if (row?.reconnectRemove !== false && !listed.some(({ statusId }) => statusId === id)) statuses.clearStatusByPrompt(held.removeStatus(id), role)
  }
  for (const { statusId, params, heroUid } of listed) {
    const status = held.addStatus(statusId, params, heroUid, 0)
    // Set before the prompt is added, so that the prompt gets the status with the flag in place.
    status.isOld = !isNew
    statuses.addStatusPrompt(status, role)
  }
}

function resumeRescue(role: RoleEntity, { resuceInfo: rescue }: HeroEntry): void {
  const { inst: time } = BattleTime
  // A rescue whose end has been reached isn't started again: at a passed time of 12000, one that
  // finishes at 12000 is over. Then a leftover action of the role is reset instead.
  if (rescue && battleTimeOf(rescue.finishTime) > time.passedTime) CombatApi.link.rescues.rescueStart({ ...rescue, heroUid: role.key }, true)
  else if (role.roleActionComp.otherActionInfo) role.roleActionComp.setAction(0)
}

function resumeItemUse(role: RoleEntity, { useItemInfo }: HeroEntry): void {
  const { items } = CombatApi.link
  // A copy, so the snapshot stays unchanged. The role's own key replaces any heroUid in it.
  const use = useItemInfo && { ...useItemInfo, heroUid: role.key }
  const old = role.attributeComp.clientUseItem
  // The uids are compared as strings because their types may differ. If nothing is in use now, the
  // right side is 'undefined', which ends the old use as well.
  if (old && String(old.itemUid) !== String(use?.itemUid)) {
    items.endMissedUse(old)
    CombatApi.creator.removeEntityByGroup(`${EcsDefine.item_use}${role.key}${old.itemUid}`)
  }
  // Stored before the use is prepared below. Null clears a use that has ended.
  role.attributeComp.serverUseItemInfo = use ?? null
  if (use) items.doBattlePrepareUseItem(use)
}
