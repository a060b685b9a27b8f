import { Renderable } from '#platform/engine/render/Renderable'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { Vec2 } from '#platform/util/geometry'

export type SpriteType = 'simple' | 'sliced' | 'tiled' | 'filled'
export type FillType = 'horizontal' | 'vertical' | 'radial'

export class Sprite extends Renderable {
  spriteFrame: SpriteFrame | null = null
  type: SpriteType = 'simple'
  /** 'frame': each frame assigned gives the node its size. */
  sizeMode: 'frame' | 'custom' = 'frame'
  fillType: FillType = 'horizontal'
  /** 0 to 1 of the box. */
  fillCenter: Vec2 = { x: 0.5, y: 0.5 }
  /** Turns; 0 is right, 0.25 the top. */
  fillStart = 0
  /** Radial: -1 to 1 turns, negative is clockwise; else 0 to 1 of the box. */
  fillRange = 0
}
