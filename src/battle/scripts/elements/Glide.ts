import type { PositionComp } from '#battle/comps/PositionComp'
import { CombatMath } from '#battle/context/CombatMath'

/** A straight move at a constant speed. Unlike a tween, it is advanced by its script, so it pauses and ends together with that. */
export class Glide {
  private toX = 0
  private toY = 0
  private remainingMs = 0
  isUnderWay = false

  constructor(private readonly position: PositionComp) {}

  /** Degrees from the x axis toward the y axis. */
  get heading(): number {
    return CombatMath.rad2Deg(Math.atan2(this.toY - this.position.y, this.toX - this.position.x))
  }

  start(x: number, y: number, seconds: number): void {
    this.toX = x
    this.toY = y
    this.remainingMs = seconds * 1000
    this.isUnderWay = true
  }

  stop(): void {
    this.isUnderWay = false
  }

  /** Returns true in the call in which the entity arrives. */
  advance(ms: number): boolean {
    if (!this.isUnderWay) return false
    const { position } = this
    const share = ms < this.remainingMs ? ms / this.remainingMs : 1
    position.moveTo(position.x + (this.toX - position.x) * share, position.y + (this.toY - position.y) * share)
    this.remainingMs -= ms
    this.isUnderWay = share < 1
    return !this.isUnderWay
  }
}
