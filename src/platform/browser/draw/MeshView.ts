/*
 * Shows vertices handed over by the engine, either with one texture or as runs that each have
 * their own. The setters just store what they get and mark the face as stale; `build` then makes
 * one piece for each run, or a single piece without runs. All pieces share the same vertices and
 * differ in their part of the indices.
 */
import { FaceView } from '#platform/browser/draw/FaceView'
import { pixiTexture } from '#platform/browser/draw/textures'
import type { Texture } from '#platform/engine/render/Texture'
import { slotsOf } from '#platform/engine/render/vertex'
import type { MeshFace, MeshRun, VertexAttribute } from '#platform/ports'

const NO_VERTICES = new ArrayBuffer(0)
const NO_INDICES = new Uint16Array(0)

/** Vertices that the engine writes itself: armatures, bitmap texts, particles, sprites with an assembler. */
export class MeshView extends FaceView implements MeshFace {
  private vertices = NO_VERTICES
  private stride = 0
  private indices: Uint16Array = NO_INDICES
  private indexCount = 0
  private texture: Texture | null = null
  private runs: readonly MeshRun[] | null = null

  setMesh(format: readonly VertexAttribute[], vertices: ArrayBuffer, indices: Uint16Array, indexCount: number): void {
    this.stride = slotsOf(format)
    this.vertices = vertices
    this.indices = indices
    this.indexCount = indexCount
    this.change()
  }

  setTexture(texture: Texture | null): void {
    this.texture = texture
    // Runs take precedence in `build`, so they have to go for the single texture to count.
    this.runs = null
    this.change()
  }

  setRuns(runs: readonly MeshRun[]): void {
    this.runs = runs
    this.change()
  }

  protected build(): boolean {
    const { runs, texture, indexCount } = this
    // An emitter may have no particles yet. The library takes a draw call without indices for one with all of them.
    const isEmpty = texture === null || indexCount === 0
    // A longer list gets holes here, which `piece` fills. `refresh` notices a changed length
    // itself.
    this.pieces.length = runs?.length ?? (isEmpty ? 0 : 1)
    if (!runs) return !isEmpty && this.fill(0, texture, 0, indexCount)
    let changed = false
    let from = 0
    for (let i = 0; i < runs.length; i++) {
      const { texture, indexCount } = runs[i]
      if (this.fill(i, texture, from, indexCount)) changed = true
      // Runs follow each other in the indices: with counts of 6 and 12, the second begins at 6.
      from += indexCount
    }
    return changed
  }

  private fill(index: number, texture: Texture, from: number, count: number): boolean {
    const piece = this.piece(index)
    piece.texture = pixiTexture(texture)
    return piece.setVertices(this.vertices, this.stride, this.indices, from, count)
  }
}
