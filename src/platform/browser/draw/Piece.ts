import type { Batch, Batcher, BLEND_MODES, Container, Matrix } from 'pixi.js'
import { Texture } from 'pixi.js'
import type { Shading } from '#platform/browser/draw/Shading'

/** What a piece reads from the face that it belongs to. */
export interface PieceOwner {
  /** The container with its position and opacity. Never null while the pieces are drawn. */
  readonly host: Container | null
  /** 0xbbggrr */
  readonly tint: number
  readonly blendMode: BLEND_MODES
  /** See `Flag`. */
  readonly flags: number
  /** null for a plain picture. */
  readonly shading: Shading | null
}

/** Options of a piece. They are stored in its vertices, so pieces with different ones share a batch. */
export const Flag = {
  /** Rounds positions to whole pixels, so that texts are sharp. */
  CRISP: 1,
  GRAY: 2,
  /** The piece is the shape of a mask, so its transparent pixels are left out. */
  SHAPE: 4,
}

const NO_NUMBERS: number[] = []

/**
 * Triangles with one texture, which the batcher joins with others into draw calls. Positions are in node space, y up. A
 * plain picture is only a box, without arrays.
 */
export class Piece {
  readonly topology = 'triangle-list'
  texture: Texture = Texture.EMPTY
  /** 0xbbggrr; multiplied with the colour of the face. */
  tint = 0xffffff
  alpha = 1
  crisp = false

  packAsQuad = false
  left = 0
  bottom = 0
  right = 0
  top = 0
  /** u and v of the bottom left, bottom right, top left and top right corner. */
  uvs: readonly number[] = NO_NUMBERS
  positions: readonly number[] = NO_NUMBERS
  /** Vertices in the engine's format, with their own colours; used instead of positions and uvs. */
  vertices: Float32Array | null = null
  colors: Uint32Array | null = null
  /** Four-byte slots per vertex. */
  stride = 0
  indices: number[] = NO_NUMBERS

  attributeSize = 0
  indexSize = 0
  /** The first vertex used. */
  attributeOffset = 0
  readonly indexOffset = 0

  // Written by the drawing library's batcher.
  _textureId = 0
  _attributeStart = 0
  _indexStart = 0
  _batcher: Batcher = null as unknown as Batcher
  _batch: Batch = null as unknown as Batch
  /** The version of its batcher's batches that contains the piece. */
  batchVersion = -1

  constructor(private readonly owner: PieceOwner) {}

  /** null for the shape of a mask too, which needs only its picture. */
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

  /** 0xaabbggrr as a signed number, because unsigned ones of this size take memory for each value. */
  get color(): number {
    return multiply(this.owner.tint, this.tint) | ((this.owner.host!.groupAlpha * this.alpha * 255) << 24)
  }

  /** The setters return whether the batches have to be rebuilt, which write sizes and indices only then. */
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

  /** Uses only the vertices that the indices name, because a mesh with several textures has a piece for each. */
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
