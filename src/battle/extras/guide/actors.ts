/** Finds the players and things that steps name by their guide uid, which may be a number or a text. */

import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { listOf } from '#tables/listOf'

/** A kind of entity. If both are given, only `subType` counts. */
export interface EntityKind {
  type?: number
  subType?: number
}

export function playerOf(guideUid: Id | undefined): BattleRoleInfo | undefined {
  return CombatApi.battleProxy.getRoleInfoByGuideUid(Number(guideUid))
}

export function heroOf(guideUid: Id | undefined): RoleEntity | undefined {
  const hero = CombatApi.creator.getEntity(playerOf(guideUid)?.heroUid)
  return hero?.isRole() ? hero : undefined
}

export function heroesOf(guideUids: readonly Id[] | undefined): RoleEntity[] {
  return listOf(guideUids).flatMap((guideUid) => heroOf(guideUid) ?? [])
}

export function entitiesOf({ type, subType }: EntityKind, guideUid: Id | undefined): CoreEntity[] {
  const { creator } = CombatApi
  const ofKind = subType === undefined ? creator.getEntitysByType(type ?? -1) : creator.getEntitysBysubType(subType)
  return ofKind.filter((entity) => entity.guideUid === Number(guideUid))
}

/** An entity with alpha 0 also counts as invisible for all viewers. */
export function setHidden(entity: CoreEntity | undefined, isHidden: boolean): void {
  const alpha = entity?.displayComp?.alphaInt
  if (isHidden) alpha?.setFlagValue(CombatDefine.ALPHA_TYPE_GUIDE, 0)
  else alpha?.unflag(CombatDefine.ALPHA_TYPE_GUIDE)
}

/** Entities that aren't present can't be touched and aren't visible. */
export function setPresent({ collisionComp, visibleComp }: CoreEntity, isPresent: boolean): void {
  if (!collisionComp) return
  collisionComp.enable = isPresent
  visibleComp?.visibleBool.setFlagValue(CombatDefine.UNVISIBLE_TYPE_GUIDE, isPresent)
}
