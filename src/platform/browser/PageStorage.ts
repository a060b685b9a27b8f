import type { StoragePort } from '#platform/ports'

/** A page may be refused its storage altogether (private mode, blocked site data): then nothing is kept. */
export class PageStorage implements StoragePort {
  private readonly _store = PageStorage._find()

  getItem(key: string): string | null {
    return this._store?.getItem(key) ?? null
  }

  setItem(key: string, text: string): boolean {
    try {
      this._store?.setItem(key, text)
      return this._store !== null
    } catch {
      return false
    }
  }

  removeItem(key: string): void {
    this._store?.removeItem(key)
  }

  private static _find(): Storage | null {
    try {
      return window.localStorage
    } catch {
      return null
    }
  }
}
