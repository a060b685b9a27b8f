import type { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'

/** Skeletons of the two skins. */
export const FIRST_SKIN = 'neice'
export const SECOND_SKIN = 'neice2'

/** Where the second one stands in its holder. The first one stands on the lower edge. */
export function middleOf({ width, height }: FuiObject): Vec2 {
  return { x: width / 2, y: height / 2 }
}
