/** A progress bar that fills with time. */
export class BattleProgressBarInfo {
  userID = ''
  /** Identifies the action that the bar belongs to. */
  key = ''
  /** The bar's look. */
  type = 0
  /** Percent. */
  progress = 0
  /** ms from 0 to 100. */
  totalTime = 0
  soundId = 0
  /** Whether it keeps its look whatever statuses the role has. */
  ignoreStatus = false
  autoRemove = false

  update(elapsedMs: number): void {
    this.progress += (elapsedMs / this.totalTime) * 100
  }
}
