import type { WebGLRenderer } from 'pixi.js'
import { ExtensionType, extensions, TextureSource } from 'pixi.js'
import type { Room } from '#platform/browser/draw/Shelves'

/** Width and height in pixels. */
export const PAGE_SIZE = 2048

/** A texture that starts empty; parts of a canvas are copied into it one at a time. */
export class PageSource extends TextureSource {
  private pending: { canvas: HTMLCanvasElement; room: Room } | null = null

  constructor() {
    super({ width: PAGE_SIZE, height: PAGE_SIZE, label: 'texts' })
    this.uploadMethodId = 'texts'
  }

  /** Copies the upper left part of the canvas. */
  copy(renderer: WebGLRenderer, canvas: HTMLCanvasElement, room: Room): void {
    renderer.texture.initSource(this)
    this.pending = { canvas, room }
    this.emit('update', this)
    this.pending = null
  }

  upload(texture: GlTexture, gl: WebGL2RenderingContext): void {
    if (texture.width !== PAGE_SIZE) {
      gl.texImage2D(gl.TEXTURE_2D, 0, texture.internalFormat, PAGE_SIZE, PAGE_SIZE, 0, texture.format, texture.type, null)
      texture.width = texture.height = PAGE_SIZE
    }
    if (!this.pending) return
    const { canvas, room } = this.pending
    gl.texSubImage2D(gl.TEXTURE_2D, 0, room.x, room.y, room.width, room.height, texture.format, texture.type, canvas)
  }
}

/** What the drawing library passes when a texture is uploaded. */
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
