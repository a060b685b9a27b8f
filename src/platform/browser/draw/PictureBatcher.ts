import type { BatcherOptions, DefaultBatchableMeshElement, DefaultBatchableQuadElement } from 'pixi.js'
import { DefaultBatcher, ExtensionType, extensions } from 'pixi.js'
import { PictureShader } from '#platform/browser/draw/PictureShader'
import type { Piece } from '#platform/browser/draw/Piece'
import { Flag } from '#platform/browser/draw/Piece'

/** With more textures, the shader gets slower than the saved draw calls are worth. */
const MOST_TEXTURES = 16
/** Four-byte slots of a vertex: x, y, u, v, colour, and texture with flags. */
export const BATCH_SLOTS = 6

let shader: PictureShader | null = null

/** The batcher for everything that has no material, so that pictures, shapes and texts share their draw calls. */
export class PictureBatcher extends DefaultBatcher {
  static override readonly extension = { type: [ExtensionType.Batcher], name: 'pictures' } as never
  /** Changed each time that the batches are rebuilt. Pieces of an older version have no place in the buffers any more. */
  version = 0

  constructor(options: BatcherOptions) {
    const maxTextures = Math.min(MOST_TEXTURES, options.maxTextures as number)
    super({ ...options, maxTextures })
    Object.assign(this, { name: 'pictures' })
    shader ??= new PictureShader(maxTextures)
    this.shader = shader
  }

  override begin(): void {
    this.version++
    super.begin()
  }

  override add(element: Parameters<DefaultBatcher['add']>[0]): void {
    const piece = element as unknown as Piece
    piece.batchVersion = this.version
    super.add(element)
  }

  override packAttributes(element: DefaultBatchableMeshElement, floats: Float32Array, uints: Uint32Array, index: number, textureId: number): void {
    const piece = element as unknown as Piece
    const { a, b, c, d, tx, ty } = piece.transform
    const color = piece.color
    const flags = flagsOf(piece, textureId)
    const { vertices, colors, stride, positions, uvs, attributeOffset: first } = piece
    for (let i = first, at = index; i < first + piece.attributeSize; i++, at += this.vertexSize) {
      const x = vertices ? vertices[i * stride] : positions[i * 2]
      const y = -(vertices ? vertices[i * stride + 1] : positions[i * 2 + 1])
      floats[at] = a * x + c * y + tx
      floats[at + 1] = b * x + d * y + ty
      floats[at + 2] = vertices ? vertices[i * stride + 2] : uvs[i * 2]
      floats[at + 3] = vertices ? vertices[i * stride + 3] : uvs[i * 2 + 1]
      uints[at + 4] = vertices && colors ? multiplyAll(color, colors[i * stride + 4]) : color
      uints[at + 5] = flags
    }
  }

  override packQuadAttributes(element: DefaultBatchableQuadElement, floats: Float32Array, uints: Uint32Array, index: number, textureId: number): void {
    const piece = element as unknown as Piece
    const { a, b, c, d, tx, ty } = piece.transform
    const { left, bottom, right, top, uvs } = piece
    const color = piece.color
    const flags = flagsOf(piece, textureId)
    // Without a loop, in the library's order of corners, because most of a frame's time is spent here.
    const second = index + this.vertexSize
    const third = second + this.vertexSize
    const fourth = third + this.vertexSize
    putCorner(floats, index, a * left - c * bottom + tx, b * left - d * bottom + ty, uvs[0], uvs[1])
    putCorner(floats, second, a * right - c * bottom + tx, b * right - d * bottom + ty, uvs[2], uvs[3])
    putCorner(floats, third, a * right - c * top + tx, b * right - d * top + ty, uvs[6], uvs[7])
    putCorner(floats, fourth, a * left - c * top + tx, b * left - d * top + ty, uvs[4], uvs[5])
    uints[index + 4] = uints[second + 4] = uints[third + 4] = uints[fourth + 4] = color
    uints[index + 5] = uints[second + 5] = uints[third + 5] = uints[fourth + 5] = flags
  }
}

function putCorner(floats: Float32Array, at: number, x: number, y: number, u: number, v: number): void {
  floats[at] = x
  floats[at + 1] = y
  floats[at + 2] = u
  floats[at + 3] = v
}

/** Rounds to whole pixels only if the piece is neither rotated nor being scaled; a moving text would tremble. */
function flagsOf(piece: Piece, textureId: number): number {
  const flags = piece.roundPixels as number
  if (!piece.crisp) return (textureId << 16) | flags
  const { a, b, c, d } = piece.transform
  return (textureId << 16) | (a === 1 && d === 1 && b === 0 && c === 0 ? flags : flags & ~Flag.CRISP)
}

/** Multiplies each of the four bytes, as fractions of 255. */
function multiplyAll(a: number, b: number): number {
  if (a === -1) return b
  const first = ((a & 255) * (b & 255)) / 255
  const second = (((a >>> 8) & 255) * ((b >>> 8) & 255)) / 255
  const third = (((a >>> 16) & 255) * ((b >>> 16) & 255)) / 255
  const fourth = ((a >>> 24) * (b >>> 24)) / 255
  return (first | (second << 8) | (third << 16) | (fourth << 24)) >>> 0
}

extensions.add(PictureBatcher)
