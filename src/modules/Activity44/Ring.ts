const SPIN_SECONDS = 2
const PAUSE_SECONDS = 0.2
export const CELLS = 10
const TURNS = 10

/** The light that runs around the prizes: ten turns for each result, slowing down to its cell. */
export class Ring {
  /** Index of the cell that has the light. */
  litCell = 0
  private results: number[] = []
  private elapsed = 0
  private onEnd: (() => void) | undefined

  get isRunning(): boolean {
    return this.results.length > 0
  }

  /** `results`: cells, counted from 1. */
  run(results: readonly number[]): Promise<void> {
    this.results = [...results]
    this.elapsed = 0
    return new Promise((onEnd) => {
      this.onEnd = onEnd
      if (!this.isRunning) onEnd()
    })
  }

  step(dt: number): void {
    if (!this.isRunning) return
    this.elapsed += dt
    const part = Math.min(1, this.elapsed / SPIN_SECONDS)
    this.litCell = Math.round((TURNS * CELLS + this.results[0] - 1) * part * (2 - part)) % CELLS
    if (this.elapsed < SPIN_SECONDS + PAUSE_SECONDS) return
    this.results.shift()
    this.elapsed = 0
    if (!this.isRunning) this.onEnd?.()
  }

  skip(): void {
    this.results = []
    this.litCell = 0
    this.onEnd?.()
  }
}
