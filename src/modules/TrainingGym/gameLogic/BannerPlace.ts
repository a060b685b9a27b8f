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
  private _view: FuiComponent | null = null
  private _startTime = 0
  private _hiding: TimerId | null = null

  get isHiding(): boolean {
    return this._hiding !== null
  }

  /** ms of battle time. */
  get shownFor(): number {
    return BattleTime.inst.passedTime - this._startTime
  }

  /** false: the place is taken, or nothing waits. */
  showNext(): boolean {
    if (this.shown || this.queue.length === 0) return false
    const banner = this.queue.shift()!
    this._view = banner.build()
    if (!this._view) return true
    this.shown = banner
    this._startTime = BattleTime.inst.passedTime
    this._view.getTransition('t0').play()
    return true
  }

  hide(): void {
    this._hiding = timers.once(() => this._free(), LONGEST_HIDING)
    this._view?.getTransition('t0').stop()
    this._view?.getTransition('t1').play(() => this._free())
  }

  clear(): void {
    this.queue.length = 0
    this._free()
  }

  private _free(): void {
    const { _view: view, shown } = this
    timers.clear(this._hiding)
    this._hiding = this._view = this.shown = null
    if (!view || view.isDisposed) return
    view.getTransition('t1').stop()
    if (shown?.isOneOff) view.dispose()
    else view.removeFromParent()
  }
}
