import type { Sprite } from '#platform/engine/render/Sprite'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { placePicture } from '#platform/engine/render/spriteMesh'
import { PICTURE_VERTEX, slotsOf } from '#platform/engine/render/vertex'
import type { VertexAttribute } from '#platform/ports'
import { Rect } from '#platform/util/geometry'

const QUAD = [0, 1, 2, 1, 3, 2]
/** Vertices are white; the node's colour is multiplied in when they are drawn. */
const WHITE = 0xffffffff
const box = new Rect()
const place = new Rect()

/** Builds a sprite as one quad. A subclass sets a longer vertex format, calls `write` and fills the additional slots. */
export class SpriteAssembler {
  readonly format: readonly VertexAttribute[] = PICTURE_VERTEX
  floats = new Float32Array(0)
  /** The same memory as `floats`, for writing colours. */
  uints = new Uint32Array(0)
  indices = new Uint16Array(0)
  /** Slots of each vertex. */
  stride = 0

  init(_sprite: Sprite): void {
    this.stride = slotsOf(this.format)
  }

  /** A sprite without a frame has no vertices. */
  write({ node, spriteFrame }: Sprite): void {
    box.x = -node.anchorX * node.width
    box.y = -node.anchorY * node.height
    box.width = node.width
    box.height = node.height
    if (spriteFrame) this.engFill(spriteFrame, box)
    else this.engResize(0, [])
  }

  protected engFill(frame: SpriteFrame, within: Readonly<Rect>): void {
    const { x, y, width, height } = placePicture(frame, within, place)
    this.engResize(4, QUAD)
    for (let i = 0; i < 4; i++) this.engPut(i, x + (i % 2) * width, y + (i >> 1) * height, frame.uv)
  }

  protected engResize(vertices: number, indices: readonly number[]): void {
    if (this.floats.length !== vertices * this.stride) {
      this.floats = new Float32Array(vertices * this.stride)
      this.uints = new Uint32Array(this.floats.buffer)
    }
    if (this.indices.length !== indices.length) this.indices = new Uint16Array(indices.length)
    this.indices.set(indices)
  }

  protected engPut(vertex: number, x: number, y: number, uvs: readonly number[]): void {
    const at = vertex * this.stride
    this.floats[at] = x
    this.floats[at + 1] = y
    this.floats[at + 2] = uvs[vertex * 2]
    this.floats[at + 3] = uvs[vertex * 2 + 1]
    this.uints[at + 4] = WHITE
  }
}
