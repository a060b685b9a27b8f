import type { FuiObject } from '#platform/ui/FuiObject'

/** Neither it nor anything around it is hidden, and it hangs in the running scene. */
export function isObjVisible(object: FuiObject | null | undefined): boolean {
  return object?.node.activeInHierarchy ?? false
}
