import { reportError } from '#platform/engine/current'
import type { DeviceFacts, HostPort, HostValue } from '#platform/ports'
import { NetworkType } from '#platform/ports'
import { globals } from '#platform/util/globals'

/** The object that a phone's app adds to its web view before the page's scripts run. It can only pass texts. */
export interface HostDoor {
  /** Takes a `HostRequest` and returns `{ value }` or `{ error }`, both as JSON. */
  call(request: string): string
}

type Call = Parameters<HostPort['call']>

export interface HostRequest {
  target: string
  method: string
  result: Call[2]
  /** With types, because Android distinguishes methods of the same name by them. */
  args: { type: 'text' | 'int' | 'bool'; value: Call[3] }[]
}

const DOOR = 'WispwoldHost'
const NETWORKS: Record<string, NetworkType> = { none: NetworkType.NONE, lan: NetworkType.LAN, wwan: NetworkType.WWAN }

/** The phone's app around the page. */
export class WebViewHost implements HostPort {
  constructor(private readonly door: HostDoor) {}

  static find(): WebViewHost | null {
    const door = globals.lookup<HostDoor>(DOOR)
    return door ? new WebViewHost(door) : null
  }

  call(...[target, method, result, ...values]: Call): HostValue {
    const request: HostRequest = { target, method, result, args: values.map(typed) }
    try {
      const answer = JSON.parse(this.door.call(JSON.stringify(request))) as { value?: HostValue; error?: string }
      if (answer.error) throw new Error(answer.error)
      return answer.value ?? null
    } catch (cause) {
      // The arguments aren't logged, because they may contain tokens.
      reportError(new Error(`the host has no answer to ${target}.${method}`, { cause }))
      return null
    }
  }

  /** Corrects what the browser tells of the device, because in an app some of it is different. */
  facts(page: DeviceFacts): DeviceFacts {
    const networkType = () => NETWORKS[String(this.call('engine', 'getNetworkType', 'text'))] ?? page.networkType()
    // An iPad's app on a Mac has a Mac's web view.
    return { ...page, isNative: true, isMobile: true, os: page.os === 'android' ? 'android' : 'ios', networkType }
  }
}

function typed(value: Call[3]): HostRequest['args'][number] {
  if (typeof value === 'number') return { type: 'int', value: value | 0 }
  return { type: typeof value === 'boolean' ? 'bool' : 'text', value }
}
