/** Remembers the fields of some objects, and of everything that they lead to, and sets them back later. */
export class Checkpoint {
  private readonly restorers = new Map<object, () => void>()

  /** `leftOut` stays as it is. */
  constructor(roots: readonly object[], leftOut: object) {
    // The roots may be classes; other functions hold nothing.
    const pending = roots.flatMap((root) => this.remember(root))
    while (pending.length > 0) {
      const value = pending.pop()
      if (typeof value === 'object' && value && value !== leftOut && !this.restorers.has(value)) pending.push(...this.remember(value))
    }
  }

  restore(): void {
    for (const restore of this.restorers.values()) restore()
  }

  /** Returns what the object leads to. */
  private remember(object: object): unknown[] {
    if (object instanceof Map) {
      const entries = [...object]
      this.restorers.set(object, () => {
        object.clear()
        for (const [key, value] of entries) object.set(key, value)
      })
      return entries.flat()
    }
    if (object instanceof Set) {
      const members = [...object]
      this.restorers.set(object, () => {
        object.clear()
        for (const member of members) object.add(member)
      })
      return members
    }
    const fields = { ...object }
    const length = Array.isArray(object) ? object.length : undefined
    this.restorers.set(object, () => {
      for (const name of Object.keys(object)) if (!Object.hasOwn(fields, name)) Reflect.deleteProperty(object, name)
      Object.assign(object, fields)
      if (Array.isArray(object)) object.length = length!
    })
    return Object.values(fields)
  }
}
