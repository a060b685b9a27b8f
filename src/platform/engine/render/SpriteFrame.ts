import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'
import { Texture } from '#platform/engine/render/Texture'
import type { Size, Vec2 } from '#platform/util/geometry'
import { Rect } from '#platform/util/geometry'

export interface Border {
  left: number
  top: number
  right: number
  bottom: number
}

/** A part of a texture that sprites show. Freeing one never touches its texture, and nobody else's frame. */
export class SpriteFrame extends Asset {
  readonly texture: Texture
  /** Origin top left of the texture; width and height are those of the upright picture. */
  readonly rect: Rect
  /** The picture lies in the texture turned clockwise by a quarter. */
  readonly rotated: boolean
  /** From the middle of the original picture to that of the rect, which was trimmed; y up. */
  readonly offset: Vec2
  readonly originalSize: Size
  /** Widths of the edges that keep their size in a sliced sprite; sprites read it when they take the frame. */
  border: Border | null = null
  private _flipY = false
  private _uv: number[] | null = null

  constructor(texture: Texture, rect?: Rect, rotated = false, offset?: Vec2, originalSize?: Size) {
    super()
    this.texture = texture
    this.rect = rect ?? new Rect(0, 0, texture.width, texture.height)
    this.rotated = rotated
    this.offset = offset ?? { x: 0, y: 0 }
    this.originalSize = originalSize ?? { width: this.rect.width, height: this.rect.height }
  }

  get flipY(): boolean {
    return this._flipY
  }

  set flipY(on: boolean) {
    if (this._flipY === on) return
    this._flipY = on
    this._uv = null
  }

  /** Bottom left, bottom right, top left, top right; [3] is v of the bottom edge. */
  get uv(): readonly number[] {
    this._uv ??= this.corners()
    return this._uv
  }

  /** Whether the frame can be repeated by its texture instead of by drawing it many times. */
  get coversRepeating(): boolean {
    const { texture, rect } = this
    return texture.wrap === 'repeat' && !this.rotated && rect.x === 0 && rect.y === 0 && rect.width === texture.width && rect.height === texture.height
  }

  clone(): SpriteFrame {
    const frame = new SpriteFrame(this.texture, this.rect, this.rotated, this.offset, this.originalSize)
    frame.border = this.border
    frame.flipY = this.flipY
    return frame
  }

  private corners(): number[] {
    const { texture, rect } = this
    const left = rect.x / texture.width
    const top = rect.y / texture.height
    const right = (rect.x + (this.rotated ? rect.height : rect.width)) / texture.width
    const bottom = (rect.y + (this.rotated ? rect.width : rect.height)) / texture.height
    const uv = this.rotated ? [left, top, left, bottom, right, top, right, bottom] : [left, bottom, right, bottom, left, top, right, top]
    return this._flipY ? [...uv.slice(4), ...uv.slice(0, 4)] : uv
  }
}

registerLoader('image', { type: SpriteFrame, load: async (source) => new SpriteFrame(await source.need(source.path, Texture)) })

/** A part of a page, in design units. */
registerLoader('frame', {
  type: SpriteFrame,
  async load(source) {
    const { extra } = source
    const [x, y, width, height] = extra.rect
    const [offsetX, offsetY] = extra.offset ?? [0, 0]
    const [fullWidth, fullHeight] = extra.size ?? [width, height]
    const texture = await source.need(extra.page, Texture)
    return new SpriteFrame(texture, new Rect(x, y, width, height), extra.rotated, { x: offsetX, y: offsetY }, { width: fullWidth, height: fullHeight })
  },
})
