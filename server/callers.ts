/** Who opens a connection, and whether he may. */
import { createHash, createHmac, randomBytes } from 'node:crypto'
import type { IncomingHttpHeaders, IncomingMessage } from 'node:http'
import { isIP } from 'node:net'
import { DAY_SECONDS } from '#common/durations'
import { isOwn } from '#server/ownNames'

/** A browser's cookie: its account, which others may know, and a secret. Cookies from before have none. */
export interface Guest {
  account: string
  secret?: string
}

export interface Caller {
  /** The name under which he reaches this server. */
  host: string
  /** Whether his page came by HTTPS, or he reaches this server so, through a proxy. */
  isEncrypted: boolean
  /** With what a proxy has added, so that nobody behind it has the same. */
  address: string
  /** Only browsers have one, and not all of them. */
  guest?: Guest
}

/** Browsers keep none for longer. */
const COOKIE_DAYS = 400
const GUEST = /^guest[0-9a-f]{16}$/
const GUEST_COOKIE = /\bwispwoldGuest=(guest[0-9a-f]{16})(?:\.(\w+))?/g

/** The names under which the client has asked for the server. Not every proxy puts the first one into `Host`. */
function hostsOf({ host, 'x-forwarded-host': forwarded }: IncomingHttpHeaders): string[] {
  return [forwarded, host].flatMap((one) => (one && URL.canParse(`http://${one}`) ? new URL(`http://${one}`).hostname : []))
}

/**
 * Whether a page of another site asks. What has no `Origin` isn't a page. The ports of page and server differ, so only their hosts are compared, and even
 * the same name isn't enough: its owner can let it lead to this computer. He can't with an address, nor has he a certificate for a name that leads to us.
 */
export function isForeign({ headers }: IncomingMessage): boolean {
  const { origin } = headers
  if (!origin) return false
  if (!URL.canParse(origin)) return true
  const { protocol, hostname } = new URL(origin)
  if (isOwn(hostname)) return false
  const isCertain = protocol === 'https:' || isIP(hostname.replace(/[[\]]/g, '')) > 0
  return !isCertain || !hostsOf(headers).includes(hostname)
}

/** null: he hasn't named the server, as each client does. */
export function callerOf({ headers, socket }: IncomingMessage): Caller | null {
  const [host] = hostsOf(headers)
  if (!host) return null
  const { origin = '', cookie = '' } = headers
  const isEncrypted = origin.startsWith('https:') || headers['x-forwarded-proto'] === 'https'
  // A site may hold one from before beside the new one.
  const guests = [...cookie.matchAll(GUEST_COOKIE)].map(([, account, secret]): Guest => ({ account, secret }))
  const guest = guests.find(({ secret }) => secret) ?? guests[0]
  return { host, isEncrypted, address: `${socket.remoteAddress} ${headers['x-forwarded-for']}`, guest }
}

/** Whether two connections come from the same client. */
export function isSame(one: Caller, other: Caller): boolean {
  const [secret, otherSecret] = [one, other].map(({ guest }) => guest?.secret)
  return secret || otherSecret ? secret === otherSecret : one.address === other.address
}

// --- accounts of browsers, which name none: each browser is a player of its own

export function isGuestAccount(uid: string): boolean {
  return GUEST.test(uid)
}

/** What is kept of a secret. */
export function digestOf(secret: string): string {
  return createHash('sha256').update(secret).digest('hex')
}

const key = randomBytes(32)

/** The same secret for all tabs that a browser opens at once. */
export function newGuest(account = `guest${randomBytes(8).toString('hex')}`): Guest {
  return { account, secret: createHmac('sha256', key).update(account).digest('hex').slice(0, 32) }
}

/** Over HTTPS, a cookie can also last in a frame of another site. Else the page of `npm start` reads it, to keep a copy. */
export function cookieFor({ guest, isEncrypted }: Caller): string {
  const attributes = isEncrypted ? '; HttpOnly; SameSite=None; Secure; Partitioned' : ''
  return `Set-Cookie: wispwoldGuest=${guest?.account}.${guest?.secret}; Max-Age=${COOKIE_DAYS * DAY_SECONDS}; Path=/${attributes}`
}
