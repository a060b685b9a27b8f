import { NodeComponent } from '#platform/engine/NodeComponent'
import type { Label } from '#platform/engine/render/Label'
import { now } from '#platform/engine/time'

/** Per cent at which the progress waits for the real end. */
const CEILING = 95

/** Per cents for a wait that nobody can measure. */
export class VirtualProgressLabel extends NodeComponent {
  label!: Label
  private totalMs = 0
  private startTime = 0
  private percent = CEILING
  private finishCB: (() => void) | null = null

  startProgress(totalMs: number): void {
    this.totalMs = totalMs
    this.startTime = now()
    this.percent = CEILING
    this.schedule(this.rise, 0.05)
  }

  /** Counts the rest quickly, then goes on. */
  finish(goOn: () => void): void {
    this.finishCB = goOn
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
