import { guard } from '#platform/engine/current'
import { now } from '#platform/engine/time'

/** `dt`: seconds since the frame before. */
export type TimerCallback = (dt: number) => void

enum TimerType {
  ONCE,
  REPEAT,
  /** Every frame until it is due. */
  UPDATE,
}

export interface TimerEntry {
  type: TimerType
  /** When it is due, on the clock of `now`. */
  time: number
  /** ms: delay, interval or duration. */
  value: number
  cb: TimerCallback
  thisobj: object | undefined
  /** When the duration is over. */
  endcb: (() => void) | undefined
}

/** Timers that run by the frame updates of their owner, so they pause while it is hidden. */
export class Timers {
  /** A set, because a loop over a set includes entries that are added meanwhile and skips removed ones. */
  private readonly entries = new Set<TimerEntry>()

  once(cb: TimerCallback, delay = 0, thisobj?: object): TimerEntry {
    return this.add(TimerType.ONCE, cb, delay, thisobj)
  }

  every(cb: TimerCallback, interval: number, thisobj?: object): TimerEntry {
    return this.add(TimerType.REPEAT, cb, interval, thisobj)
  }

  during(cb: TimerCallback, duration: number, thisobj?: object, endcb?: () => void): TimerEntry {
    return this.add(TimerType.UPDATE, cb, duration, thisobj, endcb)
  }

  /** Removes an entry, or all entries of that function and object. */
  remove(what: TimerCallback | TimerEntry, thisobj?: object): void {
    for (const entry of this.entries) {
      if (entry === what || (entry.cb === what && entry.thisobj === thisobj)) this.entries.delete(entry)
    }
  }

  clear(): void {
    this.entries.clear()
  }

  run(dt: number): void {
    if (this.entries.size === 0) return
    const time = now()
    for (const entry of this.entries) {
      if (time >= entry.time) this.due(entry, time)
      else if (entry.type !== TimerType.UPDATE) continue
      guard(entry.cb, entry.thisobj, dt)
    }
  }

  private due(entry: TimerEntry, time: number): void {
    if (entry.type === TimerType.REPEAT) {
      // The next time is counted from now, so that a late frame delays the series instead of running it twice.
      entry.time = time + entry.value
      return
    }
    this.entries.delete(entry)
    if (entry.endcb) guard(entry.endcb, entry.thisobj)
  }

  private add(type: TimerType, cb: TimerCallback, value: number, thisobj?: object, endcb?: () => void): TimerEntry {
    const entry = { type, time: now() + value, value, cb, thisobj, endcb }
    this.entries.add(entry)
    return entry
  }
}
