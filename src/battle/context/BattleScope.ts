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

/** When the list of tweens is this long, finished ones are dropped from it. */
const TWEEN_CLEAN_UP_LENGTH = 64

/** Ends the timers, tweens, listeners and objects of a battle when that closes. Afterwards it starts no new ones. */
export class BattleScope {
  private _closed = false
  private readonly timers = new Set<TimerId>()
  private readonly listeners = new Set<StopListening>()
  private tweens: Pick<Tween<object>, 'running' | 'stop'>[] = []
  private readonly closeSteps: (() => void)[] = []

  get closed(): boolean {
    return this._closed
  }

  /** The object is disposed when the scope closes. The newest objects are disposed first. */
  own<T extends { dispose(): void }>(thing: T): T {
    this.onClose(() => thing.dispose())
    return thing
  }

  /** For things that are ended by another call than `dispose`. These functions and the disposals are called in one common order. */
  onClose(step: () => void): void {
    if (this._closed) guard(step)
    else this.closeSteps.push(step)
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

  /** For both kinds of timer. Ids of finished timers and missing ids are ignored. */
  cancel(id: TimerId | null | undefined): void {
    if (id) this.timers.delete(id)
    timers.clear(id)
  }

  /** The caller has to start the tween at once. */
  tween<T extends object>(target: T): Tween<T> {
    if (this.tweens.length >= TWEEN_CLEAN_UP_LENGTH) this.tweens = this.tweens.filter((one) => one.running)
    const made = tween(target)
    this.tweens.push(made)
    return made
  }

  /** A listener on the facade gets the body of the notification. */
  listen(source: Facade | LocalEventDispatcher | EventSource, event: string, fn: Listener, owner?: object): StopListening {
    if (source instanceof Facade) {
      const context = {}
      source.subscribe(event, { context, notify: (note) => fn.call(owner, note.body) })
      return this.addListener(() => source.unsubscribe(event, context))
    }
    if (source instanceof LocalEventDispatcher) {
      source.addEventListener(event, fn, owner)
      return this.addListener(() => source.removeEventListener(event, fn, owner))
    }
    source.on(event, fn, owner)
    return this.addListener(() => source.off(event, fn, owner))
  }

  listenKey(type: 'down' | 'up', fn: (key: KeyInput) => void, owner?: object): StopListening {
    input.onKey(type, fn, owner)
    return this.addListener(() => input.offKey(type, fn, owner))
  }

  onTouchBeside(...watch: Parameters<typeof input.onTouchBeside>): StopListening {
    return this.addListener(input.onTouchBeside(...watch))
  }

  /** For callbacks of loads and requests. The returned function does nothing once the scope is closed. */
  guard<A extends unknown[]>(fn: (...args: A) => void): (...args: A) => void {
    return (...args) => {
      if (!this._closed) fn(...args)
    }
  }

  /**
   * Timers, tweens and listeners end first, so that they can't call parts of the battle that are already disposed. An error in one step is reported and
   * doesn't stop the others.
   */
  close(): void {
    if (this._closed) return
    this._closed = true
    for (const id of this.timers) this.cancel(id)
    for (const stop of this.listeners) guard(stop)
    for (const one of this.tweens.splice(0)) one.stop()
    for (const step of this.closeSteps.splice(0).reverse()) guard(step)
  }

  private addListener(off: () => void): StopListening {
    const stop = (): void => {
      if (this.listeners.delete(stop)) off()
    }
    this.listeners.add(stop)
    if (this._closed) stop()
    return stop
  }
}
