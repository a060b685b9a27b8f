import type { NumberText } from '#battle/hud/pieces/NumberText'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** A panel that disposes itself when its time is up. */
export abstract class TimedPanel extends FuiComponent {
  /** ms */
  protected abstract readonly lifetime: number
  protected shownTime = 0
  /** Counts the seconds that are left, if the panel shows them. */
  protected seconds?: NumberText

  OnEcsUpdate(elapsed: number): void {
    this.shownTime += elapsed
    if (this.shownTime >= this.lifetime) this.close()
    else if (!this.isDisposed) this.seconds?.show(Math.ceil((this.lifetime - this.shownTime) / 1000))
  }

  close(): void {
    if (!this.isDisposed) this.dispose()
  }
}
