import type { FuiObject } from '#platform/ui/FuiObject'

export function bringToFront(mark: FuiObject): void {
  mark.parent?.setChildIndex(mark, mark.parent.children.length - 1)
}

export function sendToBack(mark: FuiObject): void {
  mark.parent?.setChildIndex(mark, 0)
}
