/** What a voice script does, one thing after another. */
export interface Step {
  /** Asked once, when the step's turn comes. Without it the step acts at once. */
  delayMs?(): number
  /** While this is false the step doesn't run. */
  needs?(): boolean
  /** As soon as this returns true, the step is skipped. */
  skips?(): boolean
  /** The next step waits until `act` calls `next`. */
  waits?: boolean
  act(next: () => void): void
}

export class Steps {
  private index = 0
  /** null: the present step's delay hasn't been drawn. */
  private remainingMs: number | null = null
  private isWaiting = false
  private readonly steps: readonly Step[]

  constructor(...steps: Step[]) {
    this.steps = steps
  }

  get isDone(): boolean {
    return this.index >= this.steps.length
  }

  /** The time of the update in which a step's delay is chosen doesn't count. */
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
