import { Asset } from '#platform/engine/assets/Asset'

/** A picture; lengths are design units, however many pixels are stored for each. */
export class Texture extends Asset {
  readonly width: number
  readonly height: number
  /** The drawing port's counterpart, made on first use. */
  engGpu: object | null = null
  /** The decoded picture; without a page there is none. */
  readonly engSource: unknown
  /** Stored pixels per design unit. */
  readonly engScale: number

  constructor(width: number, height: number, source: unknown = null, scale = 1) {
    super()
    this.width = width
    this.height = height
    this.engSource = source
    this.engScale = scale
  }

  wrap: 'clamp' | 'repeat' = 'clamp'

  get hasGpuTexture(): boolean {
    return this.engGpu !== null
  }
}
