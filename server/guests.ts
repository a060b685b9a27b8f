/** Accounts for pages that name none. Each browser has a cookie, so that two browsers are two players. */
import { randomBytes } from 'node:crypto'
import type { IncomingMessage } from 'node:http'
import { DAY_SECONDS } from '#common/durations'

const COOKIE = 'wispwoldGuest'
const YEAR = 365 * DAY_SECONDS

const guests = new WeakMap<IncomingMessage, string>()

export function guestOf(request: IncomingMessage): string {
  const { origin, cookie = '' } = request.headers
  // Clients that aren't browsers have no cookies.
  if (!origin) return 'guest'
  const guest = guests.get(request) ?? new RegExp(`${COOKIE}=(guest[0-9a-f]+)`).exec(cookie)?.[1] ?? `guest${randomBytes(8).toString('hex')}`
  guests.set(request, guest)
  return guest
}

export function guestCookie(request: IncomingMessage): string {
  return `Set-Cookie: ${COOKIE}=${guestOf(request)}; Max-Age=${YEAR}; Path=/; HttpOnly`
}
