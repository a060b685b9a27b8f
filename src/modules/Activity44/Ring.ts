/** s */
const SPIN = 2
const PAUSE = 0.2
export const CELLS = 10
const TURNS = 10

/** The light that runs around the prizes: ten turns for each result, slowing down to its cell. */
export class Ring {
  /** From 0. */
  litCell = 0
  private _results: number[] = []
  private _elapsed = 0
  private _ended: (() => void) | undefined

  get isRunning(): boolean {
    return this._results.length > 0
  }

  /** `results`: cells, counted from 1. */
  run(results: readonly number[]): Promise<void> {
    this._results = [...results]
    this._elapsed = 0
    return new Promise((ended) => {
      this._ended = ended
      if (!this.isRunning) ended()
    })
  }

  step(dt: number): void {
    if (!this.isRunning) return
    this._elapsed += dt
    const part = Math.min(1, this._elapsed / SPIN)
    this.litCell = Math.round((TURNS * CELLS + this._results[0] - 1) * part * (2 - part)) % CELLS
    if (this._elapsed < SPIN + PAUSE) return
    this._results.shift()
    this._elapsed = 0
    if (!this.isRunning) this._ended?.()
  }

  skip(): void {
    this._results = []
    this.litCell = 0
    this._ended?.()
  }
}
