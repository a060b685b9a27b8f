import { hostname, networkInterfaces } from 'node:os'

/** Besides "localhost" and addresses: this computer's, and what the host's WISPWOLD_HOSTS adds, separated by commas. Also used by Vite's configuration. */
export function ownNames(): string[] {
  const name = hostname().toLowerCase()
  return [name, `${name}.local`, ...(process.env.WISPWOLD_HOSTS ?? '').toLowerCase().split(/[\s,]+/)].filter(Boolean)
}

export function isOwn(name: string): boolean {
  const addresses = Object.values(networkInterfaces()).flatMap((own = []) => own.map(({ address, family }) => (family === 'IPv6' ? `[${address}]` : address)))
  return /^(?:localhost|.+\.localhost|127\.[\d.]+|\[::1\])$/.test(name) || [...ownNames(), ...addresses].includes(name)
}
