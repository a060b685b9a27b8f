import type { Texture } from '#platform/engine/render/Texture'
import { PICTURE_SLOTS, PICTURE_VERTEX, PICTURE_VERTEX_BYTES, quadIndices } from '#platform/engine/render/vertex'
import type { MeshFace, MeshRun } from '#platform/ports'
import type { Armature } from '#platform/skeleton/Armature'

const WHITE = 0xffffff

/** What an armature shows, as one mesh whose vertices are written in place. */
export class SkeletonMesh {
  private readonly _vertices: ArrayBuffer
  private readonly _floats: Float32Array
  private readonly _colors: Uint32Array
  private readonly _runs: MeshRun[] = []
  /** undefined: none has been given yet, or several. */
  private _texture: Texture | null | undefined

  constructor(private readonly _armature: Armature) {
    this._vertices = new ArrayBuffer(_armature.engSlots.length * 4 * PICTURE_VERTEX_BYTES)
    this._floats = new Float32Array(this._vertices)
    this._colors = new Uint32Array(this._vertices)
  }

  pushTo(face: MeshFace): void {
    const quads = this._write()
    this._pushTextures(face)
    face.setMesh(PICTURE_VERTEX, this._vertices, quadIndices(this._armature.engSlots.length), quads * 6)
  }

  private _write(): number {
    const { engSlots: slots, engPlaces: places } = this._armature
    const floats = this._floats
    let quads = 0
    let runs = 0
    for (const slot of slots) {
      const picture = slot.engShown
      if (!picture?.texture || slot.engAlpha <= 0) continue
      const { corners, uvs } = picture
      const from = slot.engBone * 6
      const color = WHITE | (Math.round(Math.min(1, slot.engAlpha) * 255) << 24)
      for (let i = 0; i < 4; i++) {
        const x = corners[i * 2]
        const y = corners[i * 2 + 1]
        const at = (quads * 4 + i) * PICTURE_SLOTS
        floats[at] = places[from] * x + places[from + 2] * y + places[from + 4]
        floats[at + 1] = -(places[from + 1] * x + places[from + 3] * y + places[from + 5])
        floats[at + 2] = uvs[i * 2]
        floats[at + 3] = uvs[i * 2 + 1]
        this._colors[at + 4] = color
      }
      quads++
      if (runs > 0 && this._runs[runs - 1].texture === picture.texture) this._runs[runs - 1].indexCount += 6
      else this._beginRun(runs++, picture.texture)
    }
    this._runs.length = runs
    return quads
  }

  /** Records are used again: this happens in every frame. */
  private _beginRun(at: number, texture: Texture): void {
    const run = this._runs[at]
    if (run) {
      run.texture = texture
      run.indexCount = 6
    } else this._runs.push({ texture, indexCount: 6 })
  }

  /** Nearly all armatures have one page. */
  private _pushTextures(face: MeshFace): void {
    if (this._runs.length > 1) {
      face.setRuns(this._runs)
      this._texture = undefined
      return
    }
    const texture = this._runs[0]?.texture ?? null
    if (texture === this._texture) return
    face.setTexture(texture)
    this._texture = texture
  }
}
