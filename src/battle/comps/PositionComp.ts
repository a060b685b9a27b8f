import type { Pos } from '#battle/define/snapshot'
import { BaseComponent } from '#battle/ecs/BaseComponent'

/** ms of a role's past that followers can ask for. */
const TRAIL_TIME = 5000

/** A place that the entity has been at, and the battle time. */
interface TrailPoint extends Pos {
  time: number
}

/** The entity's place according to the rules. Its display follows a little later. */
export class PositionComp extends BaseComponent {
  static override readonly field = 'positionComp'

  /** `x` and `y` in whole units. */
  sceneX = 0
  sceneY = 0
  /** The scene position before the last tick, from which a finger between two ticks learns whether the role walks. */
  preSceneX = 0
  preSceneY = 0
  /** How far it has walked since the last tick, which the display shows sooner than a correction. */
  walkedX = 0
  walkedY = 0
  /** The display jumps to the position once, instead of easing there. */
  renderPosImmediately = true
  /** Extra ticks over which the display eases out a correction. */
  compareSimTweenNum = 0
  needFoot = false
  /** Whether recent places are kept, for effects that follow with a delay. */
  needMoveData = false
  /** A snapshot after a reconnect may move the role. */
  reconnectPos = true
  /** Where the last footprint was left, or would have been if the role left any. */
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

  /** Moves the entity without easing. */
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
    const point = trail.length > 0 && trail[0].time < time - TRAIL_TIME ? trail.shift()! : { x: 0, y: 0, time }
    point.x = this.sceneX
    point.y = this.sceneY
    point.time = time
    trail.push(point)
  }

  /** The last place recorded at that battle time or before. */
  getMoveData(time: number): Readonly<Pos> | undefined {
    for (let i = this.trail.length - 1; i >= 0; i--) if (this.trail[i].time <= time) return this.trail[i]
    return undefined
  }

  removeMoveData(): void {
    this.trail.length = 0
  }
}
