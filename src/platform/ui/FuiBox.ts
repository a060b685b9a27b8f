import { SceneNode } from '#platform/engine/SceneNode'
import { view } from '#platform/engine/view'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { ObjectGears } from '#platform/ui/FuiGears'
import type { FuiRelations } from '#platform/ui/FuiRelations'
import type { GearKind } from '#platform/ui/format'
import type { Vec2 } from '#platform/util/geometry'

/**
 * Position and size of a UI object. Positions go to the right and down from the parent's top left corner. Nodes have y up; only this class converts.
 */
export abstract class FuiBox {
  /** Still there after `dispose`, but then `node.isValid` is false. */
  readonly node: SceneNode
  /** Its properties that depend on controllers; null if there are none. */
  fuiGears: ObjectGears | null = null
  /** Its relations to other objects; null if there are none. */
  fuiRelations: FuiRelations | null = null

  private _x = 0
  private _y = 0
  private _width = 0
  private _height = 0
  private _initWidth = 0
  private _initHeight = 0
  private _pivotX = 0
  private _pivotY = 0
  private _pivotAsAnchor = false
  private shiftX = 0
  private shiftY = 0
  /**
   * Whether the node's position differs from x and y (pivot, shift). That is rare, and checking one flag is quicker than
   * checking six numbers at every move.
   */
  private isNodeOffset = false

  constructor() {
    this.node = new SceneNode()
    this.node.owner = this
    this.node.setAnchor(0, 1)
  }

  // --- place and size

  get x(): number {
    return this._x
  }

  set x(value: number) {
    this.setPosition(value, this._y)
  }

  get y(): number {
    return this._y
  }

  set y(value: number) {
    this.setPosition(this._x, value)
  }

  /** Many objects are set to the same position in every frame. This check is small enough to be inlined, so such calls cost nothing. */
  setPosition(x: number, y: number): void {
    if (x !== this._x || y !== this._y) this.applyPosition(x, y)
  }

  private applyPosition(x: number, y: number): void {
    const relations = this.fuiRelations
    const dx = relations ? x - this._x : 0
    const dy = relations ? y - this._y : 0
    this._x = x
    this._y = y
    if (this.isNodeOffset) this.fuiPlaceNode()
    else this.node.setPosition(x, 0 - y)
    relations?.moved(dx, dy)
    this.fuiPropertyWritten('position')
    this.fuiBoxChanged()
    this.fuiNotify(FuiEvents.POSITION_CHANGED)
  }

  get width(): number {
    return this._width
  }

  set width(value: number) {
    this.setSize(value, this._height)
  }

  get height(): number {
    return this._height
  }

  set height(value: number) {
    this.setSize(this._width, value)
  }

  setSize(width: number, height: number): void {
    const oldWidth = this._width
    const oldHeight = this._height
    const w = Math.max(0, width || 0)
    const h = Math.max(0, height || 0)
    if (w === oldWidth && h === oldHeight) return
    this._width = w
    this._height = h
    this.node.setSize(w, h)
    this.fuiPlaceNode()
    if (this.fuiRelations) {
      this.keepPinned(w - oldWidth, h - oldHeight)
      this.fuiRelations.resized(oldWidth, oldHeight)
    }
    this.fuiPropertyWritten('size')
    this.fuiBoxChanged()
    this.fuiResized()
    this.onSizeChanged()
    this.fuiNotify(FuiEvents.SIZE_CHANGED)
  }

  /** The size that the package gives. */
  get initWidth(): number {
    return this._initWidth
  }

  get initHeight(): number {
    return this._initHeight
  }

  /** Sets the package's size. Called for the item, and again for its use in a parent, which counts. */
  fuiInitSize(width: number, height: number): void {
    this._initWidth = width
    this._initHeight = height
    this.setSize(width, height)
  }

  get scaleX(): number {
    return this.node.scaleX
  }

  set scaleX(value: number) {
    this.setScale(value, this.scaleY)
  }

  get scaleY(): number {
    return this.node.scaleY
  }

  set scaleY(value: number) {
    this.setScale(this.scaleX, value)
  }

  setScale(x: number, y: number): void {
    this.node.setScale(x, y)
  }

  /** Degrees, clockwise. */
  get rotation(): number {
    return -this.node.angle || 0
  }

  set rotation(value: number) {
    if (value === this.rotation) return
    this.node.angle = -value
    this.fuiPropertyWritten('look')
  }

  get pivotX(): number {
    return this._pivotX
  }

  get pivotY(): number {
    return this._pivotY
  }

  get pivotAsAnchor(): boolean {
    return this._pivotAsAnchor
  }

  /** The point, in fractions of the size, around which the object is scaled and rotated. With `asAnchor`, x and y are the position of this point. */
  setPivot(x: number, y: number, asAnchor = false): void {
    if (x === this._pivotX && y === this._pivotY && asAnchor === this._pivotAsAnchor) return
    this._pivotX = x
    this._pivotY = y
    this._pivotAsAnchor = asAnchor
    this.node.setAnchor(x, 1 - y)
    this.updateNodeOffset()
  }

  /** The left edge in the parent, whatever the pivot is. */
  get fuiLeft(): number {
    return this._pivotAsAnchor ? this._x - this._pivotX * this._width : this._x
  }

  get fuiTop(): number {
    return this._pivotAsAnchor ? this._y - this._pivotY * this._height : this._y
  }

  /** Moves only the drawing, for slide animations. x and y stay, so relations don't react. */
  fuiSetShift(x: number, y: number): void {
    this.shiftX = x
    this.shiftY = y
    this.updateNodeOffset()
  }

  private updateNodeOffset(): void {
    const turnsAboutPivot = !this._pivotAsAnchor && (this._pivotX !== 0 || this._pivotY !== 0)
    this.isNodeOffset = turnsAboutPivot || this.shiftX !== 0 || this.shiftY !== 0
    this.fuiPlaceNode()
  }

  /** Writes position and size to the node. The root overrides it, because it has no UI parent. */
  protected fuiPlaceNode(): void {
    const x = this._x + this.shiftX + (this._pivotAsAnchor ? 0 : this._pivotX * this._width)
    const y = this._y + this.shiftY + (this._pivotAsAnchor ? 0 : this._pivotY * this._height)
    this.node.setPosition(x, 0 - y)
  }

  /** Called when a relation moves the object. The move applies to all pages of a position gear, not only to the one shown. */
  fuiFollowPlace(dx: number, dy: number): void {
    if (dx === 0 && dy === 0) return
    const move = () => this.setPosition(this._x + dx, this._y + dy)
    if (this.fuiGears) this.fuiGears.follow('position', dx, dy, move)
    else move()
  }

  fuiFollowSize(width: number, height: number): void {
    const dw = width - this._width
    const dh = height - this._height
    if (dw === 0 && dh === 0) return
    const resize = () => this.setSize(width, height)
    if (this.fuiGears) this.fuiGears.follow('size', dw, dh, resize)
    else resize()
  }

  /** An object with a relation to a right or lower edge keeps that side in place when its size changes. */
  private keepPinned(dw: number, dh: number): void {
    const pinX = this.fuiRelations?.fixedFraction('x') ?? null
    const pinY = this.fuiRelations?.fixedFraction('y') ?? null
    const anchorX = this._pivotAsAnchor ? this._pivotX : 0
    const anchorY = this._pivotAsAnchor ? this._pivotY : 0
    this.fuiFollowPlace(pinX === null ? 0 : (anchorX - pinX) * dw, pinY === null ? 0 : (anchorY - pinY) * dh)
  }

  /** Converts to screen coordinates, y down. Pass `out` to avoid a new record. */
  localToGlobal(x = 0, y = 0, out: Vec2 = { x: 0, y: 0 }): Vec2 {
    if (!this.node.isValid) {
      out.x = x + this._x
      out.y = y + this._y
      return out
    }
    this.node.toWorld(x - this._pivotX * this._width, this._pivotY * this._height - y, out)
    out.y = view.size.height - out.y
    return out
  }

  globalToLocal(x: number, y: number, out: Vec2 = { x: 0, y: 0 }): Vec2 {
    if (!this.node.isValid) {
      out.x = x - this._x
      out.y = y - this._y
      return out
    }
    this.node.toLocal(x, view.size.height - y, out)
    out.x += this._pivotX * this._width
    out.y = this._pivotY * this._height - out.y
    return out
  }

  // --- hooks

  /** Has to be called when code changes a property with a gear, so that the value is stored for the page shown. */
  fuiPropertyWritten(kind: GearKind): void {
    this.fuiGears?.wrote(kind)
  }

  abstract fuiNotify(type: string, detail?: unknown): void

  /** Called when its position or size has changed, or when it was added or removed. */
  protected abstract fuiBoxChanged(): void

  /** Called when the size has changed. For classes of the UI; the game overrides `onSizeChanged`. */
  protected fuiResized(): void {}

  /** Called by `setSize`; may also be called directly. */
  onSizeChanged(): void {}
}
