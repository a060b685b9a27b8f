import type { Renderer } from 'pixi.js'
import { ExtensionType, extensions, ViewContainer } from 'pixi.js'
import { blendName } from '#platform/browser/draw/blending'
import type { PictureBatcher } from '#platform/browser/draw/PictureBatcher'
import type { PieceOwner } from '#platform/browser/draw/Piece'
import { Flag, Piece } from '#platform/browser/draw/Piece'
import type { Shading } from '#platform/browser/draw/Shading'
import { shadingOf } from '#platform/browser/draw/Shading'
import type { Material } from '#platform/engine/render/Material'
import type { BlendFactor, Face } from '#platform/ports'
import type { Color } from '#platform/util/Color'
import { Rect } from '#platform/util/geometry'

/** What a node shows, as pieces for the batcher. They are built before the next drawing, however much changes until then. */
export abstract class FaceView extends ViewContainer implements Face, PieceOwner {
  override readonly renderPipeId = 'face'
  batched = true
  flags = 0
  shading: Shading | null = null
  readonly pieces: Piece[] = []
  /** The node's box: x and y are its lower left corner. */
  protected readonly _box = new Rect()
  private _isStale = true
  private _changesBatch = false

  constructor() {
    super({})
  }

  setBox(width: number, height: number, anchorX: number, anchorY: number): void {
    this._box.x = -anchorX * width
    this._box.y = -anchorY * height
    this._box.width = width
    this._box.height = height
    this.change()
  }

  setLook(color: Color, gray: boolean, src: BlendFactor, dst: BlendFactor): void {
    this.tint = color.toNumber()
    this.blendMode = blendName(src, dst)
    const flags = gray ? Flag.GRAY : 0
    if ((this.flags & Flag.GRAY) === flags) return
    this.flags ^= Flag.GRAY
    this.onViewUpdate()
  }

  setMaterial(material: Material): void {
    const shading = shadingOf(material)
    if (this.shading === shading) return
    this.shading = shading
    this._changesBatch = true
    this.change()
  }

  /** The pieces have to be built anew. */
  protected change(): void {
    this._isStale = true
    this.onViewUpdate()
  }

  /** Brings the pieces in line; answers whether batches that hold them have to be built anew. */
  refresh(): boolean {
    if (!this._isStale) return false
    this._isStale = false
    const count = this.pieces.length
    const changed = this.build() || count !== this.pieces.length || this._changesBatch
    this._changesBatch = false
    return changed
  }

  /** Fills `pieces`; answers whether their sizes or indices have changed. */
  protected abstract build(): boolean

  /** The piece at that place, made when there was none. */
  protected piece(index: number): Piece {
    if (!this.pieces[index]) this.pieces[index] = new Piece(this)
    return this.pieces[index]
  }

  /** The library asks for bounds only where it filters or measures, which nobody here does. */
  protected updateBounds(): void {}
}

/** The library's sum of everything that may hide a view or its parents. */
const SHOWN = 7

/** Whether the views that are being taken up are the shape of a mask. */
export const building = { shape: false }

/** The library's way from a face to the batcher. */
class FacePipe {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'face' }
  /** Of the piece that was taken up last. */
  private _shading: Shading | null = null

  constructor(private readonly _renderer: Renderer) {}

  addRenderable(view: FaceView, instructions: Parameters<Renderer['renderPipes']['batch']['addToBatch']>[1]): void {
    view.refresh()
    view.flags = building.shape ? view.flags | Flag.SHAPE : view.flags & ~Flag.SHAPE
    const { batch } = this._renderer.renderPipes
    for (const piece of view.pieces) {
      if (this._shading && this._shading !== piece.shading) batch.break(instructions)
      this._shading = piece.shading
      batch.addToBatch(piece, instructions)
    }
  }

  updateRenderable(view: FaceView): void {
    for (const piece of view.pieces) if (isHeld(piece)) piece._batcher.updateElement(piece)
  }

  /** Answers whether the batches have to be built anew. */
  validateRenderable(view: FaceView): boolean {
    // Hidden ones, and shapes of hidden masks, are in no batch; they build their pieces when they are taken up.
    if (view.globalDisplayStatus < SHOWN || (view.pieces.length > 0 && !view.pieces.some(isHeld))) return false
    if (view.refresh()) return true
    return view.pieces.some(lacksTexture)
  }

  destroy(): void {}
}

function isHeld(piece: Piece): boolean {
  return piece._batcher !== null && piece.building === (piece._batcher as PictureBatcher).building
}

function lacksTexture(piece: Piece): boolean {
  return isHeld(piece) && !piece._batcher.checkAndUpdateTexture(piece, piece.texture)
}

extensions.add(FacePipe)
