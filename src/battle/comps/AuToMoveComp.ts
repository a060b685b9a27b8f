import type { Pos } from '#battle/define/snapshot'
import { BaseComponent } from '#battle/ecs/BaseComponent'

/** A walk that the client makes up: `AuToMoveSystem` leads the role along the points. */
export class AuToMoveComp extends BaseComponent {
  static override readonly field = 'auToMoveComp'

  /** The points that are still to be reached. */
  points: Pos[] = []
  /** The walk is under way; setting this to false stops the role where it is. */
  isPending = false
  onArrival: (() => void) | null = null

  walk(points: readonly Pos[], onArrival: (() => void) | null = null): void {
    this.points = [...points]
    this.onArrival = onArrival
    this.isPending = points.length > 0
  }

  clear(): void {
    this.walk([])
  }
}
