import { reportError } from '#platform/engine/current'
import type { FuiObject } from '#platform/ui/FuiObject'

/** What code has asked for and a package lacked, each once. A test fails while this isn't empty. */
export const missingNames = new Set<string>()

/** Code and package disagree. The caller goes on with null, as far as it can. */
export function reportMissing(owner: FuiObject, kind: string, name: string | number): never {
  const message = `${nameOf(owner)} has no ${kind} "${name}"`
  if (!missingNames.has(message)) {
    missingNames.add(message)
    reportError(new Error(message))
  }
  return null as never
}

/** A window goes by the item that it shows. */
function nameOf(owner: FuiObject & { contentPane?: FuiObject | null }): string {
  return (owner.contentPane ?? owner).packageItem?.url ?? (owner.name || owner.constructor.name)
}
