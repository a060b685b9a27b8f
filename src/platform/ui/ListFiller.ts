import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { FuiList } from '#platform/ui/FuiList'
import { BUILD_PERIOD, FuiObjectPool, makeAhead } from '#platform/ui/FuiObjectPool'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { fuiHooks } from '#platform/ui/hooks'

/** Fills a list with many equal rows. The rows are made between frames, so that no frame takes too long. */
export class ListFiller {
  private url = ''
  private made = 0
  private missing = 0
  private preload = 0
  private real = 0
  private timer: TimerId = 0
  private done: (() => void) | undefined

  constructor(private readonly list: FuiList) {}

  fill(real: number, preload: number, done?: () => void): void {
    const list = this.list
    if (!list.defaultItem) {
      fuiHooks.log('error', 'asyncNumItems', '调用asyncNumItems前必须指定defaultItem')
      return
    }
    const url = FuiPackage.normalizeUrl(list.defaultItem) ?? ''
    if (url !== this.url) this.made = 0
    this.url = url
    this.real = real
    this.preload = preload
    this.missing = url ? preload + 1 - (FuiObjectPool.common.objNum(url) + list.numChildren + list.pool.objNum(url)) : 0
    if (this.missing <= 0) {
      list.numItems = real
      done?.()
      return
    }
    // A fill that is under way goes on with the new numbers.
    if (this.timer) return
    this.made = 0
    this.done = done
    this.timer = timers.every(() => this.build(), BUILD_PERIOD)
  }

  private build(): void {
    if (this.list.isDisposed) {
      this.stop()
      return
    }
    if (this.isFull) {
      this.complete()
      return
    }
    const timer = this.timer
    const made = makeAhead(this.url, this.missing - this.made, () => {
      if (this.isFull) this.complete()
    })
    // A listener has stopped or restarted the fill.
    if (this.timer !== timer) return
    this.made += made
    if (this.made >= this.missing) this.complete()
  }

  private get isFull(): boolean {
    return FuiObjectPool.common.objNum(this.url) === this.preload
  }

  /** Calls the callback, once for each fill. */
  private complete(): void {
    if (!this.timer) return
    this.stop()
    if (!this.list.isDisposed) this.list.numItems = this.real
    const done = this.done
    this.done = undefined
    done?.()
  }

  private stop(): void {
    timers.clear(this.timer)
    this.timer = 0
  }
}
