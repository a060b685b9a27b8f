import type { BLEND_MODES } from 'pixi.js'
import { blendName } from '#platform/browser/draw/blending'
import type { NodeView } from '#platform/browser/draw/NodeView'
import type { PieceOwner } from '#platform/browser/draw/Piece'
import { Flag, Piece, toBgr } from '#platform/browser/draw/Piece'
import type { Shading } from '#platform/browser/draw/Shading'
import { shadingOf } from '#platform/browser/draw/Shading'
import type { Material } from '#platform/engine/render/Material'
import type { BlendFactor, Face } from '#platform/ports'
import type { Color } from '#platform/util/Color'
import { Rect } from '#platform/util/geometry'

/**
 * Base of everything that a node can show, made of pieces for the batcher. The pieces are built before the next drawing,
 * however often something changes until then.
 */
export abstract class FaceView implements Face, PieceOwner {
  host: NodeView | null = null
  tint = 0xffffff
  blendMode: BLEND_MODES = 'normal'
  flags = 0
  shading: Shading | null = null
  pieces: Piece[] = []
  /** The node's box, with x and y of its lower left corner. */
  protected readonly box = new Rect()
  private isStale = true
  private changesBatch = false

  setBox(width: number, height: number, anchorX: number, anchorY: number): void {
    this.box.x = -anchorX * width
    this.box.y = -anchorY * height
    this.box.width = width
    this.box.height = height
    this.change()
  }

  setLook(color: Color, gray: boolean, src: BlendFactor, dst: BlendFactor): void {
    const blendMode = blendName(src, dst)
    if (blendMode !== this.blendMode) this.host?.rebuild()
    this.blendMode = blendMode
    this.tint = toBgr(color.toNumber())
    this.flags = gray ? this.flags | Flag.GRAY : this.flags & ~Flag.GRAY
    this.host?.repack()
  }

  setMaterial(material: Material): void {
    const shading = shadingOf(material)
    if (this.shading === shading) return
    this.shading = shading
    this.changesBatch = true
    this.change()
  }

  /** Has to be called when the pieces must be built again. */
  protected change(): void {
    this.isStale = true
    this.host?.repack()
  }

  /** Builds the pieces if needed. Returns whether the batches that contain them have to be rebuilt. */
  refresh(): boolean {
    if (!this.isStale) return false
    this.isStale = false
    const count = this.pieces.length
    const changed = this.build() || count !== this.pieces.length || this.changesBatch
    this.changesBatch = false
    return changed
  }

  /** Fills `pieces`. Returns whether their sizes or indices have changed. */
  protected abstract build(): boolean

  /** The piece with that index; made if there is none. */
  protected piece(index: number): Piece {
    // Most faces have one piece. An empty array that grows would reserve memory for many.
    if (this.pieces.length === 0) this.pieces = [new Piece(this)]
    this.pieces[index] ??= new Piece(this)
    return this.pieces[index]
  }

  destroy(): void {
    this.host?.show(null)
  }
}
