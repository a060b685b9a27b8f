import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { FuiList } from '#platform/ui/FuiList'
import { BUILD_PERIOD, FuiObjectPool, makeAhead } from '#platform/ui/FuiObjectPool'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { fuiHooks } from '#platform/ui/hooks'

/** Fills a list with many equal rows without stalling a frame: they are made ahead, between frames, into the shared pool. */
export class ListFiller {
  private _url = ''
  private _made = 0
  private _missing = 0
  private _preload = 0
  private _real = 0
  private _timer: TimerId = 0
  private _done: (() => void) | undefined

  constructor(private readonly _list: FuiList) {}

  fill(real: number, preload: number, done?: () => void): void {
    const list = this._list
    if (!list.defaultItem) {
      fuiHooks.log('error', 'asyncNumItems', '调用asyncNumItems前必须指定defaultItem')
      return
    }
    const url = FuiPackage.normalizeUrl(list.defaultItem) ?? ''
    if (url !== this._url) this._made = 0
    this._url = url
    this._real = real
    this._preload = preload
    this._missing = url ? preload + 1 - (FuiObjectPool.common.objNum(url) + list.numChildren + list.pool.objNum(url)) : 0
    if (this._missing <= 0) {
      list.numItems = real
      done?.()
      return
    }
    // A build that runs goes on with the new targets and tells the one who started it.
    if (this._timer) return
    this._made = 0
    this._done = done
    this._timer = timers.every(() => this._build(), BUILD_PERIOD)
  }

  private _build(): void {
    if (this._list.isDisposed) {
      this._stop()
      return
    }
    if (this._isFull) {
      this._complete()
      return
    }
    const timer = this._timer
    const made = makeAhead(this._url, this._missing - this._made, () => {
      if (this._isFull) this._complete()
    })
    // A listener has ended the filling or begun it anew.
    if (this._timer !== timer) return
    this._made += made
    if (this._made >= this._missing) this._complete()
  }

  private get _isFull(): boolean {
    return FuiObjectPool.common.objNum(this._url) === this._preload
  }

  /** Called once for each build, however often its end is reached. */
  private _complete(): void {
    if (!this._timer) return
    this._stop()
    if (!this._list.isDisposed) this._list.numItems = this._real
    const done = this._done
    this._done = undefined
    done?.()
  }

  private _stop(): void {
    timers.clear(this._timer)
    this._timer = 0
  }
}
