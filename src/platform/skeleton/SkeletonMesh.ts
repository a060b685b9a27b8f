/*
 * Turns the shown pictures of an armature's slots into textured quads for a mesh face. Each push
 * moves the corners by the bones' transforms into one buffer that is kept for the life of the
 * mesh, and joins neighbouring quads of the same texture into runs. The runs then decide whether
 * the face gets a single texture or a list, so the vertices have to be written before the textures
 * are set.
 */
import type { Texture } from '#platform/engine/render/Texture'
import { PICTURE_SLOTS, PICTURE_VERTEX, PICTURE_VERTEX_BYTES, quadIndices } from '#platform/engine/render/vertex'
import type { MeshFace, MeshRun } from '#platform/ports'
import type { Armature } from '#platform/skeleton/Armature'

const WHITE = 0xffffff

/** The mesh that shows an armature. Its vertices are rewritten in place. */
export class SkeletonMesh {
  private readonly vertices: ArrayBuffer
  private readonly floats: Float32Array
  private readonly colors: Uint32Array
  private readonly runs: MeshRun[] = []
  /** undefined if it has none yet, or several. */
  private texture: Texture | null | undefined

  constructor(private readonly armature: Armature) {
    // Four vertices for each slot, so the buffer is large enough even when all slots show a
    // picture.
    this.vertices = new ArrayBuffer(armature.engSlots.length * 4 * PICTURE_VERTEX_BYTES)
    this.floats = new Float32Array(this.vertices)
    this.colors = new Uint32Array(this.vertices)
  }

  pushTo(face: MeshFace): void {
    const quads = this.write()
    this.pushTextures(face)
    face.setMesh(PICTURE_VERTEX, this.vertices, quadIndices(this.armature.engSlots.length), quads * 6)
  }

  private write(): number {
    const { engSlots: slots, engTransforms: places } = this.armature
    const floats = this.floats
    let quads = 0
    let runs = 0
    for (const slot of slots) {
      const picture = slot.engShown
      if (!picture?.texture || slot.engAlpha <= 0) continue
      const { corners, uvs } = picture
      const from = slot.engBone * 6
      // Alpha goes into the top byte: 0.5 rounds to 128 and gives 0x80ffffff. The shift can turn
      // the number negative, but the Uint32Array stores the same 32 bits.
      const color = WHITE | (Math.round(Math.min(1, slot.engAlpha) * 255) << 24)
      for (let i = 0; i < 4; i++) {
        const x = corners[i * 2]
        const y = corners[i * 2 + 1]
        const at = (quads * 4 + i) * PICTURE_SLOTS
        floats[at] = places[from] * x + places[from + 2] * y + places[from + 4]
        floats[at + 1] = -(places[from + 1] * x + places[from + 3] * y + places[from + 5])
        floats[at + 2] = uvs[i * 2]
        floats[at + 3] = uvs[i * 2 + 1]
        this.colors[at + 4] = color
      }
      quads++
      if (runs > 0 && this.runs[runs - 1].texture === picture.texture) this.runs[runs - 1].indexCount += 6
      else this.beginRun(runs++, picture.texture)
    }
    this.runs.length = runs
    return quads
  }

  /** Reuses the records, because this is called in every frame. */
  private beginRun(at: number, texture: Texture): void {
    const run = this.runs[at]
    if (run) {
      run.texture = texture
      run.indexCount = 6
    } else this.runs.push({ texture, indexCount: 6 })
  }

  /** Nearly all armatures have one page. */
  private pushTextures(face: MeshFace): void {
    if (this.runs.length > 1) {
      face.setRuns(this.runs)
      this.texture = undefined
      return
    }
    const texture = this.runs[0]?.texture ?? null
    // The field starts as undefined, which differs from null, so even an empty mesh sets its
    // texture once.
    if (texture === this.texture) return
    face.setTexture(texture)
    this.texture = texture
  }
}
