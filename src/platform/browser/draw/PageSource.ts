import type { WebGLRenderer } from 'pixi.js'
import { ExtensionType, extensions, TextureSource } from 'pixi.js'

/** Pixels on each side. */
export const PAGE = 2048

interface Copy {
  canvas: HTMLCanvasElement
  x: number
  y: number
  width: number
  height: number
}

/** A texture without a picture of its own: pieces of a canvas are copied into it one at a time. */
export class PageSource extends TextureSource {
  pending: Copy | null = null

  constructor() {
    super({ width: PAGE, height: PAGE, label: 'texts' })
    this.uploadMethodId = 'texts'
  }

  /** Copies the upper left corner of the canvas. */
  copy(renderer: WebGLRenderer, copy: Copy): void {
    renderer.texture.initSource(this)
    this.pending = copy
    this.emit('update', this)
    this.pending = null
  }
}

/** What the library's uploaders get. */
interface GlTexture {
  width: number
  height: number
  internalFormat: number
  format: number
  type: number
}

extensions.add({
  extension: { type: ExtensionType.TextureUploaderWebGL, name: 'texts' },
  id: 'texts',
  upload({ pending }: PageSource, texture: GlTexture, gl: WebGL2RenderingContext): void {
    if (texture.width !== PAGE) {
      gl.texImage2D(gl.TEXTURE_2D, 0, texture.internalFormat, PAGE, PAGE, 0, texture.format, texture.type, null)
      texture.width = texture.height = PAGE
    }
    if (!pending) return
    gl.texSubImage2D(gl.TEXTURE_2D, 0, pending.x, pending.y, pending.width, pending.height, texture.format, texture.type, pending.canvas)
  },
})
