// biome-ignore lint/suspicious/noExplicitAny: a bus carries whatever its sender and its listeners agree on
export type Listener = (...args: any[]) => void

/**
 * Removing sets `removed` and nothing else; `close` drops the entry later, so indexes stay valid
 * in a running `emit`.
 */
interface Entry {
  fn: Listener
  owner: object | undefined
  once: boolean
  removed: boolean
}

/** Calls listeners by event type. Emitting allocates no memory, and listeners may add and remove others meanwhile. */
export class Emitter {
  private table: Map<string, Entry[]> | null = null
  /**
   * Counts nested `emit` calls; lists are tidied when it is back at 0.
   */
  private depth = 0
  private holes = false

  on(type: string, fn: Listener, owner?: object): void {
    this.add(type, fn, owner, false)
  }

  once(type: string, fn: Listener, owner?: object): void {
    this.add(type, fn, owner, true)
  }

  /** Without `fn`, all listeners of the type are removed. */
  off(type: string, fn?: Listener | null, owner?: object): void {
    const list = this.table?.get(type)
    if (!list) return
    for (const entry of list) {
      // The owner must match too: a listener added with an owner stays if `off` names the function
      // without it.
      if (!fn || (entry.fn === fn && entry.owner === owner)) entry.removed = true
    }
    this.holes = true
    this.close()
  }

  offOwner(owner: object): void {
    if (!this.table) return
    for (const list of this.table.values()) {
      for (const entry of list) if (entry.owner === owner) entry.removed = true
    }
    this.holes = true
    this.close()
  }

  offAll(): void {
    // The keys are copied first, because `off` may delete them from the table.
    for (const type of [...(this.table?.keys() ?? [])]) this.off(type)
  }

  has(type: string): boolean {
    return this.table?.get(type)?.some((entry) => !entry.removed) ?? false
  }

  emit(type: string, ...args: unknown[]): void {
    const list = this.table?.get(type)
    if (!list) return
    // `add` pushes to this same list, so the length is fixed here and listeners added meanwhile
    // wait for the next emission.
    const length = list.length
    this.depth++
    try {
      for (let i = 0; i < length; i++) {
        const entry = list[i]
        if (entry.removed) continue
        if (entry.once) {
          // Marked before the call, so that a nested emission of the same type doesn't call it
          // again.
          entry.removed = true
          this.holes = true
        }
        this.engCall(entry.fn, entry.owner, args)
      }
    } finally {
      // Runs after an exception too; otherwise the depth would stay above 0 and no list would be
      // tidied again.
      this.depth--
      this.close()
    }
  }

  /** Calls one listener. `GuardedEmitter` overrides it to catch exceptions. */
  protected engCall(fn: Listener, owner: object | undefined, args: unknown[]): void {
    fn.apply(owner, args)
  }

  private add(type: string, fn: Listener, owner: object | undefined, once: boolean): void {
    this.table ??= new Map()
    let list = this.table.get(type)
    if (!list) {
      list = []
      this.table.set(type, list)
    }
    // A live duplicate is ignored even if `once` differs. Removed entries don't count, so a
    // listener can be added again during the emission that removed it.
    if (list.some((entry) => !entry.removed && entry.fn === fn && entry.owner === owner)) return
    list.push({ fn, owner, once, removed: false })
  }

  private close(): void {
    if (this.depth > 0 || !this.holes || !this.table) return
    this.holes = false
    for (const [type, list] of this.table) {
      const left = list.filter((entry) => !entry.removed)
      if (left.length === 0) this.table.delete(type)
      else if (left.length < list.length) this.table.set(type, left)
    }
  }
}
