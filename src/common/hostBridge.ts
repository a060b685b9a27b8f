import { globals } from '#platform/util/globals'

/** What the lower floors and the start-up ask of the bridge to a phone's host. */
export interface HostBridge {
  requestPermission(permission: string, callback: (granted: boolean) => void): void
  /** `totalMem` in bytes; none when the host doesn't tell. */
  getMemoryInfo(): { totalMem: number } | null | undefined
  getAppVersion(): { code: number; name: string }
  enableMultiTouch(on: boolean): void
  getEquipmentInfo(): { MODEL: string; SERIAL?: string }
  /** ms; a list of `count` values on iOS, one value elsewhere; −1 or nothing when it failed. */
  pingAsync(host: string, count: number): Promise<number | number[] | undefined>
  cancelAllPings(): void
}

/** The bridge publishes itself when it loads, because the host calls it by name too. */
export function hostBridge(): HostBridge | undefined {
  return globals.lookup<HostBridge>('OpenTarnApi')
}
