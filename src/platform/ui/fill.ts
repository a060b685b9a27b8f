import type { Sprite } from '#platform/engine/render/Sprite'

export type FillMethod = 'none' | 'horizontal' | 'vertical' | 'radial'

/** Shows only a part of a picture, as progress bars and cooldowns do. */
export interface Fill {
  method: FillMethod
  /** Where the fill begins, in quarter turns clockwise from the top. */
  origin: number
  /** 0 to 1. */
  amount: number
}

const RIGHT = 1
const TOP = 0

export function applyFill(sprite: Sprite, { method, origin, amount }: Fill): void {
  if (method === 'none') return
  const part = Math.min(1, Math.max(0, amount))
  sprite.type = 'filled'
  sprite.fillType = method
  if (method === 'radial') {
    sprite.fillStart = (1 - origin) / 4
    sprite.fillRange = -part
  } else {
    // The engine counts from the left and from the bottom.
    sprite.fillStart = origin === (method === 'horizontal' ? RIGHT : TOP) ? 1 - part : 0
    sprite.fillRange = part
  }
}
