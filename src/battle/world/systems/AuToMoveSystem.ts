/*
 * Each slice turns the role towards the first point and moves it there at its current speed.
 * Reached points are dropped, and the callback runs after the last.
 */
import { RoleNode } from '#battle/comps/nodes'
import { angleOfHeading, directionOf } from '#battle/frames/displacement'
import { NodeSystem } from '#battle/world/systems/NodeSystem'

/** Moves roles along the points of a guided walk. */
export class AuToMoveSystem extends NodeSystem<RoleNode> {
  override lazy = false
  protected readonly nodeClass = RoleNode

  protected updateNode({ entity: role }: RoleNode, sliceMs: number): void {
    const { auToMoveComp: walk, roleMoveComp: move, positionComp: position } = role
    if (walk.points.length === 0) return
    if (!walk.isPending || role.attributeComp.isDie) {
      move.stopMove()
      return
    }
    if (!move.moveTypeBoo.value) return
    const { x, y } = walk.points[0]
    const dx = x - position.x
    const dy = y - position.y
    // Part of the remaining way that this slice covers: speed 200 for 50 ms over a distance of 100
    // gives 0.1. From 1 on, and for the NaN of a standstill on the point, the point counts as
    // reached.
    const share = (move.currSpeed * sliceMs) / 1000 / Math.hypot(dx, dy)
    if (dx !== 0 || dy !== 0) role.displayComp.lerpAngle = angleOfHeading(Number.isNaN(move.fixedRadian) ? directionOf(dx, dy) : move.fixedRadian)
    if (share < 1) {
      position.moveTo(position.x + dx * share, position.y + dy * share)
      return
    }
    position.moveTo(x, y)
    walk.points.shift()
    if (walk.points.length > 0) return
    const { onArrival } = walk
    walk.clear()
    onArrival?.()
  }
}
