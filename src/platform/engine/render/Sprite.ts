import { current } from '#platform/engine/current'
import { Renderable } from '#platform/engine/render/Renderable'
import { rebuildLater } from '#platform/engine/render/rebuild'
import type { SpriteAssembler } from '#platform/engine/render/SpriteAssembler'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { MeshFace, SpriteFace } from '#platform/ports'
import type { Vec2 } from '#platform/util/geometry'

export type SpriteType = 'simple' | 'sliced' | 'tiled' | 'filled'
export type FillType = 'horizontal' | 'vertical' | 'radial'

export class Sprite extends Renderable {
  /** A mesh if it has an assembler. */
  declare protected engFace: SpriteFace | MeshFace | null
  /** frame: the node takes the size of each frame that is set. custom: it keeps its size. */
  sizeMode: 'frame' | 'custom' = 'frame'
  engIsPending = false
  private _assembler: SpriteAssembler | null = null
  private _spriteFrame: SpriteFrame | null = null
  private _type: SpriteType = 'simple'
  private _fillType: FillType = 'horizontal'
  private _fillCenter: Vec2 = { x: 0.5, y: 0.5 }
  private _fillStart = 0
  private _fillRange = 0

  get spriteFrame(): SpriteFrame | null {
    return this._spriteFrame
  }

  set spriteFrame(frame: SpriteFrame | null) {
    if (this._spriteFrame === frame || !this.isValid) return
    this._spriteFrame = frame
    if (frame && this.sizeMode === 'frame' && this.node) this.node.setSize(frame.originalSize.width, frame.originalSize.height)
    this.plainFace?.setFrame(frame)
    this.markVertices()
  }

  get type(): SpriteType {
    return this._type
  }

  set type(type: SpriteType) {
    if (this._type === type) return
    this._type = type
    this._resetAssembler()
    this.plainFace?.setFill(this)
  }

  get fillType(): FillType {
    return this._fillType
  }

  set fillType(type: FillType) {
    if (this._fillType === type) return
    this._fillType = type
    this.plainFace?.setFill(this)
  }

  /** Fractions of the box. */
  get fillCenter(): Vec2 {
    return this._fillCenter
  }

  set fillCenter(center: Vec2) {
    if (this._fillCenter.x === center.x && this._fillCenter.y === center.y) return
    this._fillCenter = { x: center.x, y: center.y }
    this.plainFace?.setFill(this)
  }

  /** Where a radial fill begins, in turns: 0 is right, 0.25 the top. */
  get fillStart(): number {
    return this._fillStart
  }

  set fillStart(start: number) {
    if (this._fillStart === start) return
    this._fillStart = start
    this.plainFace?.setFill(this)
  }

  /** For a radial fill in turns, from -1 to 1, where negative is clockwise; otherwise a fraction of the box. */
  get fillRange(): number {
    return this._fillRange
  }

  set fillRange(range: number) {
    if (this._fillRange === range) return
    this._fillRange = range
    this.plainFace?.setFill(this)
  }

  /** Builds the vertices for materials that need more than position and colour. null: the drawing port makes a plain picture. */
  get assembler(): SpriteAssembler | null {
    return this._assembler
  }

  set assembler(assembler: SpriteAssembler | null) {
    const sameKind = (assembler === null) === (this._assembler === null)
    this._assembler = assembler
    assembler?.init(this)
    if (!sameKind && this.engFace) this.engRenewFace()
    this.markVertices()
  }

  /** Called at first and on every change of `type`. Subclasses with their own vertices choose their assembler here. */
  _resetAssembler(): void {
    this.markVertices()
  }

  /** The assembler builds the vertices again before the next drawing. */
  markVertices(): void {
    if (this._assembler) rebuildLater(this)
  }

  engRebuild(): void {
    const assembler = this._assembler
    if (!assembler || !this.isValid || !this.node) return
    assembler.write(this)
    const face = this.engFace as MeshFace | null
    face?.setTexture(this._spriteFrame?.texture ?? null)
    face?.setMesh(assembler.format, assembler.floats.buffer, assembler.indices, assembler.indices.length)
  }

  override engBoxChanged(): void {
    super.engBoxChanged()
    this.markVertices()
  }

  protected override engAdded(): void {
    this._resetAssembler()
  }

  private get plainFace(): SpriteFace | null {
    return this._assembler ? null : (this.engFace as SpriteFace | null)
  }

  protected override engMakeFace(): SpriteFace | MeshFace | null {
    if (this._assembler) return current.draw?.createMesh() ?? null
    const face = current.draw?.createSprite() ?? null
    if (this._type !== 'simple') face?.setFill(this)
    if (this._spriteFrame) face?.setFrame(this._spriteFrame)
    return face
  }
}
