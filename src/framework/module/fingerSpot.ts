import type { Size, Vec2 } from '#platform/util/geometry'

const INSET = 12

/** Where the hand points at something of that size: its lower right corner, which leaves words and picture free. */
export function fingerSpot({ width, height }: Size): Vec2 {
  return { x: width - INSET, y: height - INSET }
}
