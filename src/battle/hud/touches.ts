/** Raw touches count y from the lower edge of the screen, widgets from the upper one. */
import { GlobalValue } from '#common/GlobalValue'
import type { RawTouch } from '#platform/engine/input'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'

export function onScreen(touch: Vec2): Vec2 {
  return { x: touch.x, y: GlobalValue.getScreenSize().height - touch.y }
}

/** From the object's upper left corner. */
export function touchIn(object: FuiObject, touch: RawTouch): Vec2 {
  const point = onScreen(touch)
  return object.globalToLocal(point.x, point.y, point)
}
