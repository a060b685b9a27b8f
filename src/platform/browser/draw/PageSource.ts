import type { WebGLRenderer } from 'pixi.js'
import { ExtensionType, extensions, TextureSource } from 'pixi.js'
import type { Room } from '#platform/browser/draw/Shelves'

/** Pixels on each side. */
export const PAGE = 2048

/** A texture without a picture of its own: pieces of a canvas are copied into it one at a time. */
export class PageSource extends TextureSource {
  private pending: { canvas: HTMLCanvasElement; room: Room } | null = null

  constructor() {
    super({ width: PAGE, height: PAGE, label: 'texts' })
    this.uploadMethodId = 'texts'
  }

  /** Copies the upper left corner of the canvas. */
  copy(renderer: WebGLRenderer, canvas: HTMLCanvasElement, room: Room): void {
    renderer.texture.initSource(this)
    this.pending = { canvas, room }
    this.emit('update', this)
    this.pending = null
  }

  upload(texture: GlTexture, gl: WebGL2RenderingContext): void {
    if (texture.width !== PAGE) {
      gl.texImage2D(gl.TEXTURE_2D, 0, texture.internalFormat, PAGE, PAGE, 0, texture.format, texture.type, null)
      texture.width = texture.height = PAGE
    }
    if (!this.pending) return
    const { canvas, room } = this.pending
    gl.texSubImage2D(gl.TEXTURE_2D, 0, room.x, room.y, room.width, room.height, texture.format, texture.type, canvas)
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
  upload: (source: PageSource, texture: GlTexture, gl: WebGL2RenderingContext) => source.upload(texture, gl),
})
