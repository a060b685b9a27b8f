import { NodeComponent } from '#platform/engine/NodeComponent'
import type { Label } from '#platform/engine/render/Label'
import { now } from '#platform/engine/time'

/** Percentage that isn't exceeded before `finish` is called. */
const MAX_ESTIMATE = 95

/** Shows an estimated progress for something whose progress is unknown. */
export class VirtualProgressLabel extends NodeComponent {
  label!: Label
  private totalMs = 0
  private startTime = 0
  private percent = MAX_ESTIMATE
  private finishCB: (() => void) | null = null

  startProgress(totalMs: number): void {
    this.totalMs = totalMs
    this.startTime = now()
    this.percent = MAX_ESTIMATE
    this.schedule(this.rise, 0.05)
  }

  /** Counts quickly to 100, then calls `callback`. */
  finish(callback: () => void): void {
    this.finishCB = callback
    this.unschedule(this.rise)
    this.schedule(this.end, 0.01)
  }

  private readonly rise = (): void => {
    const fraction = (now() - this.startTime) / this.totalMs
    this.show(Math.ceil(Math.min(1, fraction) * this.percent))
  }

  private readonly end = (): void => {
    this.percent++
    this.show(this.percent)
    if (this.percent < 100) return
    this.unschedule(this.end)
    this.finishCB?.()
  }

  private show(percent: number): void {
    this.label.string = `${percent}%`
  }
}
