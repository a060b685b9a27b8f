import type { StoragePort } from '#platform/ports'

/** The browser's storage. If the browser refuses it (private mode, blocked site data), nothing is kept. */
export class PageStorage implements StoragePort {
  private readonly store = PageStorage.find()

  getItem(key: string): string | null {
    return this.store?.getItem(key) ?? null
  }

  setItem(key: string, text: string): boolean {
    try {
      this.store?.setItem(key, text)
      return this.store !== null
    } catch {
      return false
    }
  }

  removeItem(key: string): void {
    this.store?.removeItem(key)
  }

  private static find(): Storage | null {
    try {
      return window.localStorage
    } catch {
      return null
    }
  }
}
