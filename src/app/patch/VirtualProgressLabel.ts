import { NodeComponent } from '#platform/engine/NodeComponent'
import type { Label } from '#platform/engine/render/Label'
import { now } from '#platform/engine/time'

/** Percentage that isn't exceeded before `finish` is called. */
const MAX_ESTIMATE = 95

/** Shows an estimated progress for something whose progress is unknown. */
export class VirtualProgressLabel extends NodeComponent {
  label!: Label
  /** 0: nothing is under way. */
  private totalMs = 0
  private startTime = 0
  /** Only `countToEnd` raises it. */
  private percent = MAX_ESTIMATE
  private finishCB: (() => void) | null = null

  startProgress(totalMs: number): void {
    this.totalMs = totalMs
    this.startTime = now()
    this.percent = MAX_ESTIMATE
    this.finishCB = null
  }

  /** Counts quickly to 100, then calls `callback`. */
  finish(callback: () => void): void {
    this.finishCB = callback
  }

  override update(): void {
    if (this.totalMs === 0) return
    if (this.finishCB) this.countToEnd(this.finishCB)
    else this.show(Math.ceil(Math.min(1, (now() - this.startTime) / this.totalMs) * MAX_ESTIMATE))
  }

  private countToEnd(callback: () => void): void {
    this.percent++
    this.show(this.percent)
    if (this.percent < 100) return
    this.totalMs = 0
    callback()
  }

  private show(percent: number): void {
    this.label.string = `${percent}%`
  }
}
