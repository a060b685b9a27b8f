import { current } from '#platform/engine/current'
import { Renderable } from '#platform/engine/render/Renderable'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { SpriteFace } from '#platform/ports'
import type { Vec2 } from '#platform/util/geometry'

export type SpriteType = 'simple' | 'sliced' | 'tiled' | 'filled'
export type FillType = 'horizontal' | 'vertical' | 'radial'

export class Sprite extends Renderable {
  declare protected engFace: SpriteFace | null
  /** 'frame': each frame assigned gives the node its size, which holds until another is written. */
  sizeMode: 'frame' | 'custom' = 'frame'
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
    this.engFace?.setFrame(frame)
  }

  get type(): SpriteType {
    return this._type
  }

  set type(type: SpriteType) {
    if (this._type === type) return
    this._type = type
    this.engFace?.setFill(this)
  }

  get fillType(): FillType {
    return this._fillType
  }

  set fillType(type: FillType) {
    if (this._fillType === type) return
    this._fillType = type
    this.engFace?.setFill(this)
  }

  /** 0 to 1 of the box. */
  get fillCenter(): Vec2 {
    return this._fillCenter
  }

  set fillCenter(center: Vec2) {
    if (this._fillCenter.x === center.x && this._fillCenter.y === center.y) return
    this._fillCenter = { x: center.x, y: center.y }
    this.engFace?.setFill(this)
  }

  /** Turns; 0 is right, 0.25 the top. */
  get fillStart(): number {
    return this._fillStart
  }

  set fillStart(start: number) {
    if (this._fillStart === start) return
    this._fillStart = start
    this.engFace?.setFill(this)
  }

  /** Radial: -1 to 1 turns, negative is clockwise; else 0 to 1 of the box. */
  get fillRange(): number {
    return this._fillRange
  }

  set fillRange(range: number) {
    if (this._fillRange === range) return
    this._fillRange = range
    this.engFace?.setFill(this)
  }

  protected override engMakeFace(): SpriteFace | null {
    const face = current.draw?.createSprite() ?? null
    if (this._type !== 'simple') face?.setFill(this)
    if (this._spriteFrame) face?.setFrame(this._spriteFrame)
    return face
  }
}
