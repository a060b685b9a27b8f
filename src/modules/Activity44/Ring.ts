/** s */
const SPIN = 2
const PAUSE = 0.2
export const CELLS = 10
const TURNS = 10

/** The light that runs around the prizes: ten turns for each result, slowing down to its cell. */
export class Ring {
  /** From 0. */
  litCell = 0
  private results: number[] = []
  private elapsed = 0
  private ended: (() => void) | undefined

  get isRunning(): boolean {
    return this.results.length > 0
  }

  /** `results`: cells, counted from 1. */
  run(results: readonly number[]): Promise<void> {
    this.results = [...results]
    this.elapsed = 0
    return new Promise((ended) => {
      this.ended = ended
      if (!this.isRunning) ended()
    })
  }

  step(dt: number): void {
    if (!this.isRunning) return
    this.elapsed += dt
    const part = Math.min(1, this.elapsed / SPIN)
    this.litCell = Math.round((TURNS * CELLS + this.results[0] - 1) * part * (2 - part)) % CELLS
    if (this.elapsed < SPIN + PAUSE) return
    this.results.shift()
    this.elapsed = 0
    if (!this.isRunning) this.ended?.()
  }

  skip(): void {
    this.results = []
    this.litCell = 0
    this.ended?.()
  }
}
