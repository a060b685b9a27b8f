import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

const placed = new WeakSet<FuiObject>()

/** Makes the object the holder's only child. Samples of the package are disposed. What this function has put there before is only taken out, because its owner may show it again. */
export function putInto<T extends FuiObject>(holder: FuiComponent, object: T): T {
  for (const child of [...holder.children]) if (child !== object) holder.removeChild(child, !placed.has(child))
  placed.add(object)
  return object.parent === holder ? object : holder.addChild(object)
}
