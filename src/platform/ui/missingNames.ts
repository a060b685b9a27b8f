import { reportError } from '#platform/engine/current'
import type { FuiObject } from '#platform/ui/FuiObject'

/** Names that code has looked for and packages lacked. Tests fail if there are any. */
export const missingNames = new Set<string>()

/** For names that a package may lack although ours has them: only tests hear of it. Returns the message, or "" if it isn't new. */
export function noteMissing(owner: FuiObject, kind: string, name: string | number): string {
  const message = `${nameOf(owner)} has no ${kind} "${name}"`
  if (missingNames.has(message)) return ''
  missingNames.add(message)
  return message
}

/** Reports a name that the package lacks, once. The caller goes on with null. `line`: also written to the console, for the package's makers. */
export function reportMissing(owner: FuiObject, kind: string, name: string | number, line = ''): never {
  const message = noteMissing(owner, kind, name)
  if (message && line) console.error(line)
  if (message) reportError(new Error(message))
  return null as never
}

/** A window is named after the item that it shows. */
function nameOf(owner: FuiObject & { contentPane?: FuiObject | null }): string {
  return (owner.contentPane ?? owner).packageItem?.url ?? (owner.name || owner.constructor.name)
}
