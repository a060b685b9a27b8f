import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

const covers = new WeakMap<FuiObject, FuiComponent>()

/** A component that can hold a picture: the object itself, or if it is a picture or shape, one that lies over it. That one doesn't follow when the object is hidden. */
export function holderAt(object: FuiObject): FuiComponent {
  if (object instanceof FuiComponent) return object
  const known = covers.get(object)
  if (known && !known.isDisposed) return known
  const cover = new FuiComponent()
  const { parent } = object
  cover.touchable = false
  cover.setSize(object.width, object.height)
  cover.setPivot(object.pivotX, object.pivotY, object.pivotAsAnchor)
  cover.setPosition(object.x, object.y)
  cover.setScale(object.scaleX, object.scaleY)
  parent?.addChildAt(cover, parent.getChildIndex(object) + 1)
  cover.group = object.group
  for (const kind of ['size', 'left-left', 'top-top'] as const) cover.addRelation(object, kind)
  covers.set(object, cover)
  return cover
}
