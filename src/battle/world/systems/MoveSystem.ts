import { RoleNode } from '#battle/comps/nodes'
import type { PositionComp } from '#battle/comps/PositionComp'
import type { RoleMoveComp } from '#battle/comps/RoleMoveComp'
import { CombatApi } from '#battle/context/CombatApi'
import { advance } from '#battle/frames/displacement'
import { TIME_EPSILON } from '#battle/frames/slices'
import { NodeSystem } from '#battle/world/systems/NodeSystem'
import { Config } from '#common/Config'
import { MovePathType } from '#common/define/Enums'

/** Moves the roles: by the steps of the server's frames, or at their own speed if the client moves them. */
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

/** Applies the whole correction at once. Only the display is eased. */
function applyCorrection({ syncOffsetData: correction }: RoleMoveComp, position: PositionComp): void {
  if (correction.restX === 0 && correction.restY === 0) return
  position.moveTo(position.x + correction.restX, position.y + correction.restY)
  correction.reset()
}

/** Returns whether the frame's step is complete. The last slice takes the rest of it, so that the sum is exact. */
function walkByFrame(move: RoleMoveComp, position: PositionComp, sliceMs: number): boolean {
  const step = move.frameOffsetData
  step.syncFrameTime += sliceMs
  const isOver = step.syncFrameTime >= Config.syncFrameTime - TIME_EPSILON
  if (step.x === 0 && step.y === 0) return isOver
  const dx = isOver ? step.restX : (step.x * sliceMs) / Config.syncFrameTime
  const dy = isOver ? step.restY : (step.y * sliceMs) / Config.syncFrameTime
  step.syncDx += dx
  step.syncDy += dy
  return walk(move, position, dx, dy) || isOver
}

function walkBySpeed(move: RoleMoveComp, position: PositionComp, sliceMs: number): void {
  if (move.clientSpeedX === 0 && move.clientSpeedY === 0) return
  if (walk(move, position, (move.clientSpeedX * sliceMs) / 1000, (move.clientSpeedY * sliceMs) / 1000)) move.steering.onArrived()
}

/** Returns whether the role has reached its target. */
function walk({ targetPos }: RoleMoveComp, position: PositionComp, dx: number, dy: number): boolean {
  const { x, y } = position
  let hasArrived = false
  if (targetPos) hasArrived = advance(position, dx, dy, targetPos)
  else position.moveTo(x + dx, y + dy)
  position.walkedX += position.x - x
  position.walkedY += position.y - y
  return hasArrived
}
