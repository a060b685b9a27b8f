/*
 * Extends the picture batcher to vertices that carry extra attributes, and puts the material's
 * values in front of the batches that need them. While pieces are added, the batcher remembers
 * their shading; `break` turns it into an instruction, which `MaterialPipe` later executes to
 * choose the shader and set its values. This relies on a break between pieces of different
 * shading, which the face pipe makes.
 */
import type { Attribute, BatcherOptions, DefaultBatchableMeshElement, DefaultBatchableQuadElement, Instruction, InstructionSet, WebGLRenderer } from 'pixi.js'
import { ExtensionType, extensions } from 'pixi.js'
import { BATCH_SLOTS, PictureBatcher } from '#platform/browser/draw/PictureBatcher'
import type { Piece } from '#platform/browser/draw/Piece'
import type { Shading } from '#platform/browser/draw/Shading'
import type { VertexKind } from '#platform/engine/render/vertex'
import { PICTURE_SLOTS, PICTURE_VERTEX, slotsOf, VERTEX_FORMATS } from '#platform/engine/render/vertex'

/** Batches pieces that have the same material and texture. There is one batcher for each vertex format. */
class MaterialBatcher extends PictureBatcher {
  /** The material of the present batch. */
  private shading: Shading | null = null

  constructor(options: BatcherOptions, kind: VertexKind) {
    super(options)
    const format = VERTEX_FORMATS[kind]
    // A picture's own slots are packed into the batcher's layout by the base class, so just the
    // slots beyond them are added to its size.
    Object.assign(this, { name: kind, maxTextures: 1, vertexSize: BATCH_SLOTS + slotsOf(format) - PICTURE_SLOTS })
    const { attributes } = this.geometry
    let slot = BATCH_SLOTS
    // Counts on each format beginning with the picture's attributes. With extra attributes of 2
    // and 1 numbers, the first lies at slot BATCH_SLOTS and the second at BATCH_SLOTS + 2.
    for (const { name, count } of format.slice(PICTURE_VERTEX.length)) {
      const numbers = (count === 1 ? 'float32' : `float32x${count}`) as Attribute['format']
      attributes[`a_${name}`] = { buffer: attributes.aPosition.buffer, format: numbers, offset: slot * 4 }
      slot += count
    }
    // All attributes lie interleaved in one buffer, so the inherited ones need the longer stride
    // too. It is in bytes, four for each slot.
    for (const attribute of Object.values(attributes)) attribute.stride = slot * 4
  }

  override add(element: Parameters<PictureBatcher['add']>[0]): void {
    this.shading = (element as unknown as Piece).shading
    super.add(element)
  }

  override break(instructions: InstructionSet): void {
    // Must be added before the base class ends the batch, so that it is executed ahead of the
    // drawing. Without pieces since the last break there is no shading and nothing to set.
    if (this.shading) instructions.add({ renderPipeId: 'material', canBundle: false, batcher: this, shading: this.shading } as MaterialInstruction)
    this.shading = null
    super.break(instructions)
  }

  override packAttributes(element: DefaultBatchableMeshElement, floats: Float32Array, uints: Uint32Array, index: number, textureId: number): void {
    super.packAttributes(element, floats, uints, index, textureId)
    this.packOwn(element as unknown as Piece, floats, index)
  }

  override packQuadAttributes(element: DefaultBatchableQuadElement, floats: Float32Array, uints: Uint32Array, index: number, textureId: number): void {
    super.packQuadAttributes(element, floats, uints, index, textureId)
    this.packOwn(element as unknown as Piece, floats, index)
  }

  /** Pieces without vertices of this format get zeros. */
  private packOwn({ vertices, stride, attributeOffset, attributeSize }: Piece, floats: Float32Array, index: number): void {
    const own = this.vertexSize - BATCH_SLOTS
    // The stride alone tells whether a piece has this format. Zeros have to be written otherwise,
    // because the shared buffer may still hold numbers of an earlier piece.
    const from = stride === PICTURE_SLOTS + own ? vertices : null
    for (let i = 0; i < attributeSize; i++) {
      const source = (attributeOffset + i) * stride + PICTURE_SLOTS
      const target = index + i * this.vertexSize + BATCH_SLOTS
      for (let slot = 0; slot < own; slot++) floats[target + slot] = from ? from[source + slot] : 0
    }
  }
}

interface MaterialInstruction extends Instruction {
  batcher: MaterialBatcher
  shading: Shading
}

/** Sets the material's values before its batches are drawn. */
class MaterialPipe {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'material' }

  constructor(private readonly renderer: WebGLRenderer) {}

  execute({ batcher, shading: { program, material } }: MaterialInstruction): void {
    batcher.shader = program.shader
    program.use(this.renderer, material)
  }

  destroy(): void {}
}

extensions.add(MaterialPipe)
for (const kind of Object.keys(VERTEX_FORMATS) as VertexKind[]) {
  // The library constructs a batcher with nothing but its options, so each kind gets a class that
  // supplies the kind itself.
  class BatcherOfKind extends MaterialBatcher {
    constructor(options: BatcherOptions) {
      super(options, kind)
    }
  }
  extensions.add({ type: ExtensionType.Batcher, name: kind, ref: BatcherOfKind })
}
