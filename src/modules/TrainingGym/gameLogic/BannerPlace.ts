import { passedTime } from '#common/BattleTime'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** In real time. A banner is removed after this time even if its animation has not ended. */
const HIDE_TIMEOUT_MS = 500

export interface Banner {
  /** Smaller is more urgent. */
  priority: number
  /** ms of battle time. */
  duration: number
  /** Builds the component or fills it again, and puts it on the screen. */
  build(): FuiComponent | null
  /** true: the component is disposed after it was shown. */
  isOneOff: boolean
}

/** A place on the screen that shows one banner at a time; the others wait in its queue. */
export class BannerPlace {
  readonly queue: Banner[] = []
  shown: Banner | null = null
  private view: FuiComponent | null = null
  private startTime = 0
  private hideTimer: TimerId | null = null

  get isHiding(): boolean {
    return this.hideTimer !== null
  }

  /** ms of battle time. */
  get shownFor(): number {
    return passedTime() - this.startTime
  }

  /** false: a banner is still shown, or the queue is empty. */
  showNext(): boolean {
    if (this.shown || this.queue.length === 0) return false
    const banner = this.queue.shift()!
    this.view = banner.build()
    if (!this.view) return true
    this.shown = banner
    this.startTime = passedTime()
    this.view.getTransition('t0').play()
    return true
  }

  hide(): void {
    this.hideTimer = timers.once(() => this.removeShown(), HIDE_TIMEOUT_MS)
    this.view?.getTransition('t0').stop()
    this.view?.getTransition('t1').play(() => this.removeShown())
  }

  clear(): void {
    this.queue.length = 0
    this.removeShown()
  }

  private removeShown(): void {
    const { view, shown } = this
    timers.clear(this.hideTimer)
    this.hideTimer = this.view = this.shown = null
    if (!view || view.isDisposed) return
    view.getTransition('t1').stop()
    if (shown?.isOneOff) view.dispose()
    else view.removeFromParent()
  }
}
