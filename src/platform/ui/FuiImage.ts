import type { SpriteType } from '#platform/engine/render/Sprite'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { FuiObject } from '#platform/ui/FuiObject'
import { registerKind } from '#platform/ui/kinds'

export type FillMethod = 'none' | 'horizontal' | 'vertical' | 'radial'

export class FuiImage extends FuiObject {
  spriteFrame: SpriteFrame | null = null
  spriteType: SpriteType = 'simple'
  fillMethod: FillMethod = 'none'
  /** 0 to 1. */
  fillAmount = 1
}

registerKind('image', FuiImage)
