import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiWindow } from '#platform/ui/FuiWindow'

const open = new Set<FuiWindow>()

/** Of dialogs that are open above one another, only the uppermost is seen. The others stay open, so that they come back as they were. */
export const DialogStack = {
  get isOpen(): boolean {
    return open.size > 0
  },

  enter(dialog: FuiWindow): void {
    open.add(dialog)
    showUppermost()
  },

  leave(dialog: FuiWindow): void {
    if (!open.delete(dialog)) return
    dialog.alpha = 1
    showUppermost()
  },

  /** Whether others are open too: then the veil stays, and doesn't fade out and in again between them. */
  hasOthers(dialog: FuiWindow): boolean {
    return open.size > (open.has(dialog) ? 1 : 0)
  },
}

function showUppermost(): void {
  // An alert stands on a layer of its own, above windows that open later.
  const [first, ...below] = [...open].sort((a, b) => (isAbove(a, b) ? -1 : 1))
  if (first) first.alpha = 1
  for (const dialog of below) dialog.alpha = 0
}

/** Places in their parents, from the root down. */
function placesOf(object: FuiObject): number[] {
  const { parent } = object
  return parent ? [...placesOf(parent), parent.getChildIndex(object)] : []
}

function isAbove(a: FuiObject, b: FuiObject): boolean {
  const [of, than] = [placesOf(a), placesOf(b)]
  const at = of.findIndex((place, i) => place !== than[i])
  return (of[at] ?? 0) > (than[at] ?? 0)
}
