import { BattleTime } from '#common/BattleTime'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** ms of real time after which a banner is gone even if its animation has not ended. */
const LONGEST_HIDING = 500

export interface Banner {
  /** Smaller is more urgent. */
  priority: number
  /** ms of battle time. */
  duration: number
  /** Makes or refills the component, and puts it on the screen. */
  build(): FuiComponent | null
  /** The component is made for one showing. */
  isOneOff: boolean
}

/** One place for banners with its queue: free, showing, hiding, and free again. */
export class BannerPlace {
  readonly queue: Banner[] = []
  shown: Banner | null = null
  private view: FuiComponent | null = null
  private startTime = 0
  private hiding: TimerId | null = null

  get isHiding(): boolean {
    return this.hiding !== null
  }

  /** ms of battle time. */
  get shownFor(): number {
    return BattleTime.inst.passedTime - this.startTime
  }

  /** false: the place is taken, or nothing waits. */
  showNext(): boolean {
    if (this.shown || this.queue.length === 0) return false
    const banner = this.queue.shift()!
    this.view = banner.build()
    if (!this.view) return true
    this.shown = banner
    this.startTime = BattleTime.inst.passedTime
    this.view.getTransition('t0').play()
    return true
  }

  hide(): void {
    this.hiding = timers.once(() => this.free(), LONGEST_HIDING)
    this.view?.getTransition('t0').stop()
    this.view?.getTransition('t1').play(() => this.free())
  }

  clear(): void {
    this.queue.length = 0
    this.free()
  }

  private free(): void {
    const { view, shown } = this
    timers.clear(this.hiding)
    this.hiding = this.view = this.shown = null
    if (!view || view.isDisposed) return
    view.getTransition('t1').stop()
    if (shown?.isOneOff) view.dispose()
    else view.removeFromParent()
  }
}
