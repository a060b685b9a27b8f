import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { guard } from '#platform/engine/current'
import type { KeyInput } from '#platform/engine/input'
import { input } from '#platform/engine/input'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { Tween } from '#platform/engine/tween'
import { tween } from '#platform/engine/tween'
import { Facade } from '#platform/notify/Facade'
import type { Listener } from '#platform/util/Emitter'

/** Nodes, UI objects, sockets, the application. */
interface EventSource {
  on(type: string, fn: Listener, owner?: object): unknown
  off(type: string, fn: Listener, owner?: object): unknown
}

/** Ends a listener before the battle ends; calling it again does nothing. */
export type StopListening = () => void

/** Finished tweens are forgotten once this many are remembered. */
const TWEEN_SWEEP = 64

/** Owns everything of one battle that could outlive it. Once it is closed, it starts nothing any more. */
export class BattleScope {
  private _closed = false
  private readonly timers = new Set<TimerId>()
  private readonly listeners = new Set<StopListening>()
  private tweens: Pick<Tween<object>, 'running' | 'stop'>[] = []
  private readonly closers: (() => void)[] = []

  get closed(): boolean {
    return this._closed
  }

  /** Disposed at the close, the newest first. */
  own<T extends { dispose(): void }>(thing: T): T {
    this.onClose(() => thing.dispose())
    return thing
  }

  /** For things that end by another call than `dispose`. The steps run at the close, in turn with the disposals. */
  onClose(step: () => void): void {
    if (this._closed) guard(step)
    else this.closers.push(step)
  }

  once(fn: () => void, ms = 0): TimerId {
    if (this._closed) return 0
    const id = timers.once(() => {
      this.timers.delete(id)
      fn()
    }, ms)
    this.timers.add(id)
    return id
  }

  every(fn: () => void, ms: number): TimerId {
    if (this._closed) return 0
    const id = timers.every(fn, ms)
    this.timers.add(id)
    return id
  }

  /** For both kinds of timer; used and empty ids are fine. */
  cancel(id: TimerId | null | undefined): void {
    if (id) this.timers.delete(id)
    timers.clear(id)
  }

  /** The caller has to start the tween at once. */
  tween<T extends object>(target: T): Tween<T> {
    if (this.tweens.length >= TWEEN_SWEEP) this.tweens = this.tweens.filter((one) => one.running)
    const made = tween(target)
    this.tweens.push(made)
    return made
  }

  /** A listener on the facade gets the body of the notification. */
  listen(source: Facade | LocalEventDispatcher | EventSource, event: string, fn: Listener, owner?: object): StopListening {
    if (source instanceof Facade) {
      const context = {}
      source.subscribe(event, { context, notify: (note) => fn.call(owner, note.body) })
      return this.listening(() => source.unsubscribe(event, context))
    }
    if (source instanceof LocalEventDispatcher) {
      source.addEventListener(event, fn, owner)
      return this.listening(() => source.removeEventListener(event, fn, owner))
    }
    source.on(event, fn, owner)
    return this.listening(() => source.off(event, fn, owner))
  }

  listenKey(type: 'down' | 'up', fn: (key: KeyInput) => void, owner?: object): StopListening {
    input.onKey(type, fn, owner)
    return this.listening(() => input.offKey(type, fn, owner))
  }

  /** For callbacks of loads and requests: does nothing when the answer comes after the close. */
  guard<A extends unknown[]>(fn: (...args: A) => void): (...args: A) => void {
    return (...args) => {
      if (!this._closed) fn(...args)
    }
  }

  /**
   * Timers, tweens and listeners end first, so that nothing calls into a half-disposed battle. A step that throws is reported, and the others
   * still run.
   */
  close(): void {
    if (this._closed) return
    this._closed = true
    for (const id of this.timers) this.cancel(id)
    for (const stop of this.listeners) guard(stop)
    for (const one of this.tweens.splice(0)) one.stop()
    for (const step of this.closers.splice(0).reverse()) guard(step)
  }

  private listening(off: () => void): StopListening {
    const stop = (): void => {
      if (this.listeners.delete(stop)) off()
    }
    this.listeners.add(stop)
    if (this._closed) stop()
    return stop
  }
}
