/** A page that names no account plays as a guest. A cookie tells browsers apart, so that two of them are two players. */
import { randomBytes } from 'node:crypto'
import type { IncomingMessage } from 'node:http'
import { DAY_SECONDS } from '#common/durations'

const COOKIE = 'wispwoldGuest'
const YEAR = 365 * DAY_SECONDS

const guests = new WeakMap<IncomingMessage, string>()

export function guestOf(request: IncomingMessage): string {
  const { origin, cookie = '' } = request.headers
  // What is no browser keeps no cookies.
  if (!origin) return 'guest'
  const guest = guests.get(request) ?? new RegExp(`${COOKIE}=(guest[0-9a-f]+)`).exec(cookie)?.[1] ?? `guest${randomBytes(8).toString('hex')}`
  guests.set(request, guest)
  return guest
}

export function guestCookie(request: IncomingMessage): string {
  return `Set-Cookie: ${COOKIE}=${guestOf(request)}; Max-Age=${YEAR}; Path=/; HttpOnly`
}
