import { settings } from '#common/settings'
import { ports } from '#platform/engine/current'

/** Whether a client that asks this host asks its own computer. */
export function isOwnMachine(host: string): boolean {
  return /^(?:localhost|127\.[\d.]+|\[::1\])$/.test(host)
}

/**
 * Whether a host is asked with encryption, by sockets and requests alike: if its name contains ".com", and if the page itself came encrypted, because browsers
 * then let it ask no other machine in the clear.
 */
export function isSecureHost(host: string): boolean {
  if (ports().facts.isPageSecure && !isOwnMachine(host)) return true
  return host.includes('.com') && host !== settings.testApiHost
}

/** Where a server takes sockets or answers requests; gates do both at the same port. Without a host it is the gate of this build. */
export function serverAddress(scheme: 'ws' | 'http', host = settings.gateHost, port: number | string = settings.gatePort): string {
  return `${scheme}${isSecureHost(host) ? 's' : ''}://${host}:${port}`
}
