import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { Vec2 } from '#platform/util/geometry'

/** A walk along points that the client has chosen. `AuToMoveSystem` moves the role. */
export class AuToMoveComp extends BaseComponent {
  static override readonly field = 'auToMoveComp'

  /** The points that are still to be reached. */
  points: Vec2[] = []
  /** Whether the walk is under way. Setting this to false stops it. */
  isPending = false
  onArrival: (() => void) | null = null

  walk(points: readonly Vec2[], onArrival: (() => void) | null = null): void {
    this.points = [...points]
    this.onArrival = onArrival
    this.isPending = points.length > 0
  }

  clear(): void {
    this.walk([])
  }
}
