import type { StoragePort } from '#platform/ports'

export class MemoryStorage implements StoragePort {
  /** Answers false while set, like a device that is full. */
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
