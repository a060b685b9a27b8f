import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiWindow } from '#platform/ui/FuiWindow'

const openDialogs = new Set<FuiWindow>()

/** Of several open dialogs only the top one is visible. The others stay open and are shown again when it closes. */
export const DialogStack = {
  get isOpen(): boolean {
    return openDialogs.size > 0
  },

  enter(dialog: FuiWindow): void {
    openDialogs.add(dialog)
    showTopDialog()
  },

  leave(dialog: FuiWindow): void {
    if (!openDialogs.delete(dialog)) return
    dialog.alpha = 1
    showTopDialog()
  },

  /** Whether other dialogs are open. Then the backdrop doesn't fade, because another one takes its place. */
  hasOthers(dialog: FuiWindow): boolean {
    return openDialogs.size > (openDialogs.has(dialog) ? 1 : 0)
  },
}

function showTopDialog(): void {
  // Sorted by what covers what, not by time: alerts are on a layer above windows that open later.
  const [first, ...others] = [...openDialogs].sort((a, b) => (isAbove(a, b) ? -1 : 1))
  if (first) first.alpha = 1
  for (const dialog of others) dialog.alpha = 0
}

/** The object's index in its parent, after those of its parents, from the root down. */
function indexPath(object: FuiObject): number[] {
  const { parent } = object
  return parent ? [...indexPath(parent), parent.getChildIndex(object)] : []
}

function isAbove(a: FuiObject, b: FuiObject): boolean {
  const [pathA, pathB] = [indexPath(a), indexPath(b)]
  const at = pathA.findIndex((index, i) => index !== pathB[i])
  return (pathA[at] ?? 0) > (pathB[at] ?? 0)
}
