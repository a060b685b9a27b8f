import type { Batch, Batcher, BLEND_MODES, Container, Matrix } from 'pixi.js'
import { Texture } from 'pixi.js'
import type { Shading } from '#platform/browser/draw/Shading'

/** What a piece needs to know of the face that it belongs to. */
export interface PieceOwner {
  /** The container that gives place and opacity; never null while the pieces are drawn. */
  readonly host: Container | null
  /** 0xbbggrr */
  readonly tint: number
  readonly blendMode: BLEND_MODES
  /** See `Flag`. */
  readonly flags: number
  /** null: the plain picture. */
  readonly shading: Shading | null
}

/** How the program treats a piece; handed over with each vertex, so that a change breaks no batch. */
export const Flag = {
  /** Moved to whole pixels: texts stay sharp. */
  CRISP: 1,
  GRAY: 2,
  /** The shape of a mask: what is transparent does not belong to it. */
  SHAPE: 4,
}

const NO_NUMBERS: number[] = []

/**
 * Triangles with one texture: what the batcher joins to draw calls. Points are those of node space, y up. A plain
 * picture is a box and has no arrays of its own.
 */
export class Piece {
  readonly topology = 'triangle-list'
  texture: Texture = Texture.EMPTY
  /** 0xbbggrr, multiplied with the colour of the face. */
  tint = 0xffffff
  alpha = 1
  crisp = false

  packAsQuad = false
  left = 0
  bottom = 0
  right = 0
  top = 0
  /** The uvs of the box's corners: bottom left, bottom right, top left, top right. */
  uvs: readonly number[] = NO_NUMBERS
  positions: readonly number[] = NO_NUMBERS
  /** Instead of positions and uvs: vertices in the engine's format for pictures, with colours of their own. */
  vertices: Float32Array | null = null
  colors: Uint32Array | null = null
  /** Slots of each of these vertices. */
  stride = 0
  indices: number[] = NO_NUMBERS

  attributeSize = 0
  indexSize = 0
  /** The first vertex that is used. */
  attributeOffset = 0
  readonly indexOffset = 0

  // Kept by the batcher.
  _textureId = 0
  _attributeStart = 0
  _indexStart = 0
  _batcher: Batcher = null as unknown as Batcher
  _batch: Batch = null as unknown as Batch
  /** The building of its batcher in which the piece was taken up. */
  building = -1

  constructor(private readonly owner: PieceOwner) {}

  /** The shape of a mask is drawn without its material: only its picture matters. */
  get shading(): Shading | null {
    return this.owner.flags & Flag.SHAPE ? null : this.owner.shading
  }

  get batcherName(): string {
    return this.shading?.batcherName ?? 'pictures'
  }

  get transform(): Matrix {
    return this.owner.host!.groupTransform
  }

  get blendMode(): BLEND_MODES {
    return this.owner.blendMode
  }

  get roundPixels(): 0 | 1 {
    return (this.owner.flags | (this.crisp ? Flag.CRISP : 0)) as 0 | 1
  }

  /** 0xaabbggrr, as a signed number: unsigned ones of this size would each be put on the heap. */
  get color(): number {
    return multiply(this.owner.tint, this.tint) | ((this.owner.host!.groupAlpha * this.alpha * 255) << 24)
  }

  /** These setters answer whether the batches have to be built anew: sizes and indices are written only then. */
  setBox(left: number, bottom: number, right: number, top: number, uvs: readonly number[]): boolean {
    this.left = left
    this.bottom = bottom
    this.right = right
    this.top = top
    this.uvs = uvs
    const changed = !this.packAsQuad
    this.packAsQuad = true
    this.attributeSize = 4
    this.indexSize = 6
    return changed
  }

  setTriangles(positions: readonly number[], uvs: readonly number[], indices: ArrayLike<number>): boolean {
    this.positions = positions
    this.uvs = uvs
    this.vertices = null
    this.attributeOffset = 0
    return this.setIndices(indices, 0, indices.length, positions.length / 2)
  }

  /** Takes only the vertices that the indices name: a mesh of several textures is a piece for each. */
  setVertices(vertices: ArrayBuffer, stride: number, indices: Uint16Array, from: number, count: number): boolean {
    this.stride = stride
    if (this.vertices?.buffer !== vertices) {
      this.vertices = new Float32Array(vertices)
      this.colors = new Uint32Array(vertices)
    }
    let first = 0xffff
    let last = 0
    for (let i = from; i < from + count; i++) {
      first = Math.min(first, indices[i])
      last = Math.max(last, indices[i])
    }
    this.attributeOffset = first
    return this.setIndices(indices, from, count, count === 0 ? 0 : last - first + 1)
  }

  private setIndices(indices: ArrayLike<number>, from: number, count: number, vertexCount: number): boolean {
    let changed = this.packAsQuad || count !== this.indexSize || vertexCount !== this.attributeSize
    this.packAsQuad = false
    this.attributeSize = vertexCount
    this.indexSize = count
    if (this.indices === NO_NUMBERS) this.indices = []
    for (let i = 0; i < count; i++) {
      if (this.indices[i] === indices[from + i]) continue
      this.indices[i] = indices[from + i]
      changed = true
    }
    return changed
  }
}

const WHITE = 0xffffff

export function multiply(a: number, b: number): number {
  if (a === WHITE) return b
  if (b === WHITE) return a
  const red = ((a & 255) * (b & 255)) / 255
  const green = (((a >> 8) & 255) * ((b >> 8) & 255)) / 255
  const blue = ((a >> 16) * (b >> 16)) / 255
  return (blue << 16) | (green << 8) | red
}

export function toBgr(rgb: number): number {
  return ((rgb & 255) << 16) | (rgb & 0xff00) | (rgb >> 16)
}
