/*
 * Works out, once per call of `decideAll`, which targets on the map the viewed role sees. It first
 * reads two statuses of the viewer and collects the enabled lights, because the decisions that
 * follow depend on them. `decide` then empties a target's viewer list and goes from exceptions to
 * geometry: what is always seen, blindness and distance, fallen or motionless players, coffers,
 * and last nearness, flashlight and lights. The result stays in the target's `viewComp`, and
 * `Discoveries` is told of targets in view.
 */
import type { BaseViewComp } from '#battle/comps/BaseViewComp'
import type { PointSightViewNode, ViewNode } from '#battle/comps/sightNodes'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { MoveState } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import type { NodeList } from '#battle/ecs/NodeList'
import { Discoveries } from '#battle/scene/sight/Discoveries'
import { RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import type { Vec2 } from '#platform/util/geometry'

/** Values of `useViewByCamp`. */
const SEEN_BY_OWN_CAMP = 1
const SEEN_BY_OTHER_CAMPS = 2

/** Decides for everything on the map whether the viewed role sees it, and fills its `viewerList` accordingly. */
export class ViewerRules {
  private readonly discoveries = new Discoveries()
  /** The enabled point lights of this tick; the first `lightCount` are in use. */
  private readonly lights: PointSightViewNode[] = []
  /**
   * Entries of `lights` from this index on can be left over from a tick with more lights, so loops
   * stop here and not at the array's length.
   */
  private lightCount = 0
  private isBlind = false
  private isDisguised = false

  /** `eye` is where the viewed role is drawn; the view system keeps it up to date. */
  constructor(private readonly eye: Vec2) {}

  decideAll(viewer: RoleEntity, targets: NodeList<ViewNode>, lights: NodeList<PointSightViewNode>): void {
    this.isBlind = viewer.statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_VIEW)
    this.isDisguised = viewer.statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_SKILL_YIRONG)
    this.lightCount = 0
    for (let node = lights.head; node; node = node.next) if (node.pointViewComp.enable) this.lights[this.lightCount++] = node
    for (let node = targets.head; node; node = node.next) if (node.viewComp.enable) this.decide(node, viewer)
  }

  private decide(target: ViewNode, viewer: RoleEntity): void {
    const { entity, viewComp, visibleComp } = target
    // Reset before the early returns, so that a target which drops out of sight keeps no viewer
    // from the tick before.
    viewComp.isInFanView = false
    viewComp.viewerList.clear()
    const hasShape = visibleComp.rotatePointViewData !== undefined || visibleComp.viewRadius !== 0
    if (!hasShape || target.displayComp.alphaInt.hasFlag(CombatDefine.ALPHA_TYPE_GUIDE)) return
    // Asked before blindness and distance, so neither of them hides such a target. The hash code
    // added is the target's own, not the viewer's.
    if (isAlwaysSeen(target, viewer)) {
      viewComp.viewerList.add(entity.hashCode)
      this.discoveries.reportKeyItem(entity)
      return
    }
    if ((this.isBlind && !viewComp.ignoreLostView) || this.isTooFar(target, viewer)) return
    if (isPlayer(entity)) {
      // A fallen player is listed under his own hash code and still goes on to the sight test,
      // which can add further viewers. The disguise only matters for players not shown this way.
      if (isFallenInPlainSight(entity, viewer)) viewComp.viewerList.add(entity.hashCode)
      else if (this.isDisguised && standsStill(entity)) return
    }
    // For a ghost the coffer's `viewComp` is switched off, so `decideAll` skips it from the next
    // tick. The return also bypasses `report`, so a ghost sees coffers without finding them.
    if (entity.type === EntityType.CofferBox && viewer.roleType === RoleType.GHOST) {
      viewComp.enable = false
      return
    }
    this.testSight(target, viewer)
    if (viewComp.isInView) this.discoveries.report(target, viewer)
  }

  /** Some things are seen only from nearby, however far the light reaches. */
  private isTooFar({ viewComp: { viewDeep }, positionComp }: ViewNode, viewer: RoleEntity): boolean {
    // Zero or less means no limit. Otherwise one enabled light near the target is enough, even
    // when the viewer is far away.
    if (viewDeep <= 0) return false
    for (let i = 0; i < this.lightCount; i++) if (CombatMath.getDistance(positionComp, this.lights[i].positionComp) <= viewDeep) return false
    return CombatMath.getDistance(positionComp, viewer.positionComp) > viewDeep
  }

  /** What is near enough is noticed even in the dark and behind walls; the rest needs the flashlight or a point light. */
  private testSight(target: ViewNode, viewer: RoleEntity): void {
    const { viewComp, visibleComp, positionComp } = target
    const squaredDistance = (positionComp.sceneX - this.eye.x) ** 2 + (positionComp.sceneY - this.eye.y) ** 2
    const touching = visibleComp.viewRadius + (viewer.attributeComp.roleSkinTypeData?.collision ?? 0)
    // The radii combine as squares: with `touching` 30 and a sense radius of 40, the target is
    // noticed below a distance of 50. With a sense radius of 0 it must be closer than `touching`.
    if (squaredDistance - touching ** 2 < senseRadius(target.entity, viewer) ** 2) {
      viewComp.viewerList.add(viewer.hashCode)
      return
    }
    if (viewer.fanViewComp && addViewerIfSeen(viewer.fanViewComp, this.eye, target)) return
    for (let i = 0; i < this.lightCount; i++) addViewerIfSeen(this.lights[i].pointViewComp, this.lights[i].positionComp, target)
  }
}

/** Whether a list of user ids and entity keys names the viewed role. */
export function namesViewer(names: ReadonlySet<string>, viewer: CoreEntity): boolean {
  return names.size > 0 && (names.has(viewer.key) || names.has(viewer.ownerBattleUserId))
}

export function isHumanOrGhost({ subType }: CoreEntity): boolean {
  return subType === EntitySubType.Hum || subType === EntitySubType.Ghost
}

/** Whether the battle's rules show a downed player to the viewer, wherever he lies. */
export function showsDowned(player: CoreEntity, viewer: CoreEntity): boolean {
  // 0 shows him to everyone and 1 to his own camp. Any other value, or missing type data, shows
  // him to nobody.
  const rule = CombatApi.battleProxy.instanceTypeData?.inFloorViewVisibleType
  return rule === 0 || (rule === 1 && player.camp === viewer.camp)
}

function isPlayer(entity: CoreEntity): entity is RoleEntity {
  return entity.isRole() && isHumanOrGhost(entity)
}

function isAlwaysSeen({ entity, viewComp }: ViewNode, viewer: CoreEntity): boolean {
  return (
    entity.key === viewer.key ||
    namesViewer(viewComp.showViewList, viewer) ||
    viewComp.viewDisableRoleType === viewer.roleType ||
    viewComp.useViewByCamp === (entity.camp === viewer.camp ? SEEN_BY_OWN_CAMP : SEEN_BY_OTHER_CAMPS) ||
    CombatDefine.myResBool.value ||
    (CombatDefine.roleResBool.value && isHumanOrGhost(entity))
  )
}

function isFallenInPlainSight(player: RoleEntity, viewer: CoreEntity): boolean {
  return player.attributeComp.isDie || (player.attributeComp.hp <= 0 && showsDowned(player, viewer))
}

function standsStill({ attributeComp, roleActionComp, roleMoveComp }: RoleEntity): boolean {
  return attributeComp.hp > 0 && !roleActionComp.isActing && roleMoveComp.moveState === MoveState.Stop
}

function senseRadius({ type, subType }: CoreEntity, { attributeComp }: RoleEntity): number {
  if (type === EntityType.Item) return attributeComp.itemScope
  if (type === EntityType.ItemBox || type === EntityType.KeyBox) return attributeComp.boxScope
  return type === EntityType.Role && subType === EntitySubType.Hum ? attributeComp.humanScope : 0
}

/** If the view reaches the target, the view's entity becomes one of the target's viewers. */
function addViewerIfSeen(view: BaseViewComp, origin: Vec2, { viewComp, visibleComp, positionComp }: ViewNode): boolean {
  const { viewRadius, rotatePointViewData } = visibleComp
  // A positive radius makes the target a circle, and its corners are ignored. Otherwise it is a
  // polygon, measured from its rotated centre.
  const corners = viewRadius > 0 ? undefined : rotatePointViewData
  const offset = corners && visibleComp.rotateViewCenterPoint
  const x = positionComp.sceneX + (offset?.x ?? 0)
  const y = positionComp.sceneY + (offset?.y ?? 0)
  const squaredDistance = (x - origin.x) ** 2 + (y - origin.y) ** 2
  // With a range of 300 and a radius of 40, a circle is given up beyond 340. A view without
  // `calcOcclusion` needs no further test.
  if (squaredDistance > (view.viewRange + (corners ? visibleComp.boundsRadius : viewRadius)) ** 2) return false
  if (view.calcOcclusion) {
    const sight = view.sightPoly
    // Without a sight polygon nothing is seen. A circle that contains the view's origin is seen
    // without asking the polygon, for example radius 40 at distance 30.
    if (!sight || !(corners ? sight.meetsPolygon(corners) : squaredDistance <= viewRadius ** 2 || sight.meetsCircle(x, y, viewRadius))) return false
    viewComp.isInFanView = true
  }
  viewComp.viewerList.add(view.entity.hashCode)
  return true
}
