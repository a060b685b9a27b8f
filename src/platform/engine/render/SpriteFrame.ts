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

/** The part of a texture that a sprite shows. Destroying it doesn't destroy the texture. */
export class SpriteFrame extends Asset {
  readonly texture: Texture
  /** From the texture's top left corner. Width and height are those of the upright picture. */
  readonly rect: Rect
  /** The picture is stored in the texture turned clockwise by 90 degrees. */
  readonly rotated: boolean
  /** Transparent edges have been cut off. This leads from the middle of the original picture to the middle of `rect`; y up. */
  readonly offset: Vec2
  readonly originalSize: Size
  /** Widths of the edges that aren't stretched in a sliced sprite. Sprites read it when the frame is set. */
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

  /** u and v of the bottom left, bottom right, top left and top right corner. */
  get uv(): readonly number[] {
    this._uv ??= this.corners()
    return this._uv
  }

  /** Whether the frame is a whole texture, which can be tiled by repeating the texture instead of by many quads. */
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

/** In design units of the page's picture. */
registerLoader('frame', {
  type: SpriteFrame,
  pictureOf: ({ page }, siblings) => siblings.engEntry(page, Texture),
  async load(source) {
    const { extra } = source
    const [x, y, width, height] = extra.rect
    const [offsetX, offsetY] = extra.offset ?? [0, 0]
    const [fullWidth, fullHeight] = extra.size ?? [width, height]
    const texture = await source.need(extra.page, Texture)
    return new SpriteFrame(texture, new Rect(x, y, width, height), extra.rotated, { x: offsetX, y: offsetY }, { width: fullWidth, height: fullHeight })
  },
})
