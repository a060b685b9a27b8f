import { globals } from '#platform/util/globals'

/** What floors below `OpenTarnApi` call of it. */
export interface HostBridge {
  /** undefined when the host doesn't tell. */
  memoryInGib(): number | undefined
  getEquipmentInfo(): { MODEL: string; SERIAL?: string }
  /** ms; a list of `count` values on iOS, one value elsewhere; −1 or nothing when it failed. */
  pingAsync(host: string, count: number): Promise<number | number[] | undefined>
  cancelAllPings(): void
}

/** Found by its global name, which it has because the host calls it too. */
export function hostBridge(): HostBridge | undefined {
  return globals.lookup<HostBridge>('OpenTarnApi')
}
