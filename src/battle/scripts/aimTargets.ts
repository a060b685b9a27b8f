/** Helpers for aiming skills and items: the first target, the mark in the circle, and obstacles. */
import { RoleNode } from '#battle/comps/nodes'
import type { PositionComp } from '#battle/comps/PositionComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { hasRule } from '#battle/context/player'
import { HeroType } from '#battle/define/BattleEnums'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { QuadTreeType } from '#battle/geometry/HinderType'
import type { PolyDefault } from '#battle/geometry/PolyDefault'
import type { BattleAreaCircleComp } from '#battle/hud/controls/aim/BattleAreaCircleComp'
import { StatusDefine } from '#common/define/StatusDefine'
import { MathUtil } from '#common/MathUtil'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'

export const AIM_TREES = [QuadTreeType.SKILL, QuadTreeType.DYNAMIC]

/** The `param` of a script that chooses a target by itself. */
export interface AimParam {
  /** 0: it aims at other camps; anything else: at the own one. */
  selfCamp?: number
  distance?: number
  /** The target's highest hit points; 0: only downed roles. */
  hp?: number
  /** 1: without a target, the mark in the circle is placed at full range. */
  farDistance?: number
}

export type TargetTest = (role: RoleEntity, param: AimParam) => boolean

const ANY_HP = 100_000
/** A role walks about this far until the server has received the request. */
const WALK_UNTIL_RECEIPT = 50

export const hasWantedHp: TargetTest = ({ attributeComp: { hp } }, { hp: limit = ANY_HP }) => hp <= limit && (limit <= 0 || hp > 0)

const isSeenTarget: TargetTest = (role, param) => !role.statusComp.isVisible && role.visibleComp.visible && hasWantedHp(role, param)

export const isCircleTarget: TargetTest = (role, param) => !!role.attributeComp.roleTypeData.autoSelectFire && isSeenTarget(role, param)

/** Whether a compass or a card could show where the player is. */
export function isFindable(role: RoleEntity): boolean {
  const { hurtInfloor, heroType } = role.attributeComp
  return !hurtInfloor && heroType === HeroType.Hero && !role.statusComp.isVisible && !hasRule(role, StatusDefine.STATUS_TYPE_NO_LUOPAN_SEARCH)
}

/** The nearest living role in view and within range that passes the test. */
function nearestTarget(param: AimParam, range: number, counts: TargetTest): RoleEntity | undefined {
  const self = CombatApi.controlEntity
  if (!self) return undefined
  let nearest: RoleEntity | undefined
  let least = range ** 2
  for (let node = CombatApi.creator.getNodeList(RoleNode).head; node; node = node.next) {
    const role = node.entity
    const isOfCamp = param.selfCamp === 0 ? role.camp !== 0 && role.camp !== self.camp : role.camp === self.camp
    if (!isOfCamp || role.attributeComp.isDie || !role.viewVisibleComp?.isInView || !counts(role, param)) continue
    const squaredDistance = CombatMath.getDistance(self.positionComp, role.positionComp)
    if (squaredDistance >= least) continue
    least = squaredDistance
    nearest = role
  }
  return nearest
}

/** Turns an arrow to the nearest target, or without one in the direction that the role faces. Does nothing if `param` has no range. */
export function aimArrow(arrow: FuiObject, param: AimParam | null | undefined, counts: TargetTest = isSeenTarget): void {
  const self = CombatApi.controlEntity
  if (!self?.isRole() || (param && !param.distance)) return
  const isOther: TargetTest = (role, wanted) => role !== self && counts(role, wanted)
  const target = param?.distance ? nearestTarget(param, param.distance, isOther) : undefined
  arrow.rotation = -(target ? CombatMath.getNewAng(target.positionComp, self.positionComp) : self.displayComp.angle)
}

/** Puts the mark in the circle on the nearest target, or without one ahead of the role or on the centre. */
export function aimCircle(circle: BattleAreaCircleComp, param: AimParam, range: number): void {
  const self = CombatApi.controlEntity
  if (!self?.isRole()) return
  const target = nearestTarget(param, range, isCircleTarget)?.positionComp
  const ahead = param.farDistance === 1 ? range : 0
  const x = target ? target.sceneX - self.positionComp.sceneX : ahead * Math.cos(self.displayComp.facing)
  const y = target ? target.sceneY - self.positionComp.sceneY : ahead * Math.sin(self.displayComp.facing)
  circle.smallComp.setPosition(x / circle.scaleX, y / circle.scaleY)
}

/** The place in the scene of the mark in a circle around this role. */
export function placeOfMark({ smallComp: mark, scaleX, scaleY }: BattleAreaCircleComp, { sceneX, sceneY }: PositionComp): Vec2 {
  return { x: sceneX + mark.x * scaleX, y: sceneY + mark.y * scaleY }
}

/** The place of the mark that is sent to the server. If the role is walking away from it, it is moved along, so that it is still within range then. */
export function targetOfMark(circle: BattleAreaCircleComp, at: PositionComp): Vec2 {
  const { x, y } = placeOfMark(circle, at)
  return { x: x + lead(at.sceneX - at.preSceneX, circle.smallComp.x), y: y + lead(at.sceneY - at.preSceneY, circle.smallComp.y) }
}

function lead(step: number, offset: number): number {
  return step * offset < 0 ? Math.sign(step) * WALK_UNTIL_RECEIPT : 0
}

/** The obstacles around the line that stop a skill or an item. */
export function obstaclesBetween(from: Vec2, to: Vec2, mask?: number): PolyDefault[] {
  const found: PolyDefault[] = []
  CombatApi.meshMap.retrieve(MathUtil.getPathAreaPoly(from, to), found, AIM_TREES, mask)
  return found
}
