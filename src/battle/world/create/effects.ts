/** Creates effects from rows of the effect table. */
import { CollisionComp } from '#battle/comps/CollisionComp'
import { DisplayComp } from '#battle/comps/DisplayComp'
import type { EffectRecord } from '#battle/comps/EffectComp'
import { EffectComp, isForViewer } from '#battle/comps/EffectComp'
import { FollowComp } from '#battle/comps/FollowComp'
import { ParclosesComp } from '#battle/comps/ParclosesComp'
import { PointViewComp } from '#battle/comps/PointViewComp'
import { PositionComp } from '#battle/comps/PositionComp'
import { ScriptComp } from '#battle/comps/ScriptComp'
import { SkillItemEffectComp } from '#battle/comps/SkillItemEffectComp'
import { ViewVisibleComp } from '#battle/comps/ViewVisibleComp'
import { VisibleComp } from '#battle/comps/VisibleComp'
import { CombatApi } from '#battle/context/CombatApi'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntityType } from '#battle/define/EntityType'
import type { CoreEntity, EffectEntity } from '#battle/ecs/CoreEntity'
import { BattleParticleCom } from '#battle/skins/BattleParticleCom'
import { SKIN_CLASSES } from '#battle/skins/skinClasses'
import { layerOf } from '#battle/world/layers'
import { battleTimeOfFrame } from '#common/BattleTime'
import { DisplayComType, RoleType, SPACE_TYPE } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import type { EffectTypeData } from '#tables/readers/EffectConfig'
import { EffectConfig } from '#tables/readers/EffectConfig'
import { EffectSuffixConfig } from '#tables/readers/EffectSuffixConfig'
import { ParticleEffectConfig } from '#tables/readers/ParticleEffectConfig'
import { PointLightConfig } from '#tables/readers/PointLightConfig'
import type { CollisionData } from '#tables/readers/SkillItemEffectConfig'
import { SkillItemEffectConfig } from '#tables/readers/SkillItemEffectConfig'
import type { SkinClass } from '#widgets/skins/DBAssetFactroy'
import { DBParser } from '#widgets/skins/DBParser'
import { SceneSprite } from '#widgets/skins/SceneSprite'

/** `posType` of a row. */
const FOLLOWS_SOURCE = 1
/** An effect that is removed after this time isn't missed by who comes to see it late. */
const SHORT_MS = 5000
/** `type` of a placed effect's shape. */
const RECTANGLE = 1

/**
 * Returns undefined for id 0, and for effects that this viewer doesn't see. `view` false: whether the effect is in sight is never updated. `addView`
 * false: it is shown whether or not it is in sight. `materialName` replaces that of the row.
 */
export function createEffect<Extra extends object = object>(
  id: number | null | undefined,
  record?: (EffectRecord & Extra) | null,
  skinClass?: SkinClass | null,
  view = true,
  addView = true,
  materialName?: string | null,
  otherSource?: CoreEntity | null,
): EffectEntity | undefined {
  const { creator } = CombatApi
  // Null and undefined count like id 0, so callers can pass an optional id from a table without
  // testing it. Nothing is created either once the creator has been disposed.
  if (!id || creator.isDisposed) return undefined
  const row = EffectConfig.inst.getTypeData(id, false)
  // A nonzero id without a row throws. Use createEffectIfKnown() where the row may be absent.
  if (!row) throw new Error(`没找到ID为 ${id} 的特效配置!`)
  const data: EffectRecord = record ?? {}
  // The record's own source wins over `otherSource`. If there is any source, camp and owner both
  // come from it, and those in the record are ignored; they count only for an effect without a
  // source.
  const source = data.source ?? otherSource ?? null
  const { camp = 0, ownerBattleUserId = '' } = source ?? data
  // Decided before an entity is taken from the creator, so a refusal leaves nothing to undo.
  if (!isForViewer(row.showType, { camp, ownerBattleUserId }) && !mayBeSeenLater(row)) return undefined

  const entity = creator.getNewEntity() as EffectEntity
  if (data.key) entity.key = data.key
  entity.camp = camp
  entity.ownerBattleUserId = ownerBattleUserId
  // The order matters: addDisplay() looks at the FollowComp that addPlace() may have added, and
  // addViewShape() needs both the position and the display.
  addPlace(entity, row, data, source)
  addDisplay(entity, row, data, source, skinOf(row, data, source, skinClass))
  entity.displayComp.content.setMaterial(materialName ?? row.shaderName, usesNormalMap(row), row.normalMapName)
  addViewShape(entity, row, view, addView)
  addLight(entity, row, source)
  // The name joins the effect's uid and its camp: uid 12 of camp 2 gives '12_2'.
  if (isPartition(data.data)) entity.addComponent(creator.getComp(ParclosesComp, { parcloses: [`${data.effectUid}_${entity.camp}`] }))
  if (row.scripts) entity.addComponent(creator.getComp(ScriptComp))
  const showTypes = showTypesOf(row, data, source)
  const effect = entity.addComponent(creator.getComp(EffectComp, { typeData: row, exData: data, source, showTypes, roleDieRemove: row.roleDieRemove }))
  // The entity joins the engine only after the components above are in place. The viewer is
  // reviewed next, before the minimap tag, which is left out for an effect that is for others.
  creator.addEntity(entity)
  effect.reviewViewer()

  if (row.smallMapTagId > 0 && !effect.isForOthers) CombatApi.minimap?.addCommTag(entity, row.smallMapTagId)
  // A delayed effect is only hidden here. Its start, and with it the second effect of its row, is
  // left for a later call of startEffect().
  if (row.delay > 0) effect.hide()
  else startEffect(entity, effect)
  // Scripts are added last, when the effect is in the engine and has been started or hidden. They
  // or the start may already have removed the entity, hence the check before it is returned.
  entity.scriptComp?.addScripts(row.scripts, data)
  return entity.isAlive ? entity : undefined
}

/** Only spectators may change to a side that sees the effect. For that, the many short ones, such as footprints, needn't exist hidden. */
function mayBeSeenLater({ removeTime, loop, loopData, completeNoRemove, synId, nextId, scripts }: EffectTypeData): boolean {
  if (!GlobalValue.isAudience) return false
  // A positive removeTime decides alone: 5000 still counts as short, 8000 doesn't, whatever the
  // loop says. Without one, an effect is short if it plays once and is removed on completion.
  const playsOnce = loop === 1 && !loopData && !completeNoRemove
  const endsSoon = removeTime > 0 ? removeTime <= SHORT_MS : playsOnce
  // A short effect is still created if it has a second effect, a successor or scripts, because
  // these could bring about something that lasts longer.
  return !endsSoon || synId > 0 || nextId > 0 || !!scripts
}

/** For ids in the client's code, which a table may not have. */
export function createEffectIfKnown(id: number, record: EffectRecord): EffectEntity | undefined {
  return EffectConfig.inst.getTypeData(id, false) ? createEffect(id, record) : undefined
}

/** Starts the effect and the second effect that its row names. The second one's group has the hash code of the first, because keys may be changed. */
export function startEffect(entity: EffectEntity, effect: EffectComp): void {
  const { synId, syncFlowParent } = effect.typeData
  effect.start()
  if (!synId) return
  const key = `${entity.hashCode}${EcsDefine.SUB_SPLITE}syn`
  // createEffect() starts the second effect in turn unless it is delayed, so a chain of `synId`
  // has to end somewhere. `isOld` is passed on here because recordAfter() leaves it out.
  createEffect(synId, { ...recordAfter(entity, effect, syncFlowParent), key, isOld: effect.exData.isOld })
}

/** The record for an effect that accompanies or follows this one. Its source is that of this effect, or this effect itself. */
export function recordAfter(entity: EffectEntity, { exData, source, showTypes }: EffectComp, ofSameSource: boolean): EffectRecord {
  const { positionComp: place, displayComp: display, camp, ownerBattleUserId } = entity
  const { data, effectUid, customizeUserId, admitsViewer } = exData
  // The angle is the present one and overrides what the new row would choose. Camp and owner are
  // included for the case that there is no source to take them from, and showTypes keeps the new
  // effect from viewers who couldn't see this one.
  const inherited = { data, effectUid, customizeUserId, angle: display.angle, admitsViewer, showTypes, camp, ownerBattleUserId }
  if (!ofSameSource) return { ...inherited, source: entity }
  // An effect that follows its source passes on the source alone, so the new one takes its place
  // from there. Otherwise the present position is recorded too, because the source may have moved
  // on or be missing. The new row's offset is added in both cases.
  return entity.followComp && source ? { ...inherited, source } : { ...inherited, source, posX: place.x, posY: place.y }
}

/** Creates what a skill or an item has put on the map. */
export function createSkillItemEffect<Extra extends object = object>(
  rowId: number,
  record: EffectRecord & Extra,
  skinClass: SkinClass | null,
  source: CoreEntity | null | undefined,
): EffectEntity | undefined {
  const { creator } = CombatApi
  const row = SkillItemEffectConfig.inst.getTypeData(rowId)
  if (!row?.clientEffectId) return undefined
  // Written into the caller's record, and before createEffect() reads it: the entity can then be
  // found under the uid as a string, 12 as '12'.
  record.key = String(record.effectUid)
  const entity = createEffect(row.clientEffectId, record, skinClass, true, true, null, source)
  if (!entity) return undefined
  const { createFrame, endFrame } = (record.data ?? {}) as { createFrame?: number; endFrame?: number }
  // Type, shape and times are set after createEffect() has returned, so neither the start of the
  // effect nor the adding of its scripts can rely on them.
  entity.type = EntityType.EFFECT
  entity.subType = row.entitySubType
  if (row.collisionData) addShape(entity.addComponent(creator.getComp(CollisionComp)), row.collisionData)
  const times = { createTime: battleTimeOfFrame(createFrame), endTime: battleTimeOfFrame(endFrame) }
  entity.addComponent(creator.getComp(SkillItemEffectComp, { skillEffectTypeData: row, canRecycle: row.canRecycle, ...times }))
  return entity
}

/** Whoever doesn't see an effect doesn't see what comes from it either. */
function showTypesOf({ showType }: EffectTypeData, { showTypes }: EffectRecord, source: CoreEntity | null): readonly number[] {
  // The record's list takes precedence over that of the source's effect. The earlier list is never
  // altered, since other effects may share it: [2] with showType 3 gives a new [2, 3], while
  // showType 2 or 0 returns [2] itself.
  const earlier = showTypes ?? source?.effectComp?.showTypes ?? []
  return !showType || earlier.includes(showType) ? earlier : [...earlier, showType]
}

function addShape(collision: CollisionComp, shape: CollisionData): void {
  const { type = 0, collisionType = 0, posX = 0, posY = 0, offsetX: dx = 0, offsetY: dy = 0, width = 0, height = 0 } = shape
  // Depends on the role controlled at the moment of creation. A ghost gets ghostRadius if that
  // isn't 0, and everybody else the normal radius.
  const radius = (CombatApi.controlEntity?.roleType === RoleType.GHOST && shape.ghostRadius) || shape.radius || 0
  if (type === RECTANGLE) collision.rect = { dx, dy, width, height }
  else collision.addCollision(collisionType, posX, posY, radius ** 2)
}

function addPlace(entity: CoreEntity, row: EffectTypeData, data: EffectRecord, source: CoreEntity | null): void {
  const { creator } = CombatApi
  const { param, posType } = row
  const from = source?.positionComp
  // An offset of 0 in the record counts and overrides that of the row. The vertical one changes
  // its sign: offsetY 20 makes y smaller by 20.
  const disX = data.offsetX ?? param?.offsetX ?? 0
  const disY = -(data.offsetY ?? param?.offsetY ?? 0)
  // Unlike an offset, a position of 0 counts as not given, and the next candidate is tried:
  // record, row, then source. With neither of the first two, a source at 300 and an offset of 10
  // give 310.
  const x = (data.posX || param?.posX || from?.sceneX || 0) + disX
  const y = (data.posY || param?.posY || from?.sceneY || 0) + disY
  entity.addComponent(creator.getComp(PositionComp, { x, y }))
  // Without a source that has a position, even a following row yields an effect that stays where
  // it was put.
  if (posType !== FOLLOWS_SOURCE || !source || !from) return
  const takes = { flowVisible: row.follwVisible, flowAlpha: row.flowAlpha, flowAngle: row.flowAngle, flowDelayTime: row.flowDelay }
  entity.addComponent(creator.getComp(FollowComp, { disX, disY, ...takes })).follow(source)
  if (row.flowDelay <= 0) return
  from.needMoveData = true
  // Several effects may trail the same source, so its history must reach back as far as the
  // longest delay needs: 500 stays 500 when an effect with 200 is added.
  from.trailMs = Math.max(from.trailMs, row.flowDelay)
}

function addDisplay(entity: CoreEntity, row: EffectTypeData, data: EffectRecord, source: CoreEntity | null, content: SceneSprite): void {
  // The row has separate switches for effects that follow and for those that stay. An angle in the
  // record goes before either, even if it is 0.
  const turnsWithSource = entity.followComp ? row.flowAngle : row.needAngle
  const mustAngle = data.angle ?? (turnsWithSource ? source?.displayComp?.angle : 0) ?? 0
  const { addInBg, grassVisible, lightList } = row
  entity.addComponent(
    CombatApi.creator.getComp(DisplayComp, { content, layer: layerOf(row.topside), addInBg, grassVisible, lightIndexList: lightList, mustAngle }),
  )
  // Both factors count as 1 when missing or 0. A shapeRatio of 1.5 and a skin's effectScale of 0.8
  // give 1.2; the latter applies only if the row asks for it.
  const scale = (data.formParams?.shapeRatio || 1) * ((row.isSkinScale && source?.attributeComp?.roleSkinTypeData.effectScale) || 1)
  content.setScale(scale, scale)
  content.show(row.backGroundPlay === 1)
  content.initLight(lightList)
}

function skinOf(row: EffectTypeData, data: EffectRecord, source: CoreEntity | null, skinClass?: SkinClass | null): SceneSprite {
  // Particles go before a skeleton. If the particle table has no such row, the armature is tried
  // after all.
  const particles = row.particleID > 0 && ParticleEffectConfig.inst.getTypeData(row.particleID)
  if (particles) {
    const widget = BattleParticleCom.createParticle(particles.bundleName, particles.url)
    widget.sceneSpriteType = DisplayComType.PARTICLE
    widget.rotationIsDir = particles.rotationIsDir === 1
    return widget
  }
  // A plain sprite stands in where there is nothing to draw, so that the display always has
  // content on which a scale and a material can be set.
  if (!row.armature) return new SceneSprite()
  const path = row.url + suffixOf(row, data, source)
  // The caller's class wins over the one named in the row. A name that isn't in SKIN_CLASSES
  // leaves it undefined.
  const options = { armature: row.armature, skinClass: skinClass ?? SKIN_CLASSES[row.className], useInBattle: true }
  return DBParser.instance.getDbSkin(row.bundleName, path, options) ?? new SceneSprite()
}

/** The variant that a player's customization or skin gives the effect. */
function suffixOf({ bundleName, url }: EffectTypeData, { customizeUserId }: EffectRecord, source: CoreEntity | null): string {
  // Only undefined selects the source here. With null the hero is looked up by user instead,
  // although the player below is then still the source's owner.
  const hero = customizeUserId === undefined ? source : CombatApi.creator.getHeroEntityByUserId(customizeUserId)
  const player = CombatApi.battleProxy.getRoleInfo(customizeUserId ?? source?.ownerBattleUserId)
  const attributes = hero?.attributeComp
  return EffectSuffixConfig.inst.getCustomizeSuffix(player?.useCustomize, attributes?.useCustomize, attributes?.roleSkinTypeData, bundleName, url, true)
}

function usesNormalMap(row: EffectTypeData): boolean {
  return row.useNormalMap === 1 && CombatApi.battleProxy.battleType !== TypeDefine.BATTLE_TYPE_BATTLE_GROUND
}

/** The shape that must be in sight for the effect to be shown. Without one, the effect is always shown. */
function addViewShape(entity: CoreEntity, row: EffectTypeData, enable: boolean, addView: boolean): void {
  const { creator } = CombatApi
  const { viewRadius, boundsRadius, leftPos, viewPivot, viewDeep, viewDisableRoleType, useViewByCamp, ignoreLostView } = row
  const visible = entity.addComponent(creator.getComp(VisibleComp, { viewRadius, boundsRadius }))
  // A positive radius takes precedence, and the rectangle of the row is then ignored.
  const hasRect = viewRadius <= 0 && Array.isArray(leftPos)
  if (hasRect) {
    visible.setViewRect(leftPos[0], leftPos[1], row.viewWidth, row.viewHeight, Array.isArray(viewPivot) ? { x: viewPivot[0], y: viewPivot[1] } : undefined)
    // Otherwise it would count as out of sight in its first tick, and its sound would be left out.
    visible.updateShape(entity.positionComp!, entity.displayComp!)
  }
  // VisibleComp has been added in any case. Only ViewVisibleComp, which carries the rules of
  // sight, is left out.
  if (!addView || !(hasRect || viewRadius > 0)) return
  const rules = { enable, viewDeep, viewDisableRoleType, useViewByCamp, ignoreLostView, ignoreVisible: row.ignoreViewVisible }
  const view = entity.addComponent(creator.getComp(ViewVisibleComp, rules))
  if (row.viewDisableUser() && entity.ownerBattleUserId) view.showViewList.add(entity.ownerBattleUserId)
}

/** If the light has an owner, only he sees it. */
function addLight(entity: CoreEntity, row: EffectTypeData, source: CoreEntity | null): void {
  const light = row.pointLightId > 0 && PointLightConfig.inst.getTypeData(row.pointLightId)
  if (!light) return
  const view = entity.addComponent(
    CombatApi.creator.getComp(PointViewComp, { viewRange: row.centerScope, calcOcclusion: row.calcOcclusion === 1, enable: light.enable !== 0 }),
  )
  view.setLightData(light)
  // The list gets both the owner's id and the source's key. A source without an owner leaves it
  // empty.
  if (source?.ownerBattleUserId) view.shareViewList.add(source.ownerBattleUserId).add(source.key)
}

function isPartition(push: object | null | undefined): boolean {
  // The record's data can be any object or missing, so the field is looked for before it is read.
  return !!push && 'spaceType' in push && push.spaceType === SPACE_TYPE.PARCLOSE
}
