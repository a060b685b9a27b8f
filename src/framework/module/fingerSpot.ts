import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { Vec2 } from '#platform/util/geometry'

const MARGIN = 12
/** From the fingertip to the far edges of the hand. */
const HAND_SIZE = { x: 48, y: 58 }

/** Where the hand points: the target's lower right corner, so that it doesn't cover words and picture. Moved inwards if the hand would leave the screen. */
export function fingerSpot(target: FuiObject): Vec2 {
  const spot = { x: target.width - MARGIN, y: target.height - MARGIN }
  const { x, y } = target.localToGlobal(spot.x, spot.y)
  const { width, height } = FuiRoot.inst
  return { x: spot.x - overhang(x + HAND_SIZE.x - width, HAND_SIZE.x), y: spot.y - overhang(y + HAND_SIZE.y - height, HAND_SIZE.y) }
}

/** How far the hand would leave the screen; 0 for a target that is outside itself. */
const overhang = (beyond: number, most: number) => (beyond > 0 && beyond < most ? beyond : 0)
