import { RoleNode } from '#battle/comps/nodes'
import type { PositionComp } from '#battle/comps/PositionComp'
import type { RoleMoveComp } from '#battle/comps/RoleMoveComp'
import { CombatApi } from '#battle/context/CombatApi'
import { TIME_EPSILON } from '#battle/frames/slices'
import { NodeSystem } from '#battle/world/systems/NodeSystem'
import { Config } from '#common/Config'
import { MovePathType } from '#common/define/enums/battle'

/** Closer than 2 units is there. */
const ARRIVED_SQUARED = 4
/** A role that is farther than this beyond its target has not overshot it, but has been put elsewhere. */
const OVERSHOOT_SQUARED = 60 ** 2

/** Walks the roles: by the steps of the server's frames, or by their own speed where the client moves them. */
export class MoveSystem extends NodeSystem<RoleNode> {
  override lazy = false
  protected readonly nodeClass = RoleNode

  protected updateNode({ entity: role }: RoleNode, sliceMs: number): void {
    const { roleMoveComp: move, positionComp: position } = role
    applyCorrection(move, position)
    if (role.attributeComp.isDie || !move.moveTypeBoo.value || move.movePathType === MovePathType.GUIDE_PATH) {
      CombatApi.sync.setSyncMoveComplete(role.key)
      return
    }
    if (move.clientMove) {
      walkBySpeed(move, position, sliceMs)
      return
    }
    if (walkByFrame(move, position, sliceMs)) CombatApi.sync.setSyncMoveComplete(role.key)
    if (role === CombatApi.controlEntity) move.steering.update(sliceMs)
  }
}

/** All at once: the display eases it out. */
function applyCorrection({ syncOffsetData: correction }: RoleMoveComp, position: PositionComp): void {
  if (correction.restX === 0 && correction.restY === 0) return
  position.moveTo(position.x + correction.restX, position.y + correction.restY)
  correction.reset()
}

/** The last slice of a frame takes whatever is left of its step, so that the sum is exact. true: the step is done. */
function walkByFrame(move: RoleMoveComp, position: PositionComp, sliceMs: number): boolean {
  const step = move.frameOffsetData
  step.syncFrameTime += sliceMs
  const isOver = step.syncFrameTime >= Config.syncFrameTime - TIME_EPSILON
  if (step.x === 0 && step.y === 0) return isOver
  const dx = isOver ? step.restX : (step.x * sliceMs) / Config.syncFrameTime
  const dy = isOver ? step.restY : (step.y * sliceMs) / Config.syncFrameTime
  step.syncDx += dx
  step.syncDy += dy
  return advance(move, position, dx, dy) || isOver
}

function walkBySpeed(move: RoleMoveComp, position: PositionComp, sliceMs: number): void {
  if (move.clientSpeedX === 0 && move.clientSpeedY === 0) return
  if (advance(move, position, (move.clientSpeedX * sliceMs) / 1000, (move.clientSpeedY * sliceMs) / 1000)) move.steering.arrived()
}

/** true: the role has reached its target, and stays on it. */
function advance({ targetPos: target, syncBeginPos: begin }: RoleMoveComp, position: PositionComp, dx: number, dy: number): boolean {
  const x = position.x + dx
  const y = position.y + dy
  const leftX = target ? target.x - x : Number.POSITIVE_INFINITY
  const leftY = target ? target.y - y : 0
  const leftSquared = leftX * leftX + leftY * leftY
  const hasPassed = !!target && !!begin && leftX * (target.x - begin.x) + leftY * (target.y - begin.y) < 0
  if (!target || (leftSquared >= ARRIVED_SQUARED && !hasPassed)) {
    position.moveTo(x, y)
    return false
  }
  if (leftSquared < OVERSHOOT_SQUARED) position.moveTo(target.x, target.y)
  return true
}
