/*
 * Delivers notifications by name to observers, and keeps proxies and mediators under their names.
 * Registering a mediator subscribes one observer to its interests, with the mediator as the
 * context by which removal finds it again. Sending is synchronous, so handlers may send, register
 * or remove during a delivery; replaced lists and removed marks keep the running one consistent.
 */
import { guard } from '#platform/engine/current'
import type { BaseProxy } from '#platform/notify/BaseProxy'
import type { Mediator } from '#platform/notify/Mediator'
import type { NoteBody } from '#platform/notify/Notification'
import { Notification } from '#platform/notify/Notification'

export interface Observer {
  context: object
  notify(note: Notification): void
}

interface Entry {
  observer: Observer
  /**
   * A running delivery may hold an older list that still has this entry. The mark makes it skip
   * the entry.
   */
  removed: boolean
}

const facades = new Map<string, Facade>()

/** Holds proxies and mediators by name, and sends notifications to them. */
export class Facade {
  /** Lists are replaced on each change, so that sending goes through the list as it was at the start. */
  private readonly observers = new Map<string, readonly Entry[]>()
  private readonly proxies = new Map<string, BaseProxy>()
  /**
   * The interests are kept from registration, so that removal uses the same names without asking
   * the mediator again.
   */
  private readonly mediators = new Map<string, { mediator: Mediator; interests: string[] }>()

  /** Returns the facade of that key, and makes it on the first call. */
  static of(key: string): Facade {
    let facade = facades.get(key)
    if (!facade) {
      facade = new Facade()
      facades.set(key, facade)
    }
    return facade
  }

  /** Calls all receivers at once, in order of registration. */
  sendNotification<Name extends string>(name: Name, body?: NoteBody<Name>, type?: string): void {
    const entries = this.observers.get(name)
    if (!entries) return
    const note = new Notification(name, body, type)
    for (const entry of entries) {
      if (!entry.removed) guard(entry.observer.notify, entry.observer, note)
    }
  }

  subscribe(name: string, observer: Observer): void {
    // Appending in place would let an observer added by a handler hear the notification that is
    // being delivered.
    this.observers.set(name, [...(this.observers.get(name) ?? []), { observer, removed: false }])
  }

  unsubscribe(name: string, context: object): void {
    const entries = this.observers.get(name)
    if (!entries) return
    const left = entries.filter((entry) => {
      // Old and new lists share the entry objects, so marking one here also reaches a delivery
      // under way.
      if (entry.observer.context === context) entry.removed = true
      return !entry.removed
    })
    if (left.length > 0) this.observers.set(name, left)
    else this.observers.delete(name)
  }

  /** For finding leaks. */
  get numObservers(): number {
    return [...this.observers.values()].flat().length
  }

  registerProxy(proxy: BaseProxy): void {
    // Set before `onRegister`, which may already send through it.
    Object.assign(proxy, { facade: this })
    // A later proxy of the same name takes the place of the earlier one, unlike with mediators.
    this.proxies.set(proxy.getProxyName(), proxy)
    proxy.onRegister()
  }

  retrieveProxy<T extends BaseProxy>(name: string): T | null {
    return (this.proxies.get(name) as T | undefined) ?? null
  }

  removeProxy(name: string): BaseProxy | null {
    const proxy = this.retrieveProxy(name)
    if (!proxy) return null
    this.proxies.delete(name)
    proxy.onRemove()
    return proxy
  }

  /** Does nothing when the name is taken. */
  registerMediator(mediator: Mediator): void {
    const name = mediator.getMediatorName()
    if (this.mediators.has(name)) return
    Object.assign(mediator, { facade: this, wasRegistered: true })
    const interests = mediator.listNotificationInterests()
    this.mediators.set(name, { mediator, interests })
    const observer: Observer = { context: mediator, notify: (note) => mediator.handleNotification(note) }
    // A name listed twice is subscribed twice, and the mediator then hears it twice.
    for (const interest of interests) this.subscribe(interest, observer)
    // Runs last, so a notification sent from here can reach the mediator itself.
    mediator.onRegister()
  }

  retrieveMediator<T extends Mediator>(name: string): T | null {
    return (this.mediators.get(name)?.mediator as T | undefined) ?? null
  }

  hasMediator(name: string): boolean {
    return this.mediators.has(name)
  }

  removeMediator(name: string): Mediator | null {
    const entry = this.mediators.get(name)
    if (!entry) return null
    this.mediators.delete(name)
    // Done before `onRemove`, so the mediator no longer hears what it sends from there.
    for (const interest of entry.interests) this.unsubscribe(interest, entry.mediator)
    entry.mediator.onRemove()
    return entry.mediator
  }
}
