import type { FuiObject } from '#platform/ui/FuiObject'

/** For what code places by a point: its middle stands there, unless its package gives it an anchor. */
export function centred<T extends FuiObject>(object: T): T {
  if (!object.pivotAsAnchor) object.setPivot(0.5, 0.5, true)
  return object
}

/** The same for what only stands in the middle of a width: the `x` that it gets there. */
export function xCentredAt(middle: number, object: FuiObject): number {
  return object.pivotAsAnchor ? middle : middle - object.width / 2
}
