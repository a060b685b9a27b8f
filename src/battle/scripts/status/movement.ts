/** Statuses that move their role to another place. */
import { CombatApi } from '#battle/context/CombatApi'
import { registerScripts } from '#battle/context/ScriptDefine'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { StatusScript } from '#battle/scripts/status/StatusScript'
import type { Vec2 } from '#platform/util/geometry'

/** Also updates the present walk and the predicted places, which would otherwise move the role back. */
function setPos({ key, positionComp, roleMoveComp }: RoleEntity, place: Vec2): void {
  if (roleMoveComp.targetPos) roleMoveComp.targetPos = place
  positionComp.moveTo(place.x, place.y)
  roleMoveComp.resetSyncOffsetData()
  CombatApi.sync.addFlashDelta(key, place)
}

/** Puts the role on the end point. */
class status_2004 extends StatusScript {
  override readonly isSelfContained = true

  protected override start(): boolean {
    const terminus = this.m_pExData?.condition?.terminus
    if (terminus) setPos(this.m_pEntity, { ...terminus })
    return true
  }
}

/** A dash: moves the role to the end point, which the server may still change. */
class status_2007 extends StatusScript {
  private isSliding = false
  /** Units a ms. */
  private readonly velocity = { x: 0, y: 0 }
  private readonly next = { x: 0, y: 0 }

  protected override start(): boolean {
    const { origin, terminus, speed = this.m_pEntity.roleMoveComp.moveSpeed } = this.m_pExData?.condition ?? {}
    if (!origin || !terminus) return true
    const dx = terminus.x - origin.x
    const dy = terminus.y - origin.y
    this.isSliding = dx !== 0 || dy !== 0
    if (!this.isSliding) return true
    const duration = (Math.hypot(dx, dy) / speed) * 1000
    this.velocity.x = dx / duration
    this.velocity.y = dy / duration
    return false
  }

  protected override step(sliceMs: number): boolean {
    const terminus = this.m_pExData?.condition?.terminus
    if (!terminus) return true
    this.advance('x', terminus.x, sliceMs)
    this.advance('y', terminus.y, sliceMs)
    setPos(this.m_pEntity, this.next)
    return this.next.x === terminus.x && this.next.y === terminus.y
  }

  protected override release(): void {
    const terminus = this.m_pExData?.condition?.terminus
    if (this.isSliding && terminus) setPos(this.m_pEntity, { ...terminus })
  }

  private advance(axis: 'x' | 'y', goal: number, sliceMs: number): void {
    const stride = this.velocity[axis] * sliceMs
    this.next[axis] = this.m_pEntity.positionComp[axis] + stride
    if (Math.abs(goal - this.next[axis]) > Math.abs(stride)) return
    this.next[axis] = goal
    this.velocity[axis] = 0
  }
}

registerScripts({ status_2004, status_2007 })
