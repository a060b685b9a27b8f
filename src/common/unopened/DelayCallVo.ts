type Target = Record<string, unknown>

export interface DelayedCalls {
  /** The object of the latest call, on which all of them will be made. */
  target: object
  calls: { proName: string; param: unknown[] }[]
}

const storedCalls = new Map<string, DelayedCalls>()

/** Stores calls on an object that isn't ready for them. `apply` makes them later. */
export const DelayCallVo = {
  addDelayCall(key: string, target: object, proName: string, ...param: unknown[]): DelayedCalls {
    const record = storedCalls.get(key) ?? { target, calls: [] }
    storedCalls.set(key, record)
    record.target = target
    record.calls.push({ proName, param })
    return record
  },

  /** Makes the stored calls. Calls that are stored while it runs are dropped, because by then the object can be called directly. */
  apply(key: string): void {
    const record = storedCalls.get(key)
    if (!record) return
    try {
      for (const { proName, param } of [...record.calls]) {
        const target = record.target as Target
        const member = target[proName]
        if (typeof member === 'function') member.apply(target, param)
        else target[proName] = param[0]
      }
    } finally {
      storedCalls.delete(key)
    }
  },

  free(key: string): void {
    storedCalls.delete(key)
  },
}
