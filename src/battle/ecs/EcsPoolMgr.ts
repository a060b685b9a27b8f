type Fields = Record<string, unknown>

/** Unused entities and components, by class. */
export class EcsPoolMgr {
  private readonly free = new Map<unknown, object[]>()
  private readonly returned: object[] = []
  private readonly restorers = new WeakMap<object, () => void>()

  take<T extends object>(type: new () => T): T {
    const used = this.free.get(type)?.pop()
    if (used) {
      this.restorers.get(used)?.()
      return used as T
    }
    const made = new type()
    this.restorers.set(made, restorerFor(made))
    return made
  }

  /** The object is only reset in the next tick, so that code can still read it until then. Objects of other origin are ignored. */
  giveBack(object: object): void {
    if (this.restorers.has(object)) this.returned.push(object)
  }

  /** Called between ticks. Resets the returned objects for their next use. */
  recycle(): void {
    for (let object = this.returned.pop(); object; object = this.returned.pop()) {
      const ofItsClass = this.free.get(object.constructor)
      if (ofItsClass) ofItsClass.push(object)
      else this.free.set(object.constructor, [object])
    }
  }

  dispose(): void {
    this.free.clear()
    this.returned.length = 0
  }
}

/** Returns a function that resets the object's fields to their present values. So no class needs a list of its defaults. */
function restorerFor(object: object): () => void {
  const fields = { ...object }
  const inner = Object.values(fields).flatMap((value) => restorerOf(value) ?? [])
  return () => {
    // Set to undefined, not deleted, because deleting a field makes the object slow for good.
    for (const name of Object.keys(object)) if (!(name in fields)) (object as Fields)[name] = undefined
    Object.assign(object, fields)
    for (const restore of inner) restore()
  }
}

/** Lists and records get their first content back, sets and maps are cleared, and for objects of other classes `reset` is called. */
function restorerOf(value: unknown): (() => void) | undefined {
  if (typeof value !== 'object' || value === null || Object.isFrozen(value)) return undefined
  if (value instanceof Set || value instanceof Map) return () => value.clear()
  if (Array.isArray(value)) {
    const restoreEntries = restorerFor(value)
    const { length } = value
    return () => {
      value.length = length
      restoreEntries()
    }
  }
  if (Object.getPrototypeOf(value) === Object.prototype) return restorerFor(value)
  const { reset } = value as Fields
  return typeof reset === 'function' ? () => reset.call(value) : undefined
}
