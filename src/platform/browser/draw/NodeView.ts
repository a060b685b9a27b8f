import type { InstructionSet, Renderer, RenderLayer } from 'pixi.js'
import { Container, ExtensionType, extensions } from 'pixi.js'
import type { FaceView } from '#platform/browser/draw/FaceView'
import type { PictureBatcher } from '#platform/browser/draw/PictureBatcher'
import type { Piece } from '#platform/browser/draw/Piece'
import { Flag } from '#platform/browser/draw/Piece'
import type { Shading } from '#platform/browser/draw/Shading'

/** The library's container for a node. It draws the face itself: a second container for that would double the work of every move. */
export class NodeView extends Container {
  override readonly renderPipeId = 'face'
  face: FaceView | null = null

  show(face: FaceView | null): void {
    if (this.face) this.face.host = null
    this.face = face
    if (face) face.host = this
    this.rebuild()
  }

  /** The node's vertices are written anew before the next drawing. */
  repack(): void {
    if (this.didViewUpdate) return
    this.didViewUpdate = true
    this.parentRenderGroup?.onChildViewUpdate(this)
  }

  /** All batches are built anew before the next drawing. */
  rebuild(): void {
    if (this.parentRenderGroup) this.parentRenderGroup.structureDidChange = true
  }

  override collectRenderablesSimple(instructions: InstructionSet, renderer: Renderer, layer: RenderLayer): void {
    if (this.face) (renderer.renderPipes as unknown as { face: FacePipe }).face.add(this.face, instructions)
    this.didViewUpdate = false
    for (const child of this.children) child.collectRenderables(instructions, renderer, layer)
  }
}

/** The library's sum of everything that may hide a view or its parents. */
const SHOWN = 7

/** `shape`: the views that are being added to the batches belong to the shape of a mask. */
export const building = { shape: false }

/** The library's way from a face to the batcher. */
class FacePipe {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'face' }
  /** The material of the piece that was added last. */
  private shading: Shading | null = null

  constructor(private readonly renderer: Renderer) {}

  add(face: FaceView, instructions: InstructionSet): void {
    face.refresh()
    face.flags = building.shape ? face.flags | Flag.SHAPE : face.flags & ~Flag.SHAPE
    const { batch } = this.renderer.renderPipes
    for (const piece of face.pieces) {
      if (this.shading && this.shading !== piece.shading) batch.break(instructions)
      this.shading = piece.shading
      batch.addToBatch(piece, instructions)
    }
  }

  updateRenderable({ face }: NodeView): void {
    if (!face) return
    const { pieces } = face
    for (let i = 0; i < pieces.length; i++) if (isHeld(pieces[i])) pieces[i]._batcher.updateElement(pieces[i])
  }

  /** Answers whether the batches have to be built anew. */
  validateRenderable({ face, globalDisplayStatus }: NodeView): boolean {
    // Hidden nodes, and shapes of hidden masks, are in no batch. Their pieces are built when they are added to one.
    if (!face || globalDisplayStatus < SHOWN || (face.pieces.length > 0 && !face.pieces.some(isHeld))) return false
    return face.refresh() || face.pieces.some(lacksTexture)
  }

  destroy(): void {}
}

function isHeld(piece: Piece): boolean {
  return piece._batcher !== null && piece.batchVersion === (piece._batcher as PictureBatcher).version
}

function lacksTexture(piece: Piece): boolean {
  return isHeld(piece) && !piece._batcher.checkAndUpdateTexture(piece, piece.texture)
}

extensions.add(FacePipe)
