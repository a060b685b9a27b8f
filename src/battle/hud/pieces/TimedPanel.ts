import { FuiComponent } from '#platform/ui/FuiComponent'

/** A panel that disposes itself when its time is up. */
export abstract class TimedPanel extends FuiComponent {
  /** ms */
  protected abstract readonly lifetime: number
  protected shownTime = 0

  OnEcsUpdate(elapsed: number): void {
    this.shownTime += elapsed
    if (this.shownTime >= this.lifetime) this.close()
  }

  close(): void {
    if (!this.isDisposed) this.dispose()
  }
}
