import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { Vec2 } from '#platform/util/geometry'

const INSET = 12
/** From the fingertip to the far edges of the hand. */
const HAND = { x: 48, y: 58 }

/** Where the hand points: the target's lower right corner, which leaves words and picture free; less far out where the screen would cut the hand. */
export function fingerSpot(target: FuiObject): Vec2 {
  const spot = { x: target.width - INSET, y: target.height - INSET }
  const { x, y } = target.localToGlobal(spot.x, spot.y)
  const { width, height } = FuiRoot.inst
  return { x: spot.x - cut(x + HAND.x - width, HAND.x), y: spot.y - cut(y + HAND.y - height, HAND.y) }
}

/** 0 for a target that isn't on the screen yet. */
const cut = (beyond: number, most: number) => (beyond > 0 && beyond < most ? beyond : 0)
