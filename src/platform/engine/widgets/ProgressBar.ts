import { Graphics } from '#platform/engine/render/Graphics'

/** Fills the box of its node from the left. */
export class ProgressBar extends Graphics {
  private _progress = 0

  /** 0 to 1 */
  get progress(): number {
    return this._progress
  }

  set progress(value: number) {
    const { width, height, anchorX, anchorY } = this.node
    this._progress = Math.min(1, Math.max(0, value))
    this.clear()
    this.roundRect(-anchorX * width, -anchorY * height, width * this._progress, height, height / 2)
    this.fill()
  }
}
