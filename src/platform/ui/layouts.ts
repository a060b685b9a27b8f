/**
 * Layouts of groups, plain lists and components that take their size from their children. They run at the end of the
 * frame, so that adding ten rows causes one layout. `ensureSize()` runs them earlier.
 */
import { guard } from '#platform/engine/current'
import { lateListeners } from '#platform/engine/loop'
import type { FuiObject } from '#platform/ui/FuiObject'

/** Limits layouts that keep causing each other; the next frame goes on. */
const MAX_PASSES = 10

const pending = new Set<FuiObject>()

/**
 * Components that are being built, which can take several frames. Until then groups lack members, and relations that
 * would move them.
 */
export const unfinished = new Set<FuiObject>()

/** `object.fuiLayout()` is called before the next drawing, or earlier by `ensureSize()`. */
export function requestLayout(object: FuiObject): void {
  pending.add(object)
}

/** Inner objects are laid out first, because outer ones depend on their size. A group comes after its members. */
function depthOf(object: FuiObject): number {
  let depth = 0
  for (let o: FuiObject | null = object; o; o = o.fuiParent()) depth += 1000
  for (let group = object.group; group; group = group.group) depth++
  return depth
}

/** Groups count too, although their members don't lie in them. */
function belongsTo(object: FuiObject, outer: FuiObject): boolean {
  for (let o: FuiObject | null = object; o; o = o.fuiParent()) {
    for (let one: FuiObject | null = o; one; one = one.group) if (one === outer) return true
  }
  return false
}

function isFinished(object: FuiObject): boolean {
  let top = object
  for (let o: FuiObject | null = object; o; o = o.fuiParent()) top = o
  return !unfinished.has(top)
}

/** Runs the pending layouts: those of all finished objects, or only those within one object. */
export function runLayouts(within?: FuiObject): void {
  for (let pass = 0; pending.size > 0 && pass < MAX_PASSES; pass++) {
    const batch: { object: FuiObject; depth: number }[] = []
    for (const object of pending) if (within ? belongsTo(object, within) : isFinished(object)) batch.push({ object, depth: depthOf(object) })
    if (batch.length === 0) return
    batch.sort((a, b) => b.depth - a.depth)
    for (const { object } of batch) if (pending.delete(object) && !object.isDisposed) guard(object.fuiLayout, object)
  }
}

lateListeners.add(() => runLayouts())
