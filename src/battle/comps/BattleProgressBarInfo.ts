/** One bar that fills by itself. */
export class BattleProgressBarInfo {
  userID = ''
  /** Names the action. */
  key = ''
  /** The bar's look. */
  type = 0
  /** Percent. */
  progress = 0
  /** ms from 0 to 100. */
  totalTime = 0
  soundId = 0
  /** Statuses don't change its look. */
  ignoreStatus = false
  autoRemove = false

  update(elapsedMs: number): void {
    this.progress += (elapsedMs / this.totalTime) * 100
  }
}
