import { ports } from '#platform/engine/current'

/** Texts by key that outlive the run; synchronous. */
export const storage = {
  /** null for a missing key; an empty text is a text. */
  getItem(key: string): string | null {
    return ports().storage.getItem(key)
  },
  /** false when the device refuses: the caller decides what that means. */
  setItem(key: string, text: string): boolean {
    return ports().storage.setItem(key, text)
  },
  removeItem(key: string): void {
    ports().storage.removeItem(key)
  },
}
