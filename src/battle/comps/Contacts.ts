import type { ContactKind } from '#battle/define/CombatDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { reportError } from '#platform/engine/current'

/** An entity that a role touches. It may have been removed since the contact began. */
export interface Contact {
  readonly entity: CoreEntity
  readonly hashCode: string
  isTouched: boolean
}

export type ContactHandler = (contacts: Contact[]) => void

interface Listener {
  kind: ContactKind
  handler: ContactHandler
  owner: unknown
}

/** The contacts of one role of one kind, such as the boxes within its reach, and their listeners. */
export class Contacts {
  /** Contacts that began in earlier checks. */
  readonly known: Contact[] = []
  /** A new list for each change, because handlers may add and remove listeners while they are called. */
  private listeners: readonly Listener[] = []
  private begun: Contact[] = []

  get hasListeners(): boolean {
    return this.listeners.length > 0
  }

  on(kind: ContactKind, handler: ContactHandler, owner: unknown): void {
    if (!this.listeners.some(matching(kind, handler, owner))) this.listeners = [...this.listeners, { kind, handler, owner }]
  }

  off(kind: ContactKind, handler: ContactHandler, owner: unknown): void {
    const matches = matching(kind, handler, owner)
    this.listeners = this.listeners.filter((listener) => !matches(listener))
    if (!this.hasListeners) this.known.length = 0
  }

  /** Called during a check, for each entity that is touched now. */
  touch(entity: CoreEntity): void {
    for (let i = 0; i < this.known.length; i++) {
      if (this.known[i].hashCode !== entity.hashCode) continue
      this.known[i].isTouched = true
      return
    }
    this.begun.push({ entity, hashCode: entity.hashCode, isTouched: false })
  }

  /** Ends a check and calls the listeners. Contacts with removed entities are dropped first. */
  report(): void {
    const { known, begun } = this
    if (known.length === 0 && begun.length === 0) return
    this.drop(isGone)
    if (begun.length > 0) {
      this.begun = []
      this.notify(CombatDefine.TYPE_COLLIDE, begun)
    }
    if (begun.length > 0 || known.some(isTouched)) this.notify(CombatDefine.TYPE_REMAIN, known)
    this.drop(isLeft)
    for (let i = 0; i < known.length; i++) known[i].isTouched = false
    for (let i = 0; i < begun.length; i++) known.push(begun[i])
  }

  private drop(hasEnded: (contact: Contact) => boolean): void {
    if (!this.known.some(hasEnded)) return
    const ended = this.known.filter(hasEnded)
    for (const contact of ended) this.known.splice(this.known.indexOf(contact), 1)
    this.notify(CombatDefine.TYPE_LEAVE, ended)
  }

  private notify(kind: ContactKind, contacts: Contact[]): void {
    const { listeners } = this
    for (let i = 0; i < listeners.length; i++) {
      const listener = listeners[i]
      if (listener.kind !== kind || !this.listeners.includes(listener)) continue
      try {
        listener.handler.call(listener.owner, contacts)
      } catch (error) {
        reportError(error)
      }
    }
  }
}

function matching(kind: ContactKind, handler: ContactHandler, owner: unknown): (listener: Listener) => boolean {
  return (listener) => listener.kind === kind && listener.handler === handler && listener.owner === owner
}

/** Whether the contact's entity was removed; it may be in use again as another one. */
export function isGone({ entity, hashCode }: Contact): boolean {
  return !entity.isAlive || entity.hashCode !== hashCode
}

function isTouched(contact: Contact): boolean {
  return contact.isTouched
}

function isLeft(contact: Contact): boolean {
  return !contact.isTouched
}
