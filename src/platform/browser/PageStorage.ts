import type { StoragePort } from '#platform/ports'

/** The browser's storage. If the browser refuses it (blocked site data), everything is kept only until the page is closed. */
export class PageStorage implements StoragePort {
  private readonly store = PageStorage.find()
  private readonly unstored = new Map<string, string>()

  getItem(key: string): string | null {
    return (this.store ? this.store.getItem(key) : this.unstored.get(key)) ?? null
  }

  setItem(key: string, text: string): boolean {
    if (!this.store) {
      this.unstored.set(key, text)
      return false
    }
    try {
      this.store.setItem(key, text)
      return true
    } catch {
      return false
    }
  }

  removeItem(key: string): void {
    this.store?.removeItem(key)
    this.unstored.delete(key)
  }

  private static find(): Storage | null {
    try {
      return window.localStorage
    } catch {
      return null
    }
  }
}
