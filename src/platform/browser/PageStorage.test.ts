/*
 * Runs `PageStorage` on a map whose writes can be made to fail.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { PageStorage } from '#platform/browser/PageStorage'

afterEach(() => vi.unstubAllGlobals())

it('what a full storage refuses counts for the visit, until there is room again', () => {
  const stored = new Map([['volume', '0.5']])
  let isFull = true
  const setItem = (key: string, text: string) => {
    if (isFull) throw new Error('QuotaExceededError')
    stored.set(key, text)
  }
  vi.stubGlobal('window', { localStorage: { getItem: (key: string) => stored.get(key) ?? null, setItem } })
  const storage = new PageStorage()
  // The refused 0.9 is read back from memory while the store still holds 0.5. The later successful
  // write must drop it, or it would hide 0.2.
  expect([storage.setItem('volume', '0.9'), storage.getItem('volume'), stored.get('volume')]).toEqual([false, '0.9', '0.5'])
  isFull = false
  expect([storage.setItem('volume', '0.2'), storage.getItem('volume')]).toEqual([true, '0.2'])
})
