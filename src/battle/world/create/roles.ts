/** Creates the entities of heroes, summoned roles and creatures of the map. */

import { ApertureComp } from '#battle/comps/ApertureComp'
import { AttributeComp } from '#battle/comps/AttributeComp'
import { AuToMoveComp } from '#battle/comps/AuToMoveComp'
import { CollisionComp } from '#battle/comps/CollisionComp'
import { DisplayComp } from '#battle/comps/DisplayComp'
import { FanViewComp } from '#battle/comps/FanViewComp'
import { GuideClientBattleComp } from '#battle/comps/GuideClientBattleComp'
import type { BattleGuideCofferInfo } from '#battle/comps/GuideComp'
import { GuideComp } from '#battle/comps/GuideComp'
import { PointViewComp } from '#battle/comps/PointViewComp'
import { PositionComp } from '#battle/comps/PositionComp'
import { RoleActionComp } from '#battle/comps/RoleActionComp'
import { RoleMoveComp } from '#battle/comps/RoleMoveComp'
import { ScriptComp } from '#battle/comps/ScriptComp'
import { SkillComp } from '#battle/comps/SkillComp'
import { SoundComp } from '#battle/comps/SoundComp'
import { StatusComp } from '#battle/comps/StatusComp'
import { ViewVisibleComp } from '#battle/comps/ViewVisibleComp'
import { VisibleComp } from '#battle/comps/VisibleComp'
import { guideClientBattle, needGuideSystem } from '#battle/context/battleKind'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import type { HeroEntry } from '#battle/define/snapshot'
import type { BaseComponent } from '#battle/ecs/BaseComponent'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { angleOfHeading } from '#battle/frames/displacement'
import { createEffect } from '#battle/world/create/effects'
import { addSkinEffects, applySkin, createFigure } from '#battle/world/create/looks'
import { readRole, resumeRole, updateRole } from '#battle/world/create/roleUpdate'
import { layerOfRole } from '#battle/world/layers'
import { ELEMENTS, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { listOf } from '#tables/listOf'
import { CommConfig } from '#tables/readers/CommConfig'
import { FanLightConfig } from '#tables/readers/FanLightConfig'
import { MapConfig } from '#tables/readers/MapConfig'
import { PointLightConfig } from '#tables/readers/PointLightConfig'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'

/**
 * Role types without an entry here become EntitySubType.Other in assemble.
 */
const SUB_TYPES: Readonly<Record<number, EntitySubType | undefined>> = { [RoleType.HUMAN]: EntitySubType.Hum, [RoleType.GHOST]: EntitySubType.Ghost }
/** A role is in sight if a strip at its feet is. The strip is narrower than the figure by `inset`. */
const VIEW_STRIP = { inset: 30, height: 10 }

/** Updates the hero if it exists already. `appear`: whether he appears during play, which shows and sounds. */
export function createRole(entry: HeroEntry, appear = false): RoleEntity | undefined {
  const { creator, battleProxy } = CombatApi
  // A second entry with the same uid must not make a second entity. The update runs without
  // `restart`, so a guided walk goes on undisturbed.
  if (creator.getEntity(entry.uid)) return updateRole(entry)
  const row = RoleConfig.inst.getPlayed(entry.roleId, entry.roleType)
  const skin = RoleSkinConfig.inst.getWorn(entry.skinId, row)
  // Without a row or a skin nothing has been created yet, so there is nothing to undo.
  if (!row || !skin) return undefined

  // The order matters from here on: assemble adds the components, readRole fills them, and only
  // then does the role enter the engine. Effects, scripts and statuses follow when it is there.
  const role = assemble(entry, row, skin)
  readRole(role, entry)
  // Keeps the skills that were really added, for their scripts below. An entry without a skillId,
  // or one for which addSkill returns nothing, becomes an empty list and drops out: of three
  // entries with the middle one empty, two remain.
  const skills = Object.values(entry.skills ?? {}).flatMap((skill) => (skill?.skillId && role.skillComp.addSkill(skill)) || [])
  // Guides belong to the player's own hero, so the key is compared with the uid in his role info.
  if (role.key === battleProxy.getMyRoleInfo()?.heroUid) addGuides(role)
  if (row.showHalo === 1 && !role.attributeComp.isDie) role.addComponent(creator.getComp(ApertureComp))
  // Needs the values from readRole, because the layer depends on whether the hero is down or in
  // the floor.
  role.displayComp.layer = layerOfRole(role)
  battleProxy.addMoveEntity(role)
  creator.addEntity(role)

  if (!role.attributeComp.isDie) {
    addSkinEffects(role, skin)
    // The player's own hero is in his own camp too, so he gets this effect as well.
    if (role.camp === battleProxy.getMyRoleInfo()?.camp) createEffect(battleProxy.instanceTypeData?.teamMateEffectId, { source: role })
  }
  // An appearEffectId of 0 in the skin falls back to that of the role's row.
  if (appear) createEffect(skin.appearEffectId || row.appearEffectId, { source: role })
  // Waits until the role is in the engine and its values are read. Each script gets the skill it
  // belongs to.
  for (const skill of skills) role.scriptComp.addScripts(skill.skillTypeData.initClientScripts, skill)
  // `appear` goes on as `isNew`, so the statuses of a hero who appears during play are not marked
  // as old.
  resumeRole(role, entry, appear)
  // A role has either a tag or a point on the small map, never both from here.
  if (row.smallMapTagId > 0) CombatApi.minimap?.addCommTag(role, row.smallMapTagId)
  else CombatApi.minimap?.createHeroMapPoint(row.roleMapPointResName, role)
  role.scriptComp.addScripts(row.battleScripts)
  return role
}

/**
 * Builds the role with all the components that readRole relies on, but doesn't add it to the
 * engine. That is left to createRole, so no system meets a half-filled role.
 */
function assemble(entry: HeroEntry, row: RoleTypeData, skin: RoleSkinTypeData): RoleEntity {
  const { creator } = CombatApi
  const role = creator.getNewEntity() as RoleEntity
  // Keys are strings, while the uid in an entry may not be one. Comparisons with the key elsewhere
  // convert first.
  role.key = String(entry.uid)
  role.type = EntityType.Role
  // The type in the entry goes before that of the row, and the subtype below follows from the
  // result.
  role.roleType = entry.roleType ?? row.type
  role.subType = SUB_TYPES[role.roleType] ?? EntitySubType.Other
  role.ownerBattleUserId = String(entry.userID ?? '')

  // 0 if the map has no row or no power rule.
  const powerRecoverLimit = MapConfig.inst.getTypeData(CombatApi.sceneProxy.mapId)?.powerRule?.startPower ?? 0
  // True for any hero without an owner. For an owned role the row decides.
  const ghostHitEatSoul = !entry.onwerHeroUid || row.ghostHitEatSoul
  role.addComponent(
    creator.getComp(AttributeComp, { roleTypeData: row, roleSkinTypeData: skin, userID: role.ownerBattleUserId, powerRecoverLimit, ghostHitEatSoul }),
  )
  role.addComponent(creator.getComp(PositionComp, { x: entry.pos.x, y: entry.pos.y }))
  role.addComponent(creator.getComp(DisplayComp, { content: createFigure(skin), mustAngle: angleOfHeading(entry.dir ?? 0) }))
  role.addComponent(creator.getComp(RoleMoveComp))
  role.addComponent(creator.getComp(RoleActionComp))
  applySkin(role, skin)
  const { inset, height } = VIEW_STRIP
  // The strip is centred on the feet and reaches upwards, y being negative above them. A skin of
  // width 130 gives a strip from -50 to 50, 10 high, with its centre at y -5.
  role.addComponent(creator.getComp(VisibleComp)).setViewRect(-(skin.width - inset) / 2, -height, skin.width - inset, height, { x: 0, y: -height / 2 })
  const collision = role.addComponent(creator.getComp(CollisionComp))
  // Starts with a distance of 0. readRole then sets the square of dangerWarning with
  // updateCollision.
  if (role.subType === EntitySubType.Hum) collision.addCollision(CombatDefine.COLLISION_USER_DANGER_WARNING, 0, 0, 0)
  for (const type of [ViewVisibleComp, AuToMoveComp, SkillComp, StatusComp, SoundComp, ScriptComp]) role.addComponent(creator.getComp<BaseComponent>(type))
  addLights(role, entry, row)
  return role
}

/** Only the lights of the viewed role are enabled. */
function addLights(role: RoleEntity, entry: HeroEntry, row: RoleTypeData): void {
  const { creator, battleProxy } = CombatApi
  // An id of 0 gives false and an unknown one no row; in both cases the component is left out
  // below.
  const round = row.pointLightId > 0 && PointLightConfig.inst.getTypeData(row.pointLightId)
  // In battles of the type BATTLE_TYPE_BATTLE_GROUND no role gets a fan light, whatever its row
  // says.
  const fan = row.fanLightId > 0 && battleProxy.battleType !== TypeDefine.BATTLE_TYPE_BATTLE_GROUND && FanLightConfig.inst.getTypeData(row.fanLightId)
  if (round) role.addComponent(creator.getComp(PointViewComp, { viewRange: entry.centerScope ?? row.centerScope })).setLightData(round)
  if (fan) role.addComponent(creator.getComp(FanViewComp, { viewRange: row.fanScope })).setLightData(fan, entry.attribs?.viewRangeAngle ?? row.viewRangeAngle)
  // The row's scope is the starting value. readRole runs later and replaces it if the snapshot has
  // a fanScope of its own.
  role.fanViewComp?.setFanScope(row.fanScope)
  // A view is shared with its owner under two names, the id of the user and the key of the role,
  // so a lookup by either finds it.
  for (const view of [role.pointViewComp, role.fanViewComp]) view?.shareViewList.add(role.ownerBattleUserId).add(role.key)
}

function addGuides(role: RoleEntity): void {
  const { creator } = CombatApi
  // Independent of the guide system: a battle may need this component and still return on the next
  // line.
  if (guideClientBattle()) role.addComponent(creator.getComp(GuideClientBattleComp))
  if (!needGuideSystem()) return
  const guide = role.addComponent(creator.getComp(GuideComp))
  // Colours without places yield an empty list in cofferInfoOf and so leave no gap in the result.
  if (GlobalValue.userInfo.isGhostGuide()) guide.cofferDataList = ELEMENTS.flatMap(cofferInfoOf)
}

function cofferInfoOf(color: number): BattleGuideCofferInfo[] {
  const places = CommConfig.inst.getGuideColor(color)
  // The lists are spread into new arrays, so adding or removing points later doesn't touch the
  // ones that listOf returned.
  return places ? [{ color, keyBoxData: places.keyBox, dropKeyPointList: [...listOf(places.keyPos)], moveDataList: [...listOf(places.moveData)] }] : []
}
