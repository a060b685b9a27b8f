import type { FuiObject } from '#platform/ui/FuiObject'

/** For holders of pictures that are larger than they are shown. A holder that its package has scaled itself keeps that scale. */
export function scaleHolder(holder: FuiObject, scale: number, pivotX = holder.pivotX, pivotY = holder.pivotY): void {
  if (holder.scaleX !== 1 || holder.scaleY !== 1) return
  holder.setPivot(pivotX, pivotY, holder.pivotAsAnchor)
  holder.setScale(scale, scale)
}
