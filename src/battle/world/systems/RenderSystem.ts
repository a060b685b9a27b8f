import type { DisplayComp } from '#battle/comps/DisplayComp'
import type { FollowComp } from '#battle/comps/FollowComp'
import { RenderNode } from '#battle/comps/nodes'
import type { PositionComp } from '#battle/comps/PositionComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import type { Creator } from '#battle/world/Creator'
import { createEffectIfKnown } from '#battle/world/create/effects'
import { putOnScene, takeOffScene } from '#battle/world/stage'
import { NodeSystem } from '#battle/world/systems/NodeSystem'
import { passedTime } from '#common/BattleTime'
import { DisplayComType } from '#common/define/Enums'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'
import type { SceneSprite } from '#widgets/skins/SceneSprite'

/**
 * The share of each step that the display shows without easing. With a smaller one, a hero visibly glides on after he has stopped. With a greater one,
 * late frames make him jerk.
 */
const UNEASED_SHARE = 0.5
/** In each tick, the distance between a display and its entity's position shrinks by one part in this many. */
const EASING_TICKS = 5
/** Greater and smaller distances aren't eased: the entity has jumped, or the difference can't be seen. */
const MAX_EASED_DISTANCE = 200
const MIN_EASED_DISTANCE = 0.05
/** The same for angles: the share of each tick, and the smallest difference, in degrees. */
const TURN_SHARE = 0.3
const MIN_EASED_TURN = 0.5
const FOOTPRINT_SPACING_SQUARED = 70 ** 2

/** Adds displays to the scene, and updates their places, angles and alpha from their entities. Only changes are written. */
export class RenderSystem extends NodeSystem<RenderNode> {
  protected readonly nodeClass = RenderNode

  override initSystem(engine: Creator): void {
    super.initSystem(engine)
    this.addAddedListener(RenderNode, this.onAdded)
    this.addRemovedListner(RenderNode, this.onRemoved)
  }

  override update(sliceMs: number, engineTimeMs: number, tickLogicMs: number): void {
    super.update(sliceMs, engineTimeMs, tickLogicMs)
    const { sync, viewEntity, sceneProxy } = CombatApi
    if (sync.foreDelayTime > 0) sync.foreDelayTime--
    if (viewEntity?.positionComp) sceneProxy.isRoofArea(viewEntity.positionComp.sceneX, viewEntity.positionComp.sceneY)
  }

  protected updateNode({ entity, displayComp: display, positionComp: position }: RenderNode): void {
    if (!display.autoUpdate) return
    const { content } = display
    if (!stickToTarget(entity.followComp, content, position)) ease(content, position)
    turn(display)
    if (content.alpha !== display.alpha) content.alpha = display.alpha
    if (display.lightIndexList) showLights(display, display.lightIndexList)
    if (position.needMoveData) position.addMoveData(passedTime())
    if (position.needFoot) leaveFootprint(entity, position)
    position.endTick()
    position.renderPosImmediately = false
    if (position.compareSimTweenNum > 0) position.compareSimTweenNum--
    content.update()
  }

  private onAdded({ entity, displayComp: display, positionComp: position }: RenderNode): void {
    position.lastFootprint.x = position.sceneX
    position.lastFootprint.y = position.sceneY
    // Hidden until `ViewSystem` has found out whether it is in sight.
    if (entity.visibleComp?.delayShowFrame) display.content.visible = false
    putOnScene(display, position)
    if (entity.isRole()) attachPlayer(entity)
  }

  private onRemoved({ entity, displayComp: display }: RenderNode): void {
    // The entity returns to its pool and will be used for something else.
    if (CombatApi.controlEntity === entity) CombatApi.controlEntity = null
    if (CombatApi.viewEntity === entity) CombatApi.viewEntity = null
    takeOffScene(display.content)
  }
}

/** Gives the player's own hero the controls and the camera. A viewed hero that was created again gets the camera back. */
function attachPlayer(role: RoleEntity): void {
  const { facade, battleProxy, controlEntity: oldEntity, viewOwnerUserId } = CombatApi
  const isMine = role.key === battleProxy.getMyRoleInfo()?.heroUid
  const wasViewed = role.key === battleProxy.getRoleInfo(viewOwnerUserId)?.heroUid
  if (isMine) CombatApi.controlEntity = role
  if (isMine || wasViewed) facade.sendNotification(SceneDefine.CHANGE_VIEW_ROLE, { display: role.displayComp })
  if (isMine) facade.sendNotification(CombatDefine.SET_CUR_CONTROL_ROLE, { oldEntity, entity: role })
}

/** Places a follower relative to its target's display. If it were eased separately, a shadow would slip from under the feet. */
function stickToTarget(follow: FollowComp | undefined, content: SceneSprite, position: PositionComp): boolean {
  if (!follow?.followDis || follow.flowDelayTime > 0 || !follow.target) return false
  const { followDis, followTarget } = follow
  place(content, followDis.content.x + position.x - followTarget.sceneX, followDis.content.y + position.y - followTarget.sceneY)
  return true
}

function ease(content: SceneSprite, position: PositionComp): void {
  const fromX = content.x + UNEASED_SHARE * position.walkedX
  const fromY = content.y + UNEASED_SHARE * position.walkedY
  const dx = position.x - fromX
  const dy = position.y - fromY
  const distance = Math.sqrt(dx * dx + dy * dy)
  const ticks = EASING_TICKS + position.compareSimTweenNum + CombatApi.sync.foreDelayTime
  if (position.renderPosImmediately || distance >= MAX_EASED_DISTANCE || distance < MIN_EASED_DISTANCE) place(content, position.x, position.y)
  else place(content, fromX + dx / ticks, fromY + dy / ticks)
}

function place(content: SceneSprite, x: number, y: number): void {
  if (content.x !== x || content.y !== y) content.setPosition(x, y)
}

/** Turns the display by the shorter way. Particle emitters get their angle in every tick, because they need it for each new particle. */
function turn(display: DisplayComp): void {
  const left = ((((display.lerpAngle - display.angle) % 360) + 540) % 360) - 180
  display.angle = Math.abs(left) < MIN_EASED_TURN ? display.lerpAngle : (display.angle + left * TURN_SHARE) % 360
  if (display.angle === display.shownAngle && display.content.sceneSpriteType !== DisplayComType.PARTICLE) return
  display.shownAngle = display.angle
  display.content.setAngle(display.angle)
}

function showLights({ content, isLight }: DisplayComp, indexes: readonly number[]): void {
  if (!(content instanceof AniDbSkin) || !content.isValidate() || content.slotIsLighting === isLight) return
  content.slotIsLighting = isLight
  for (const index of indexes) {
    const slot = content.getSlot(`light${index}`)
    if (slot) slot.visible = isLight
  }
}

function leaveFootprint(source: CoreEntity, { lastFootprint: last, sceneX, sceneY }: PositionComp): void {
  const dx = sceneX - last.x
  const dy = sceneY - last.y
  if (dx * dx + dy * dy < FOOTPRINT_SPACING_SQUARED) return
  last.x = sceneX
  last.y = sceneY
  // He may have fallen or changed his figure since a trail took the place of his footprints.
  if (source.attributeComp?.hurtInfloor || source.attributeComp?.roleSkinTypeData.needFoot !== 1) return
  if (!source.statusComp?.isVisible && !CombatApi.sceneProxy.isInWaters(sceneX, sceneY)) createEffectIfKnown(CombatDefine.EFFECT_FOOTPRINT, { source })
}
