/**
 * Sizes and places that follow from children: groups, plain lists, components that grow. They wait
 * until the end of the frame, so that ten added rows are laid out once; `ensureSize()` takes them earlier.
 */
import { guard } from '#platform/engine/current'
import { lateListeners } from '#platform/engine/loop'
import type { FuiObject } from '#platform/ui/FuiObject'

/** Layouts that keep asking for each other go on in the next frame. */
const MOST_PASSES = 10

const pending = new Set<FuiObject>()

/** `object.fuiLayout()` runs before the next drawing, or sooner when somebody asks for the size. */
export function requestLayout(object: FuiObject): void {
  pending.add(object)
}

/** Inner ones first, because outer ones measure them; a group comes after its members. */
function depthOf(object: FuiObject): number {
  let depth = 0
  for (let o: FuiObject | null = object; o; o = o.fuiParent()) depth += 1000
  for (let group = object.group; group; group = group.group) depth++
  return depth
}

function isWithin(object: FuiObject, outer: FuiObject): boolean {
  for (let o: FuiObject | null = object; o; o = o.fuiParent()) {
    for (let one: FuiObject | null = o; one; one = one.group) if (one === outer) return true
  }
  return false
}

/** All that wait, or only those within one object. Runs by itself after all updates of a frame. */
export function runLayouts(within?: FuiObject): void {
  for (let pass = 0; pending.size > 0 && pass < MOST_PASSES; pass++) {
    const batch: { object: FuiObject; depth: number }[] = []
    for (const object of pending) if (!within || isWithin(object, within)) batch.push({ object, depth: depthOf(object) })
    if (batch.length === 0) return
    batch.sort((a, b) => b.depth - a.depth)
    for (const { object } of batch) if (pending.delete(object) && !object.isDisposed) guard(object.fuiLayout, object)
  }
}

lateListeners.add(() => runLayouts())
