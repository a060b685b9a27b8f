import { Config } from '#common/Config'
import { app } from '#platform/engine/App'
import type { HostPort, HostValue } from '#platform/ports'

type Call = Parameters<HostPort['call']>

/** A static method of the Android app; null wherever the client runs in something else. */
export function android(...call: Call): HostValue {
  return Config.isAndroid ? (app.ports.host?.call(...call) ?? null) : null
}

/** A selector of the iOS app; null wherever the client runs in something else. */
export function ios(...call: Call): HostValue {
  return Config.isIOS ? (app.ports.host?.call(...call) ?? null) : null
}
