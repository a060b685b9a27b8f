import type { ContactHandler } from '#battle/comps/Contacts'
import { Contacts } from '#battle/comps/Contacts'
import type { ContactKind } from '#battle/define/CombatDefine'
import { BaseComponent } from '#battle/ecs/BaseComponent'

/** Relative to the entity. */
export interface CollisionCircle {
  type: number
  dx: number
  dy: number
  squaredRadius: number
}

/** One corner is relative to the entity, and the others lie to the right and above. The rectangle turns with the entity's display. */
export interface CollisionRect {
  dx: number
  dy: number
  width: number
  height: number
}

/** The shapes with which an entity touches others. For a role, also the listeners for its contacts. */
export class CollisionComp extends BaseComponent {
  static override readonly field = 'collisionComp'

  /** false: it touches nothing, and nothing touches it. */
  enable = true
  readonly circles: CollisionCircle[] = []
  rect: CollisionRect | null = null
  /** By event number, `EVENT_USER_…` of `CombatDefine`. */
  readonly contacts: (Contacts | undefined)[] = []

  /** Adding a handler twice for the same owner has no effect. Handlers of "remain" get a list that is changed afterwards. */
  addCollideEventListener(kind: ContactKind, event: number, handler: ContactHandler, owner?: unknown): void {
    this.contacts[event] ??= new Contacts()
    this.contacts[event].on(kind, handler, owner)
  }

  removeCollideEventListener(kind: ContactKind, event: number, handler: ContactHandler, owner?: unknown): void {
    this.contacts[event]?.off(kind, handler, owner)
  }

  getCollision(type: number): CollisionCircle | undefined {
    for (let i = 0; i < this.circles.length; i++) if (this.circles[i].type === type) return this.circles[i]
    return undefined
  }

  addCollision(type: number, dx: number, dy: number, squaredRadius: number): void {
    this.circles.push({ type, dx, dy, squaredRadius })
  }

  /** A value of 0 changes nothing. */
  updateCollision(type: number, dx: number, dy: number, squaredRadius: number): void {
    const circle = this.getCollision(type)
    if (!circle) return
    circle.dx = dx || circle.dx
    circle.dy = dy || circle.dy
    circle.squaredRadius = squaredRadius || circle.squaredRadius
  }

  /** Removes the first one of that type. */
  removeCollision(type: number): void {
    const circle = this.getCollision(type)
    if (circle) this.circles.splice(this.circles.indexOf(circle), 1)
  }
}
