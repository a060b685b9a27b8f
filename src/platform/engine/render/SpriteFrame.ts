import { Asset } from '#platform/engine/assets/Asset'
import type { Texture } from '#platform/engine/render/Texture'
import type { Size, Vec2 } from '#platform/util/geometry'
import { Rect } from '#platform/util/geometry'

export interface Border {
  left: number
  top: number
  right: number
  bottom: number
}

/** A part of a texture that sprites show. */
export class SpriteFrame extends Asset {
  readonly texture: Texture
  /** Origin top left of the texture. */
  readonly rect: Rect
  readonly rotated: boolean
  readonly offset: Vec2
  readonly originalSize: Size
  /** Nine-slice. */
  border: Border | null = null
  flipY = false

  constructor(texture: Texture, rect?: Rect, rotated = false, offset?: Vec2, originalSize?: Size) {
    super()
    this.texture = texture
    this.rect = rect ?? new Rect(0, 0, texture.width, texture.height)
    this.rotated = rotated
    this.offset = offset ?? { x: 0, y: 0 }
    this.originalSize = originalSize ?? { width: this.rect.width, height: this.rect.height }
  }

  /** Bottom left, bottom right, top left, top right; [3] is v of the bottom edge. */
  get uv(): readonly number[] {
    return [0, 1, 1, 1, 0, 0, 1, 0]
  }

  clone(): SpriteFrame {
    return new SpriteFrame(this.texture, this.rect, this.rotated, this.offset, this.originalSize)
  }
}
