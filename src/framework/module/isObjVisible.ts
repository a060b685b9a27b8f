import type { FuiObject } from '#platform/ui/FuiObject'

/** Whether the object is in the running scene, and neither it nor any of its parents is hidden. */
export function isObjVisible(object: FuiObject | null | undefined): boolean {
  return object?.node.activeInHierarchy ?? false
}
