import type { Pos } from '#battle/define/snapshot'
import { BaseComponent } from '#battle/ecs/BaseComponent'

/** A walk along points that the client has chosen. `AuToMoveSystem` moves the role. */
export class AuToMoveComp extends BaseComponent {
  static override readonly field = 'auToMoveComp'

  /** The points that are still to be reached. */
  points: Pos[] = []
  /** Whether the walk is under way. Setting this to false stops it. */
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
