import { FaceView } from '#platform/browser/draw/FaceView'
import { pixiTexture } from '#platform/browser/draw/textures'
import type { Texture } from '#platform/engine/render/Texture'
import { slotsOf } from '#platform/engine/render/vertex'
import type { MeshFace, MeshRun, VertexAttribute } from '#platform/ports'

const NO_VERTICES = new ArrayBuffer(0)
const NO_INDICES = new Uint16Array(0)

/** Vertices that the engine writes itself: armatures, bitmap texts, particles, sprites with an assembler. */
export class MeshView extends FaceView implements MeshFace {
  private _vertices = NO_VERTICES
  private _stride = 0
  private _indices: Uint16Array = NO_INDICES
  private _indexCount = 0
  private _texture: Texture | null = null
  private _runs: readonly MeshRun[] | null = null

  setMesh(format: readonly VertexAttribute[], vertices: ArrayBuffer, indices: Uint16Array, indexCount: number): void {
    this._stride = slotsOf(format)
    this._vertices = vertices
    this._indices = indices
    this._indexCount = indexCount
    this.change()
  }

  setTexture(texture: Texture | null): void {
    this._texture = texture
    this._runs = null
    this.change()
  }

  setRuns(runs: readonly MeshRun[]): void {
    this._runs = runs
    this.change()
  }

  protected build(): boolean {
    const runs = this._runs
    this.pieces.length = runs?.length ?? (this._texture ? 1 : 0)
    if (!runs) return this._texture !== null && this._fill(0, this._texture, 0, this._indexCount)
    let changed = false
    for (let i = 0, from = 0; i < runs.length; from += runs[i++].indexCount) {
      changed = this._fill(i, runs[i].texture, from, runs[i].indexCount) || changed
    }
    return changed
  }

  private _fill(index: number, texture: Texture, from: number, count: number): boolean {
    const piece = this.piece(index)
    piece.texture = pixiTexture(texture)
    return piece.setVertices(this._vertices, this._stride, this._indices, from, count)
  }
}
