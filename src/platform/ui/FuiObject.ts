import { current, guard } from '#platform/engine/current'
import { GuardedEmitter } from '#platform/engine/GuardedEmitter'
import { SceneNode } from '#platform/engine/SceneNode'
import { view } from '#platform/engine/view'
import type { ColorValue } from '#platform/ui/color'
import { toColor } from '#platform/ui/color'
import { Drag } from '#platform/ui/Drag'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvent, FuiEvents, isUiEvent } from '#platform/ui/FuiEvent'
import type { ObjectGears } from '#platform/ui/FuiGears'
import type { FuiGroup } from '#platform/ui/FuiGroup'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { PackageItem } from '#platform/ui/FuiPackage'
import type { RelationKind } from '#platform/ui/FuiRelations'
import { FuiRelations } from '#platform/ui/FuiRelations'
import type { FuiRoot } from '#platform/ui/FuiRoot'
import type { GearKind, ObjectData } from '#platform/ui/format'
import { registerKind } from '#platform/ui/kinds'
import { runLayouts } from '#platform/ui/layouts'
import { uiStage } from '#platform/ui/stage'
import { Color } from '#platform/util/Color'
import type { Listener } from '#platform/util/Emitter'
import type { Vec2 } from '#platform/util/geometry'

export type { ColorValue } from '#platform/ui/color'
export type { EdgeX, EdgeY, RelationKind } from '#platform/ui/FuiRelations'

const WHITE = new Color()
const scratch: Vec2 = { x: 0, y: 0 }

/**
 * Anything on the screen that packages place and game code moves. Lengths run to the right and downward
 * from the parent's top left corner; this class alone turns them over for the node.
 */
export class FuiObject {
  /** Stays after `dispose`; `node.isValid` is false then. */
  readonly node: SceneNode
  /** What it was made from. */
  fuiItem: PackageItem | null = null
  /** The loader that shows this component. */
  fuiHost: FuiLoader | null = null
  /** Grayed by its own flag or by one above it. */
  fuiGray = false
  /** Property sets that controllers steer. */
  fuiGears: ObjectGears | null = null
  /** What it follows and what follows it; null while there is nothing. */
  fuiRelations: FuiRelations | null = null

  private _name = ''
  private _parent: FuiComponent | null = null
  private _group: FuiGroup | null = null
  private _customData = ''
  private fuiData: unknown = null
  private bus: GuardedEmitter | null = null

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
  /** Whether its node stands elsewhere than at x and y. Few do, and one look is quicker than reading six numbers at every move. */
  private isApart = false

  private _alpha = 1
  private _visible = true
  private isOnPage = true
  private _grayed = false
  private _touchable = true
  private _color = WHITE
  private _sortingOrder = 0
  private _draggable = false
  private currentDrag: Drag | null = null
  private maskCount = 0

  constructor() {
    this.node = new SceneNode()
    this.node.owner = this
    this.node.setAnchor(0, 1)
  }

  // --- where it belongs

  /** Also true when the node was destroyed by other code. */
  get isDisposed(): boolean {
    return !this.node.isValid
  }

  get name(): string {
    return this._name
  }

  set name(value: string) {
    this._name = value
    this.node.name = value
  }

  get parent(): FuiComponent | null {
    return this._parent
  }

  /** What touches, clicks and gray pass on to: the parent, or the loader that shows this component. */
  fuiParent(): FuiObject | null {
    return this._parent ?? this.fuiHost
  }

  /** Only for `FuiComponent`, which keeps its list of children in step. */
  fuiSetParent(parent: FuiComponent | null): void {
    this._parent = parent
    this.fuiUpdateGray()
  }

  get root(): FuiRoot | null {
    return this.onStage ? uiStage.root : null
  }

  get onStage(): boolean {
    const top = uiStage.root?.node
    if (!top?.isValid) return false
    for (let node: SceneNode | null = this.node; node; node = node.parent) if (node === top) return true
    return false
  }

  get group(): FuiGroup | null {
    return this._group
  }

  set group(value: FuiGroup | null) {
    if (this._group === value) return
    this._group?.fuiLeave(this)
    this._group = value
    value?.fuiJoin(this)
    this.fuiUpdateShown()
    this.fuiUpdateOpacity()
  }

  get packageItem(): PackageItem | null {
    return this.fuiItem
  }

  /** Item URL; a loader takes it. */
  get resourceUrl(): string {
    return this.fuiItem?.url ?? ''
  }

  get customData(): string {
    return this._customData
  }

  /** Data text of the package. */
  fuiSetCustomData(text: string): void {
    this._customData = text
    this.data = text === '' ? null : text
  }

  // biome-ignore lint/suspicious/noExplicitAny: a free slot for whoever uses the object
  get data(): any {
    return this.fuiData
  }

  // biome-ignore lint/suspicious/noExplicitAny: a free slot for whoever uses the object
  set data(value: any) {
    this.fuiData = value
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

  /** Many are placed anew in every frame and stand still: this part is small enough to be compiled into the caller, and costs nothing then. */
  setPosition(x: number, y: number): void {
    if (x !== this._x || y !== this._y) this.applyPosition(x, y)
  }

  private applyPosition(x: number, y: number): void {
    const relations = this.fuiRelations
    const dx = relations ? x - this._x : 0
    const dy = relations ? y - this._y : 0
    this._x = x
    this._y = y
    if (this.isApart) this.fuiPlaceNode()
    else this.node.setPosition(x, 0 - y)
    relations?.moved(dx, dy)
    this.fuiWrote('position')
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
    this.fuiWrote('size')
    this.fuiBoxChanged()
    this.fuiResized()
    this.onSizeChanged()
    this.fuiNotify(FuiEvents.SIZE_CHANGED)
  }

  /** Size in the package. */
  get initWidth(): number {
    return this._initWidth
  }

  get initHeight(): number {
    return this._initHeight
  }

  /** Size that the package gives; a later call (the place in a parent) replaces that of the item. */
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
    this.fuiWrote('look')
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

  /** Fractions of the size; scaling and turning go about it. As an anchor it is also what x and y place. */
  setPivot(x: number, y: number, asAnchor = false): void {
    if (x === this._pivotX && y === this._pivotY && asAnchor === this._pivotAsAnchor) return
    this._pivotX = x
    this._pivotY = y
    this._pivotAsAnchor = asAnchor
    this.node.setAnchor(x, 1 - y)
    this.placeApart()
  }

  /** Left edge in the parent, whatever x places. */
  get fuiLeft(): number {
    return this._pivotAsAnchor ? this._x - this._pivotX * this._width : this._x
  }

  get fuiTop(): number {
    return this._pivotAsAnchor ? this._y - this._pivotY * this._height : this._y
  }

  /** Moves only what is drawn, for slides: x and y stay, so relations and resizing don't notice. */
  fuiSetShift(x: number, y: number): void {
    this.shiftX = x
    this.shiftY = y
    this.placeApart()
  }

  private placeApart(): void {
    const turnsAboutPivot = !this._pivotAsAnchor && (this._pivotX !== 0 || this._pivotY !== 0)
    this.isApart = turnsAboutPivot || this.shiftX !== 0 || this.shiftY !== 0
    this.fuiPlaceNode()
  }

  /** Turns y over, as every move does. The root, which hangs in the scene, places itself by its own rule. */
  protected fuiPlaceNode(): void {
    const x = this._x + this.shiftX + (this._pivotAsAnchor ? 0 : this._pivotX * this._width)
    const y = this._y + this.shiftY + (this._pivotAsAnchor ? 0 : this._pivotY * this._height)
    this.node.setPosition(x, 0 - y)
  }

  // --- look

  get alpha(): number {
    return this._alpha
  }

  set alpha(value: number) {
    if (value === this._alpha) return
    this._alpha = value
    this.fuiUpdateOpacity()
    this.fuiWrote('look')
  }

  /** The object's alpha, including that of its groups. A mask is only a shape, and isn't drawn itself. */
  get fuiOpacity(): number {
    return this.maskCount > 0 ? 0 : this._alpha * (this._group?.fuiOpacity ?? 1)
  }

  fuiUpdateOpacity(): void {
    this.node.opacity = this.fuiOpacity * 255
  }

  /** What code set; pages and groups may hide the object all the same. */
  get visible(): boolean {
    return this._visible
  }

  set visible(value: boolean) {
    if (value === this._visible) return
    this._visible = value
    this.fuiUpdateShown()
  }

  /** Whether the pages of the controllers show it. */
  fuiSetOnPage(on: boolean): void {
    if (on === this.isOnPage) return
    this.isOnPage = on
    this.fuiUpdateShown()
  }

  /** Whether it is visible by itself; its group may be hidden all the same. */
  get fuiShownAlone(): boolean {
    return this._visible && this.isOnPage
  }

  get fuiShown(): boolean {
    return this.fuiShownAlone && (this._group?.fuiShown ?? true)
  }

  fuiUpdateShown(): void {
    const on = this.fuiShown
    if (on === this.node.active) return
    this.node.active = on
    this.fuiBoxChanged()
  }

  get grayed(): boolean {
    return this._grayed
  }

  set grayed(value: boolean) {
    if (value === this._grayed) return
    this._grayed = value
    this.fuiUpdateGray()
    this.fuiWrote('look')
  }

  /** Kinds that have a look of their own for `grayed` keep their colours. */
  protected get fuiDrainsColor(): boolean {
    return this._grayed
  }

  /** Called when its own flag, its parent or its host changes. */
  fuiUpdateGray(): void {
    const on = this.fuiDrainsColor || (this.fuiParent()?.fuiGray ?? false)
    if (on === this.fuiGray) return
    this.fuiGray = on
    this.fuiApplyGray()
  }

  /** Brings `fuiGray` to what is drawn. Kinds that draw by other means than the node's own face extend it, those that add a face later call it. */
  protected fuiApplyGray(): void {
    if (this.node.engRenderable) this.node.engRenderable.gray = this.fuiGray
  }

  /** false: neither it nor its children take UI touches. */
  get touchable(): boolean {
    return this._touchable
  }

  set touchable(value: boolean) {
    if (value === this._touchable) return
    this._touchable = value
    this.fuiWrote('look')
  }

  get enabled(): boolean {
    return this.touchable && !this.grayed
  }

  set enabled(value: boolean) {
    this.touchable = value
    this.grayed = !value
  }

  get color(): Color {
    return this._color.clone()
  }

  /** Tint of pictures and boxes; texts put their own meaning into `fuiApplyColor`. */
  set color(value: ColorValue) {
    const color = toColor(value)
    if (this._color.equals(color)) return
    this._color = color
    this.fuiApplyColor(color)
    this.fuiWrote('color')
  }

  protected fuiApplyColor(color: Color): void {
    this.node.color = color
  }

  /** Above 0, the object lies above all siblings without an order. */
  get sortingOrder(): number {
    return this._sortingOrder
  }

  set sortingOrder(value: number) {
    const order = Math.max(0, value)
    if (order === this._sortingOrder) return
    this._sortingOrder = order
    this._parent?.fuiSortChild(this)
  }

  /** "" and ignored where the kind has none. */
  get text(): string {
    return ''
  }

  set text(_value: string | number | null | undefined) {}

  get icon(): string {
    return ''
  }

  set icon(_value: string) {}

  // --- as a mask

  /** Called when one component more or less uses this object as its mask. */
  fuiCountMasked(by: 1 | -1): void {
    this.maskCount += by
    this.fuiUpdateOpacity()
  }

  /** The shape that it lends to one component, standing where this object stands in its parent; null when it has none. */
  fuiMakeShape(): FuiObject | null {
    const shape = this.fuiCopyShape()
    if (!shape) return null
    shape.setPivot(this._pivotX, this._pivotY, this._pivotAsAnchor)
    shape.setSize(this._width, this._height)
    shape.setPosition(this._x, this._y)
    shape.setScale(this.scaleX, this.scaleY)
    shape.rotation = this.rotation
    return shape
  }

  /** A new object that draws nothing but this one's shape, in any size; graphs and images have one. */
  protected fuiCopyShape(): FuiObject | null {
    return null
  }

  // --- events

  on(type: string, fn: Listener, owner?: object): void {
    this.busOf(type, true)?.on(type, fn, owner)
  }

  once(type: string, fn: Listener, owner?: object): void {
    this.busOf(type, true)?.once(type, fn, owner)
  }

  off(type: string, fn: Listener, owner?: object): void {
    this.busOf(type)?.off(type, fn, owner)
  }

  /** Whether anybody listens to that type. */
  has(type: string): boolean {
    return this.busOf(type)?.has(type) ?? false
  }

  /** Here only. */
  emit(type: string, ...args: unknown[]): void {
    this.busOf(type)?.emit(type, ...args)
  }

  /** Bubbles to the root, as a `FuiEvent`. */
  emitUp(type: string, detail?: unknown): void {
    const event = new FuiEvent(type, this, { detail })
    // The chain is collected first: a listener may take the object out or dispose it.
    const chain: FuiObject[] = []
    for (let object: FuiObject | null = this; object; object = object.fuiParent()) chain.push(object)
    for (const object of chain) if (!event.fuiStopped) object.fuiEmit(type, event)
  }

  /** The listeners of this one object, each object with its own copy of the event. Whoever calls it walks the chain. */
  fuiEmit(type: string, event: FuiEvent): void {
    if (this.has(type)) this.emit(type, event.fuiAt(this))
  }

  /** Tells the listeners here of something that doesn't bubble; no event is made when nobody listens. */
  fuiNotify(type: string, detail?: unknown): void {
    if (this.bus?.has(type)) this.bus.emit(type, new FuiEvent(type, this, { detail }))
  }

  onClick(fn: Listener, owner?: object): void {
    this.on(FuiEvents.CLICK, fn, owner)
  }

  offClick(fn: Listener, owner?: object): void {
    this.off(FuiEvents.CLICK, fn, owner)
  }

  /** Text inputs start editing; for all others the canvas gets the keys. */
  requestFocus(): void {
    current.ports?.page?.focusCanvas()
  }

  // --- layout

  addRelation(target: FuiObject, kind: RelationKind, percent = false): void {
    FuiRelations.of(this).add(target, kind, percent)
  }

  clearRelations(): void {
    this.fuiRelations?.clear()
  }

  /** Takes the root's size, once. */
  fillScreen(): void {
    const screen = uiStage.root ?? view.size
    this.setSize(screen.width, screen.height)
  }

  center(restraint = false, onRoot = true): void {
    const around: FuiObject | null = (onRoot ? null : this._parent) ?? uiStage.root
    const { width, height } = around ?? view.size
    this.setPosition(this._x - this.fuiLeft + (width - this._width) / 2, this._y - this.fuiTop + (height - this._height) / 2)
    if (!restraint || !around) return
    this.addRelation(around, 'center-center')
    this.addRelation(around, 'middle-middle')
  }

  /** Lays out now, this object and all in it. */
  ensureSize(): void {
    runLayouts(this)
  }

  /** What `requestLayout(this)` asks for: sizes and places that follow from others. */
  fuiLayout(): void {}

  /** For kinds whose inside follows their size; `onSizeChanged` belongs to the game. */
  protected fuiResized(): void {}

  /** Called when its box in the parent has changed, or when it was added or removed. */
  protected fuiBoxChanged(): void {
    this._parent?.fuiChildrenChanged()
    this._group?.fuiMembersChanged()
  }

  /** A relation has moved the object: the move applies to every page of a gear, not only to the shown one. */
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

  /** An object that is tied to an edge on its right or below grows away from that edge. */
  private keepPinned(dw: number, dh: number): void {
    const pinX = this.fuiRelations?.pin('x') ?? null
    const pinY = this.fuiRelations?.pin('y') ?? null
    const anchorX = this._pivotAsAnchor ? this._pivotX : 0
    const anchorY = this._pivotAsAnchor ? this._pivotY : 0
    this.fuiFollowPlace(pinX === null ? 0 : (anchorX - pinX) * dw, pinY === null ? 0 : (anchorY - pinY) * dh)
  }

  // --- space

  /** Global is the screen, y down. Allocates nothing with `out`. */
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

  containsPoint(globalX: number, globalY: number): boolean {
    const { x, y } = this.globalToLocal(globalX, globalY, scratch)
    return this.fuiHolds(x, y)
  }

  /**
   * The touch test: the deepest object that takes a touch at that SCREEN point (y down), null when neither this one
   * nor anything in it does. `FuiInput` asks the root; loaders ask the component they show.
   */
  fuiHit(globalX: number, globalY: number): FuiObject | null {
    if (!this.touchable || !this.node.active) return null
    return this.containsPoint(globalX, globalY) ? this : null
  }

  /** Whether a point, from the top left corner, lies in its touch area. Kinds with another shape than a box replace it. */
  protected fuiHolds(x: number, y: number): boolean {
    return x >= 0 && y >= 0 && x < this._width && y < this._height
  }

  /** Whether dragging moves it. */
  get draggable(): boolean {
    return this._draggable
  }

  set draggable(value: boolean) {
    this._draggable = value
  }

  /** Follows that finger, at first the latest one, from where it is now until the finger ends. Works in battles too. */
  startDrag(touchId?: number): void {
    this.stopDrag()
    this.currentDrag = Drag.begin(this, touchId)
  }

  /** Ends the drag; the object stays where it is. */
  stopDrag(): void {
    this.currentDrag?.end()
    this.currentDrag = null
  }

  // --- life

  /** Through `parent.removeChild`; nothing is disposed. */
  removeFromParent(): void {
    this._parent?.removeChild(this)
  }

  /** Twice is harmless, and so is disposing inside the object's own event. */
  dispose(): void {
    if (!this.node.isValid) return
    this.stopDrag()
    this.bus?.off(FuiEvents.CLICK)
    this.removeFromParent()
    this.fuiRelations?.dispose()
    this.fuiDisposeChildren()
    this.node.destroy()
    this.fuiGears?.dispose()
    this.fuiItem?.owner.fuiDrop()
    this.onDestroy()
  }

  protected fuiDisposeChildren(): void {}

  /** Picture and size of the item; a component takes nothing here. */
  fuiFromItem(_item: PackageItem): void {}

  /** Called by the code that builds the parent, when the object itself is complete. */
  fuiSetup(data: ObjectData): void {
    guard(this.setup, this, data)
  }

  /** Placed by a package: applies what the parent's layout gives. Game classes extend it. */
  protected setup(data: ObjectData): void {
    if (data.name) this.name = data.name
    if (data.pivot) this.setPivot(data.pivot[0], data.pivot[1], data.pivot[2] === 1)
    if (data.size) this.fuiInitSize(data.size[0], data.size[1])
    this.setPosition(data.at[0], data.at[1])
    if (data.scale) this.setScale(data.scale[0], data.scale[1])
    if (data.turn !== undefined) this.rotation = data.turn
    if (data.alpha !== undefined) this.alpha = data.alpha
    if (data.hidden) this.visible = false
    if (data.touch !== undefined) this.touchable = data.touch
    if (data.gray) this.grayed = true
    if (data.color !== undefined) this.color = data.color
    if (data.order !== undefined) this.sortingOrder = data.order
    if (data.data !== undefined) this.fuiSetCustomData(data.data)
    this.fuiSetPages(data.pages)
    for (const member in data.set) this.fuiSet(member, data.set[member])
  }

  /** First pages of its own controllers. */
  protected fuiSetPages(_pages: Record<string, string> | undefined): void {}

  /** Sets one further member from the package. Kinds extend it for members that aren't simply a property (`link` of buttons). */
  protected fuiSet(member: string, value: unknown): void {
    ;(this as Record<string, unknown>)[member] = value
  }

  /** Called when the controllers of the component around it exist, for what a package links to them beside gears. */
  fuiTied(_around: FuiComponent): void {}

  /** Tells the gear that code wrote one of its properties: the value belongs to the shown page. Kinds call it for `text`, `icon`, `clip` and `fontSize`. */
  fuiWrote(kind: GearKind): void {
    this.fuiGears?.wrote(kind)
  }

  /** Hook of `setSize`; others may call it at any time. */
  onSizeChanged(): void {}

  protected onDestroy(): void {}

  /** Program events live on the node, so that a listener on either hears them. */
  private busOf(type: string, make = false): GuardedEmitter | null {
    if (!isUiEvent(type)) return this.node
    if (make) this.bus ??= new GuardedEmitter()
    return this.bus
  }
}

registerKind('object', FuiObject)
