import type { FuiObject } from '#platform/ui/FuiObject'

export function raise(mark: FuiObject): void {
  mark.parent?.setChildIndex(mark, mark.parent.children.length - 1)
}

export function sink(mark: FuiObject): void {
  mark.parent?.setChildIndex(mark, 0)
}
