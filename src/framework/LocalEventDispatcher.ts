import { EventArea } from '#common/define/EventDefine'
import { guard } from '#platform/engine/current'

// biome-ignore lint/suspicious/noExplicitAny: every event has data of its own
type LocalListener = (data: any) => void

interface ListenerRecord {
  listener: LocalListener
  thisObj: object | null | undefined
  once: boolean
}

const buses = new Map<string, LocalEventDispatcher>()

/** Event buses by name: one for each module, and `globalBus`. */
export class LocalEventDispatcher {
  /** Sets, because a loop over a set includes entries that are added meanwhile and skips removed ones. */
  private readonly listeners = new Map<string, Set<ListenerRecord>>()

  /** The bus of that name, made on first use. */
  static getInst(name: string): LocalEventDispatcher {
    let bus = buses.get(name)
    if (!bus) {
      bus = new LocalEventDispatcher()
      buses.set(name, bus)
    }
    return bus
  }

  /** The next `getInst` of the name gives an empty bus. */
  static disposeInst(name: string): void {
    buses.delete(name)
  }

  /** Listeners of all events; for checks on leaks. */
  get numListeners(): number {
    return [...this.listeners.values()].reduce((sum, records) => sum + records.size, 0)
  }

  addEventListener(event: string, listener: LocalListener, thisObj?: object | null): void {
    this.add(event, { listener, thisObj, once: false })
  }

  once(event: string, listener: LocalListener, thisObj?: object | null): void {
    this.add(event, { listener, thisObj, once: true })
  }

  removeEventListener(event: string, listener: LocalListener, thisObj?: object | null): void {
    const records = this.listeners.get(event)
    if (!records) return
    for (const record of records) {
      if (record.listener === listener && record.thisObj === thisObj) records.delete(record)
    }
    if (records.size === 0) this.listeners.delete(event)
  }

  removeAllEventListener(event: string): void {
    this.listeners.get(event)?.clear()
    this.listeners.delete(event)
  }

  removeAll(): void {
    for (const event of [...this.listeners.keys()]) this.removeAllEventListener(event)
  }

  dispatchEvent(event: string, data?: unknown): void {
    const records = this.listeners.get(event)
    if (!records) return
    for (const record of records) {
      // Removed before the call, because the listener may dispatch the same event again.
      if (record.once) records.delete(record)
      guard(record.listener, record.thisObj, data)
    }
    if (records.size === 0 && this.listeners.get(event) === records) this.listeners.delete(event)
  }

  private add(event: string, record: ListenerRecord): void {
    const records = this.listeners.get(event)
    if (records) records.add(record)
    else this.listeners.set(event, new Set([record]))
  }
}

/** The bus for screen, focus and keyboard. */
export const globalBus = () => LocalEventDispatcher.getInst(EventArea.Global)
