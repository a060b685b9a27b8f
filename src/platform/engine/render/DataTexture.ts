import { current } from '#platform/engine/current'
import { Texture } from '#platform/engine/render/Texture'

/** Bytes for a program to read: four for each texel, which arrive as they are and are never blended with their neighbours. */
export class DataTexture extends Texture {
  declare engSource: Uint8Array | null

  constructor(width: number, height: number) {
    super(width, height, new Uint8Array(width * height * 4))
  }

  /** The whole contents, row 0 first; they are copied. */
  update(bytes: Uint8Array): void {
    this.engSource?.set(bytes)
    if (this.engGpu) current.draw?.upload(this)
  }
}
