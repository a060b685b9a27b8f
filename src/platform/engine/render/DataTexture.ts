import { current } from '#platform/engine/current'
import { Texture } from '#platform/engine/render/Texture'

/** A texture that carries data for a shader, four bytes per texel. They aren't filtered or premultiplied. */
export class DataTexture extends Texture {
  declare engSource: Uint8Array | null

  constructor(width: number, height: number) {
    super(width, height, new Uint8Array(width * height * 4))
  }

  /** Replaces all texels, row 0 first. The bytes are copied. */
  update(bytes: Uint8Array): void {
    this.engSource?.set(bytes)
    if (this.engGpu) current.draw?.upload(this)
  }
}
