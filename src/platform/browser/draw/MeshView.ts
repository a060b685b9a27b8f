import { FaceView } from '#platform/browser/draw/FaceView'
import { pixiTexture } from '#platform/browser/draw/textures'
import type { Texture } from '#platform/engine/render/Texture'
import type { MeshFace, MeshRun, VertexAttribute } from '#platform/ports'

const NO_VERTICES = new ArrayBuffer(0)
const NO_INDICES = new Uint16Array(0)

/** Vertices that the engine writes itself: armatures, bitmap texts. */
export class MeshView extends FaceView implements MeshFace {
  private _vertices = NO_VERTICES
  private _indices: Uint16Array = NO_INDICES
  private _indexCount = 0
  private _texture: Texture | null = null
  private _runs: readonly MeshRun[] | null = null

  setMesh(_format: readonly VertexAttribute[], vertices: ArrayBuffer, indices: Uint16Array, indexCount: number): void {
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
    const runs = this._runs ?? (this._texture ? [{ texture: this._texture, indexCount: this._indexCount }] : [])
    this.pieces.length = runs.length
    let changed = false
    let from = 0
    runs.forEach(({ texture, indexCount }, i) => {
      const piece = this.piece(i)
      piece.texture = pixiTexture(texture)
      changed = piece.setVertices(this._vertices, this._indices.subarray(from, from + indexCount)) || changed
      from += indexCount
    })
    return changed
  }
}
