/** A step of a voice script. */
export interface Step {
  /** The delay before the step, called once. Without it, the step begins at once. */
  delayMs?(): number
  /** While this returns false, the step waits. */
  needs?(): boolean
  /** As soon as this returns true, the step is skipped. */
  skips?(): boolean
  /** Whether the next step waits until `act` calls `next`. */
  waits?: boolean
  act(next: () => void): void
}

export class Steps {
  private index = 0
  /** The rest of the present step's delay; null: the delay hasn't been chosen yet. */
  private remainingMs: number | null = null
  private isWaiting = false
  private readonly steps: readonly Step[]

  constructor(...steps: Step[]) {
    this.steps = steps
  }

  get isDone(): boolean {
    return this.index >= this.steps.length
  }

  /** A step's delay begins with the update after the one in which it is chosen. */
  update(ms: number): void {
    while (!this.isDone && !this.isWaiting) {
      const step = this.steps[this.index]
      if (step.needs?.() === false) return
      if (step.skips?.()) {
        this.next()
        continue
      }
      if (!this.isDue(step, ms)) return
      this.isWaiting = true
      step.act(this.next)
      if (!step.waits) this.next()
    }
  }

  private isDue(step: Step, ms: number): boolean {
    if (!step.delayMs) return true
    if (this.remainingMs === null) {
      this.remainingMs = step.delayMs()
      return false
    }
    this.remainingMs -= ms
    return this.remainingMs <= 0
  }

  private readonly next = (): void => {
    this.index++
    this.remainingMs = null
    this.isWaiting = false
  }
}
