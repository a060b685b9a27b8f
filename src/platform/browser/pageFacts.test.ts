/*
 * Checks that pageFacts() recognises the system and mobile devices where the user agent alone
 * can't decide. The iPad and the Mac send the same one here and differ only in touch points and
 * pointer.
 */
import { expect, it, vi } from 'vitest'
import { pageFacts } from '#platform/browser/pageFacts'

it.each([
  ['an iPad', 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)', 5, 'coarse', 'ios', true],
  ['a large Android tablet', 'Mozilla/5.0 (X11; Linux x86_64) Chrome/140', 5, 'coarse', 'android', true],
  ['a Linux laptop with a touch screen', 'Mozilla/5.0 (X11; Linux x86_64) Chrome/140', 10, 'fine', 'other', false],
  ['a Windows tablet without its keyboard', 'Mozilla/5.0 (Windows NT 10.0; Win64; x64) Chrome/140', 10, 'coarse', 'windows', true],
  ['a Mac', 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)', 0, 'fine', 'macos', false],
])('knows %s', (_device, userAgent, maxTouchPoints, pointer, os, isMobile) => {
  vi.stubGlobal('navigator', { userAgent, maxTouchPoints })
  vi.stubGlobal('location', { protocol: 'https:' })
  // Matches any query that contains the row's pointer word, such as one for a coarse pointer.
  vi.stubGlobal('matchMedia', (query: string) => ({ matches: query.includes(pointer) }))
  expect(pageFacts()).toMatchObject({ os, isMobile })
})
