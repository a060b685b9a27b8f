import type { FuiObject } from '#platform/ui/FuiObject'

/** What fingers drag at present, each with the siblings that lie below its own place. Their indices change when two fingers drag at once. */
const lifted = new WeakMap<FuiObject, readonly FuiObject[]>()

/** Puts what a finger drags above its siblings. */
export function lift(object: FuiObject): void {
  const { parent } = object
  if (!parent) return
  lifted.set(object, parent.children.slice(0, parent.getChildIndex(object)))
  parent.setChildIndex(object, parent.numChildren - 1)
}

export function putBack(object: FuiObject): void {
  const below = lifted
    .get(object)
    ?.filter((sibling) => !lifted.has(sibling))
    .at(-1)
  lifted.delete(object)
  object.parent?.setChildIndex(object, below ? object.parent.getChildIndex(below) + 1 : 0)
}
