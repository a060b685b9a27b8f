import type { StoragePort } from '#platform/ports'

/** The browser's storage. What it refuses, because it is full or the site's data is blocked, counts until the page is closed. */
export class PageStorage implements StoragePort {
  private readonly store = PageStorage.find()
  private readonly refused = new Map<string, string>()

  getItem(key: string): string | null {
    return this.refused.get(key) ?? this.store?.getItem(key) ?? null
  }

  setItem(key: string, text: string): boolean {
    try {
      if (!this.store) throw new Error('blocked')
      this.store.setItem(key, text)
      this.refused.delete(key)
      return true
    } catch {
      this.refused.set(key, text)
      return false
    }
  }

  removeItem(key: string): void {
    this.store?.removeItem(key)
    this.refused.delete(key)
  }

  private static find(): Storage | null {
    try {
      return window.localStorage
    } catch {
      return null
    }
  }
}
