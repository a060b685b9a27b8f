import { current } from '#platform/engine/current'
import { Texture } from '#platform/engine/render/Texture'

/** A texture that cameras draw into. Whoever makes one has to destroy it. */
export class RenderTexture extends Texture {
  readonly stencil: boolean

  /** Whole pixels. */
  constructor(width: number, height: number, options: { stencil?: boolean } = {}) {
    super(Math.max(1, Math.round(width)), Math.max(1, Math.round(height)))
    this.stencil = options.stencil ?? false
  }

  /** RGBA. Row 0 is the bottom row of the picture. */
  readPixels(): Uint8Array {
    const pixels = this.isValid ? current.draw?.readPixels(this) : null
    return pixels ?? new Uint8Array(this.width * this.height * 4)
  }
}
