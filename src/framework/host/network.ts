/** The type of the player's network, and pings. */
import { Config } from '#common/Config'
import { parseJson } from '#common/parseJson'
import { android, ios } from '#framework/host/calls'
import { getAppVersion } from '#framework/host/device'
import { app, NetworkType } from '#platform/engine/App'

/** ms; −1 for a failed ping. On iOS a list, or nothing when all have failed. */
export type PingAnswer = number | number[] | undefined

const EFFECTIVE_TYPES = new Map([
  ['slow-2g', '2G'],
  ['2g', '2G'],
  ['3g', '3G'],
  ['4g', '4G'],
  ['5g', '5G'],
])

/** The names by which the browsers inside of chat apps report the network type. */
const AGENT_TYPES = new Map([
  ['wifi', 'wifi'],
  ['4g', '4G'],
  ['3g', '3G'],
  ['3gnet', '3G'],
  ['2g', '2G'],
])

/** Android apps up to this build only have a ping that blocks the client. */
const LAST_BLOCKING_BUILD = 4

/** The network type, named as in login records. */
export function getNetworkType(): string {
  if (app.isBrowser) return app.isMobile ? webGetNetworkType() : 'pc'
  const type = app.getNetworkType()
  if (type === NetworkType.NONE) return 'noNet'
  if (type === NetworkType.LAN) return 'wifi'
  const generation = android('NetUtils', 'getNetworkState', 'text') ?? ios('ZKIOSPlugin', 'getNetworkType', 'text')
  return String(generation ?? (app.isMobile ? webGetNetworkType() : 'pc'))
}

export function webGetNetworkType(): string {
  const { connection, userAgent = '' } = app.ports.page ?? {}
  if (connection?.type === 'wifi') return 'wifi'
  if (connection) return EFFECTIVE_TYPES.get(connection.effectiveType ?? '') ?? 'Unknown'
  const token = /NetType\/(\w+)/.exec(userAgent)?.[1] ?? 'other'
  return AGENT_TYPES.get(token.toLowerCase()) ?? 'Unknown'
}

// --- pings

const pings = new Map<number, (answer: PingAnswer) => void>()
let nextPingId = 1

/** Blocks until the answer is there. */
export function ping(host: string): number {
  return Number(android('AppActivity', 'ping', 'float', host, 1))
}

/** Has no time limit: callers need their own. Android sends one ping whatever the count. */
export async function pingAsync(host: string, count = 1): Promise<PingAnswer> {
  const isAsynchronous = Config.isIOS || (Config.isAndroid && getAppVersion().code > LAST_BLOCKING_BUILD)
  if (!isAsynchronous) return ping(host)
  return new Promise((resolve) => {
    const id = nextPingId++
    pings.set(id, resolve)
    android('AppActivity', 'pingAsync', 'void', host, 1, id)
    ios('ZKIOSPlugin', 'pingIPAddress:withID:pingNum:', 'void', host, id, count)
  })
}

export function cancelAllPings(): void {
  ios('ZKIOSPlugin', 'cancelAllPings', 'void')
}

export function onPing(answer: PingAnswer, id: number): void {
  pings.get(Number(id))?.(answer)
  pings.delete(Number(id))
}

export function iosPing(text: string, id: number): void {
  onPing(parseJson<number[]>(text), id)
}
