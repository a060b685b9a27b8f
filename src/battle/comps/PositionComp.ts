import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { Vec2 } from '#platform/util/geometry'

/** A place of the entity at a battle time. */
interface TrailPoint extends Vec2 {
  time: number
}

/** The entity's position for all rules. Its display follows a little later. */
export class PositionComp extends BaseComponent {
  static override readonly field = 'positionComp'

  /** `x` and `y` in whole units. */
  sceneX = 0
  sceneY = 0
  /** The scene position before the last tick. Touches between two ticks compare it to see whether the role is walking. */
  preSceneX = 0
  preSceneY = 0
  /** The way that it has walked since the last tick. The display shows it faster than a correction. */
  walkedX = 0
  walkedY = 0
  /** Set to let the display jump to the position once, instead of easing there. */
  renderPosImmediately = true
  /** Additional ticks for easing a correction. */
  compareSimTweenNum = 0
  needFoot = false
  /** Whether recent places are kept, for effects that follow with a delay. */
  needMoveData = false
  /** For how many ms they are kept. */
  trailMs = 5000
  /** A snapshot after a reconnect may move the role. */
  reconnectPos = true
  /** The place of the last footprint. It is updated even if the role leaves none. */
  readonly lastFootprint = { x: 0, y: 0 }

  private exactX = 0
  private exactY = 0
  /** The scene position at the end of the last tick. */
  private lastX = 0
  private lastY = 0
  /** Oldest first. */
  private readonly trail: TrailPoint[] = []

  get x(): number {
    return this.exactX
  }

  set x(x: number) {
    this.exactX = x
    this.sceneX = Math.round(x)
  }

  get y(): number {
    return this.exactY
  }

  set y(y: number) {
    this.exactY = y
    this.sceneY = Math.round(y)
  }

  moveTo(x: number, y: number): void {
    this.x = x
    this.y = y
  }

  /** Moves the entity, and its display without easing. */
  jumpTo(x: number, y: number): void {
    this.moveTo(x, y)
    this.renderPosImmediately = true
  }

  endTick(): void {
    this.walkedX = this.walkedY = 0
    this.preSceneX = this.lastX
    this.preSceneY = this.lastY
    this.lastX = this.sceneX
    this.lastY = this.sceneY
  }

  addMoveData(time: number): void {
    const { trail } = this
    if (trail.at(-1)?.time === time) return
    const point = trail.length > 0 && trail[0].time < time - this.trailMs ? trail.shift()! : { x: 0, y: 0, time }
    point.x = this.sceneX
    point.y = this.sceneY
    point.time = time
    trail.push(point)
  }

  /** The last place recorded at that battle time or before. */
  getMoveData(time: number): Readonly<Vec2> | undefined {
    for (let i = this.trail.length - 1; i >= 0; i--) if (this.trail[i].time <= time) return this.trail[i]
    return undefined
  }

  removeMoveData(): void {
    this.trail.length = 0
  }
}
