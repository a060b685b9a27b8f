import { GlobalValue } from '#common/GlobalValue'
import type { RawTouch } from '#platform/engine/input'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'

/** Raw touches count y from the lower edge of the screen, widgets from the upper one. */
export function onScreen(touch: Vec2): Vec2 {
  return { x: touch.x, y: GlobalValue.getScreenSize().height - touch.y }
}

/** From the object's upper left corner. */
export function touchIn(object: FuiObject, touch: RawTouch): Vec2 {
  const point = onScreen(touch)
  return object.globalToLocal(point.x, point.y, point)
}

type TouchHandler = (touch: RawTouch) => void

/** Controls act on the touch itself, not on a click: that is sooner, and each finger counts by itself. */
export function onTouches({ node }: FuiObject, owner: object, press: TouchHandler, release?: TouchHandler, move?: TouchHandler): void {
  node.on('touch-start', press, owner)
  if (move) node.on('touch-move', move, owner)
  if (!release) return
  node.on('touch-end', release, owner)
  node.on('touch-cancel', release, owner)
}
