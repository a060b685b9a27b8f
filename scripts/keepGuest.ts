/**
 * Runs in the pages of `npm start`. A browser deletes cookies as soon as the device's clock stands past their end, be it by mistake, and a guest would
 * lose his account with his. So the page's storage has a copy, which comes back in its place.
 */

import { DAY_SECONDS } from '../src/common/durations'

const COPY = 'guestCookie'

function keep(): void {
  const [cookie] = /wispwoldGuest=[^;]+/.exec(document.cookie) ?? []
  if (cookie) localStorage.setItem(COPY, cookie)
}

try {
  keep()
  const copy = localStorage.getItem(COPY)
  // biome-ignore lint/suspicious/noDocumentCookie: browsers have the other way only over HTTPS
  if (copy) document.cookie = `${copy}; max-age=${400 * DAY_SECONDS}; path=/`
  addEventListener('pagehide', keep)
} catch {
  // The browser refuses to keep anything.
}
