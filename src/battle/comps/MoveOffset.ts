/** A displacement that is applied to a role step by step. */
export class MoveOffset {
  x = 0
  y = 0
  timeScale = 1
  /** The part that has been applied, and the time that has passed, in ms. */
  syncDx = 0
  syncDy = 0
  syncFrameTime = 0

  get restX(): number {
    return this.x - this.syncDx
  }

  get restY(): number {
    return this.y - this.syncDy
  }

  reset(): void {
    this.x = this.y = this.syncDx = this.syncDy = this.syncFrameTime = 0
    this.timeScale = 1
  }
}
