import type { StoragePort } from '#platform/ports'

export class MemoryStorage implements StoragePort {
  /** Set it to refuse writing, as a full device does. */
  failWrites = false
  /** What is still there at the next visit. */
  readonly values: Map<string, string>
  private readonly refused = new Map<string, string>()

  constructor(values: Record<string, string> = {}) {
    this.values = new Map(Object.entries(values))
  }

  getItem(key: string): string | null {
    return this.refused.get(key) ?? this.values.get(key) ?? null
  }

  setItem(key: string, text: string): boolean {
    if (this.failWrites) {
      this.refused.set(key, text)
      return false
    }
    this.refused.delete(key)
    this.values.set(key, text)
    return true
  }

  removeItem(key: string): void {
    this.refused.delete(key)
    this.values.delete(key)
  }
}
