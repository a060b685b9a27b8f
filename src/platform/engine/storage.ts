import { ports } from '#platform/engine/current'

/** Texts that are kept on the device, by key. */
export const storage = {
  /** null if the key is missing. */
  getItem(key: string): string | null {
    return ports().storage.getItem(key)
  },
  /** False if the device refuses to store it. Then it counts until the page is closed. */
  setItem(key: string, text: string): boolean {
    return ports().storage.setItem(key, text)
  },
  removeItem(key: string): void {
    ports().storage.removeItem(key)
  },
}
