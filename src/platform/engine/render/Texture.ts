import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'
import { current } from '#platform/engine/current'

let textureCount = 0

/** For finding leaks. */
export function countTextures(): number {
  return textureCount
}

/** Width and height are in design units, however many pixels are stored. */
export class Texture extends Asset {
  readonly width: number
  readonly height: number
  /** The drawing port's texture, made on first use. */
  engGpu: object | null = null
  /** The decoded picture; undefined without a browser. */
  engSource: unknown
  /** Stored pixels per design unit. */
  readonly engScale: number
  /** Also kept in smaller sizes, because it is shown much smaller than it is. */
  engShrinks = false
  private _wrap: 'clamp' | 'repeat' = 'clamp'

  constructor(width: number, height: number, source: unknown = null, scale = 1) {
    super()
    this.width = width
    this.height = height
    this.engSource = source
    this.engScale = scale
    textureCount++
  }

  get wrap(): 'clamp' | 'repeat' {
    return this._wrap
  }

  set wrap(wrap: 'clamp' | 'repeat') {
    if (this._wrap === wrap) return
    this._wrap = wrap
    if (this.engGpu) current.draw?.setWrap(this)
  }

  protected override engFree(): void {
    textureCount--
    if (this.engGpu) current.draw?.free(this)
    this.engGpu = null
    this.engSource = null
  }
}

registerLoader('image', {
  type: Texture,
  async load(from) {
    const { width, height, source } = await from.image()
    const scale = from.extra.scale ?? 1
    const texture = new Texture(width / scale, height / scale, source, scale)
    texture.wrap = from.extra.wrap ?? 'clamp'
    texture.engShrinks = from.extra.shrinks ?? false
    return texture
  },
})
