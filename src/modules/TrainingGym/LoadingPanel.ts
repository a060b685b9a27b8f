import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'

/** Covers the replay while it loads or catches up. The bar doesn't show real progress: it grows to about two thirds and waits there. */
export class LoadingPanel extends MyFuiComponent {
  private txtProgress!: FuiObject
  private loadingProgress!: FuiProgressBar
  private readonly maxWhileLoading = 60 + 10 * Math.random()
  private isComplete = false

  setProgress(percent: number): void {
    this.isComplete = false
    this.loadingProgress.value = percent
  }

  setToComplete(): void {
    this.isComplete = true
    this.loadingProgress.tweenValue(100, 0.1)
  }

  override onFrame(): void {
    const bar = this.loadingProgress
    this.txtProgress.text = `${Math.floor(bar.value)}%`
    if (!this.isComplete && bar.value <= this.maxWhileLoading) bar.value += Math.random()
  }
}
