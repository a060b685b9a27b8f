import type { StoragePort } from '#platform/ports'

export class MemoryStorage implements StoragePort {
  /** Set it to refuse writing, as a full device does. */
  failWrites = false
  readonly values: Map<string, string>

  constructor(values: Record<string, string> = {}) {
    this.values = new Map(Object.entries(values))
  }

  getItem(key: string): string | null {
    return this.values.get(key) ?? null
  }

  setItem(key: string, text: string): boolean {
    if (this.failWrites) return false
    this.values.set(key, text)
    return true
  }

  removeItem(key: string): void {
    this.values.delete(key)
  }
}
