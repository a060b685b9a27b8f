export class AnimationState {
  readonly name!: string
  /** Seconds of one play. */
  readonly totalTime!: number
  /** Seconds inside the current play. */
  currentTime = 0
  timeScale = 1
  readonly playTimes!: number
  readonly isCompleted!: boolean
  /** Until another state has replaced it. */
  readonly isLive!: boolean
  /** Whether this state may change slots. */
  displayControl = true
  stop(): void {}
}
