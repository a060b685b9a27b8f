import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'

const MARGIN = 12
/** From the fingertip to the far edges of the hand, which moves while it taps. */
const HAND_SIZE = { x: 68, y: 70 }

/**
 * Where the hand points, as a place in `holder`, the component that gets it: at the target's right edge, half way down, so
 * that it hides neither the picture nor the amount in the lower corner, nor the words below. Where the holder leaves no
 * room for the hand there, it stands farther inside, at most in the middle.
 */
export function fingerSpot(target: FuiObject, holder: FuiObject = target): Vec2 {
  const { width, height } = target
  const inner = target.localToGlobal(width / 2, 0)
  const edge = target.localToGlobal(Math.max(width - MARGIN, width / 2), height / 2)
  const room = roomOf(holder)
  const x = Math.max(inner.x, Math.min(edge.x, room.x - HAND_SIZE.x))
  const y = Math.max(inner.y, Math.min(edge.y, room.y - HAND_SIZE.y))
  return holder.globalToLocal(x, y)
}

/**
 * The lower right end of what can be seen there: of the screen (or of a window that isn't shown yet), of what cuts its
 * children, and of a list's row, because the next row covers it.
 */
function roomOf(holder: FuiObject): Vec2 {
  const room = { x: Number.POSITIVE_INFINITY, y: Number.POSITIVE_INFINITY }
  for (let at: FuiObject | null = holder; at; at = at.parent) {
    const isEnd = !at.parent || at.parent instanceof FuiList || cutsChildren(at as FuiComponent)
    if (!isEnd) continue
    const end = at.localToGlobal(at.width, at.height)
    room.x = Math.min(room.x, end.x)
    room.y = Math.min(room.y, end.y)
  }
  return room
}

const cutsChildren = (component: FuiComponent) => !!component.scrollPane || component.clipChildren
