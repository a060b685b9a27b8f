/** What index.html defines, so that its own notice can use it when nothing else has loaded. Its script may not have come, either. */
import { globals } from '#platform/util/globals'

/** Whether the host of the page answers. */
export async function isHostThere(): Promise<boolean> {
  return globals.lookup<typeof isHostThere>('isHostThere')?.() ?? true
}

/** Waits for the host, and tells the player so. */
export function loadPageAnew(): void {
  const load = globals.lookup<() => void>('loadPageAnew')
  if (load) load()
  else location.reload()
}
