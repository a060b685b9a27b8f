type Target = Record<string, unknown>

export interface DelayedCalls {
  /** The object of the latest call, on which all of them will be made. */
  target: object
  calls: { proName: string; param: unknown[] }[]
}

const waiting = new Map<string, DelayedCalls>()

/** Calls on an object that cannot do them yet, a skin without its skeleton for instance: kept by key and made up for later. */
export const DelayCallVo = {
  addDelayCall(key: string, target: object, proName: string, ...param: unknown[]): DelayedCalls {
    const record = waiting.get(key) ?? { target, calls: [] }
    waiting.set(key, record)
    record.target = target
    record.calls.push({ proName, param })
    return record
  },

  /** Makes the stored calls. Calls that are stored meanwhile are dropped, because by then the object can be called directly. */
  apply(key: string): void {
    const record = waiting.get(key)
    if (!record) return
    try {
      for (const { proName, param } of [...record.calls]) {
        const target = record.target as Target
        const member = target[proName]
        if (typeof member === 'function') member.apply(target, param)
        else target[proName] = param[0]
      }
    } finally {
      waiting.delete(key)
    }
  },

  free(key: string): void {
    waiting.delete(key)
  },
}
