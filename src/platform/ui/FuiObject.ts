import { current, guard } from '#platform/engine/current'
import { GuardedEmitter } from '#platform/engine/GuardedEmitter'
import { typing } from '#platform/engine/input'
import { view } from '#platform/engine/view'
import type { ColorValue } from '#platform/ui/color'
import { toColor } from '#platform/ui/color'
import { Drag } from '#platform/ui/Drag'
import { FuiBox } from '#platform/ui/FuiBox'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvent, FuiEvents, isUiEvent } from '#platform/ui/FuiEvent'
import type { FuiGroup } from '#platform/ui/FuiGroup'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { PackageItem } from '#platform/ui/FuiPackage'
import type { RelationKind } from '#platform/ui/FuiRelations'
import { FuiRelations } from '#platform/ui/FuiRelations'
import type { FuiRoot } from '#platform/ui/FuiRoot'
import type { ObjectData } from '#platform/ui/format'
import { registerKind } from '#platform/ui/kinds'
import { runLayouts } from '#platform/ui/layouts'
import { uiStage } from '#platform/ui/stage'
import type { TextValue } from '#platform/ui/text/Tagged'
import { Tagged } from '#platform/ui/text/Tagged'
import { Color } from '#platform/util/Color'
import type { Listener } from '#platform/util/Emitter'
import type { Vec2 } from '#platform/util/geometry'

export type { ColorValue } from '#platform/ui/color'
export type { EdgeX, EdgeY, RelationKind } from '#platform/ui/FuiRelations'

const WHITE = new Color()
const reusedPoint: Vec2 = { x: 0, y: 0 }

/** Base of all objects of the UI. */
export class FuiObject extends FuiBox {
  /** The package item from which it was made. */
  fuiItem: PackageItem | null = null
  /** The loader that shows this component. */
  fuiHost: FuiLoader | null = null
  /** True if it or one of its parents is grayed. */
  fuiGray = false
  private _name = ''
  private _parent: FuiComponent | null = null
  private _group: FuiGroup | null = null
  private _customData = ''
  private fuiData: unknown = null
  private bus: GuardedEmitter | null = null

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

  // --- where it belongs

  /** True after `dispose`, or when the node was destroyed directly. */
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

  /** The parent for touches and graying: the parent object, or the loader that shows this component. */
  fuiParent(): FuiObject | null {
    return this._parent ?? this.fuiHost
  }

  /** The object itself and everything around it, from the inside out. */
  fuiChain(): FuiObject[] {
    const chain: FuiObject[] = []
    for (let object: FuiObject | null = this; object; object = object.fuiParent()) chain.push(object)
    return chain
  }

  /** Whether it is that object, or lies in it at any depth, also in the content of a loader. */
  isWithin(outer: FuiObject): boolean {
    for (let object: FuiObject | null = this; object; object = object.fuiParent()) if (object === outer) return true
    return false
  }

  /** Called by `FuiComponent` only, which keeps its list of children in step. */
  fuiSetParent(parent: FuiComponent | null): void {
    this._parent = parent
    this.fuiUpdateGray()
  }

  get root(): FuiRoot | null {
    return this.onStage ? uiStage.root : null
  }

  get onStage(): boolean {
    const top = uiStage.root?.node
    return !!top?.isValid && this.node.isWithin(top)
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

  /** URL of its package item, which a loader can show. */
  get resourceUrl(): string {
    return this.fuiItem?.url ?? ''
  }

  get customData(): string {
    return this._customData
  }

  /** A text that the package gives the object, for the game's own use. */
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

  // --- look

  get alpha(): number {
    return this._alpha
  }

  set alpha(value: number) {
    if (value === this._alpha) return
    this._alpha = value
    this.fuiUpdateOpacity()
    this.fuiPropertyWritten('look')
  }

  /** The alpha multiplied with that of its groups; 0 for an object that is used as a mask, because masks aren't drawn. */
  get fuiOpacity(): number {
    return this.maskCount > 0 ? 0 : this._alpha * (this._group?.fuiOpacity ?? 1)
  }

  fuiUpdateOpacity(): void {
    this.node.opacity = this.fuiOpacity * 255
  }

  /** The value set by code. The object may still be hidden by a controller's page or a group. */
  get visible(): boolean {
    return this._visible
  }

  set visible(value: boolean) {
    if (value === this._visible) return
    this._visible = value
    this.fuiUpdateShown()
  }

  /** Called by its page conditions. */
  fuiSetOnPage(on: boolean): void {
    if (on === this.isOnPage) return
    this.isOnPage = on
    this.fuiUpdateShown()
  }

  /** Whether it is visible by itself, regardless of its group. */
  get fuiOwnVisible(): boolean {
    return this._visible && this.isOnPage
  }

  get fuiShown(): boolean {
    return this.fuiOwnVisible && (this._group?.fuiShown ?? true)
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
    this.fuiPropertyWritten('look')
  }

  /** Overridden by classes that have a separate look for `grayed`. */
  protected get fuiTurnsGray(): boolean {
    return this._grayed
  }

  /** Called when `grayed` of the object or of a parent has changed. */
  fuiUpdateGray(): void {
    const on = this.fuiTurnsGray || (this.fuiParent()?.fuiGray ?? false)
    if (on === this.fuiGray) return
    this.fuiGray = on
    this.fuiApplyGray()
  }

  /** Applies `fuiGray` to the drawing. Subclasses that draw by other means override it. */
  protected fuiApplyGray(): void {
    if (this.node.engRenderable) this.node.engRenderable.gray = this.fuiGray
  }

  /** If false, the object and its children get no UI touches. */
  get touchable(): boolean {
    return this._touchable
  }

  set touchable(value: boolean) {
    if (value === this._touchable) return
    this._touchable = value
    this.fuiPropertyWritten('look')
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

  /** Tints pictures and shapes. For texts it is the colour of the letters. */
  set color(value: ColorValue) {
    const color = toColor(value)
    if (this._color.equals(color)) return
    this._color = color
    this.fuiApplyColor(color)
    this.fuiPropertyWritten('color')
  }

  protected fuiApplyColor(color: Color): void {
    this.node.color = color
  }

  /** Objects with a value above 0 lie over all siblings without one. */
  get sortingOrder(): number {
    return this._sortingOrder
  }

  set sortingOrder(value: number) {
    const order = Math.max(0, value)
    if (order === this._sortingOrder) return
    this._sortingOrder = order
    this._parent?.fuiSortChild(this)
  }

  /** "" for classes without a text, which ignore writing it. */
  get text(): string {
    return ''
  }

  set text(_value: TextValue) {}

  /** The text as it was set, with its tags: for setting it again. */
  get writtenText(): string | Tagged {
    return this.text
  }

  /** Whether the texts that a package gives this object may have tags. */
  get fuiReadsTags(): boolean {
    return false
  }

  fuiFromPackage(text: string): string | Tagged {
    return this.fuiReadsTags ? Tagged.of(text) : text
  }

  get icon(): string {
    return ''
  }

  set icon(_value: string) {}

  // --- as a mask

  /** Called when a component begins or ceases to use this object as its mask. */
  fuiCountMasked(by: 1 | -1): void {
    this.maskCount += by
    this.fuiUpdateOpacity()
  }

  /** Makes a copy of its shape, at its place, that masks one component; null if it has no shape. */
  fuiMakeShape(): FuiObject | null {
    const shape = this.fuiCopyShape()
    if (!shape) return null
    shape.setPivot(this.pivotX, this.pivotY, this.pivotAsAnchor)
    shape.setSize(this.width, this.height)
    shape.setPosition(this.x, this.y)
    shape.setScale(this.scaleX, this.scaleY)
    shape.rotation = this.rotation
    return shape
  }

  /** Makes an object with the same shape, which can be given any size. Graphs and images override it. */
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

  /** Calls this object's listeners only. */
  emit(type: string, ...args: unknown[]): void {
    this.busOf(type)?.emit(type, ...args)
  }

  /** Sends a `FuiEvent` to this object and its parents. */
  emitUp(type: string, detail?: unknown): void {
    const event = new FuiEvent(type, this, { detail })
    // The parents are collected first, because a listener may remove or dispose the object.
    for (const object of this.fuiChain()) if (!event.fuiStopped) object.fuiEmit(type, event)
  }

  /** Calls this object's listeners with their own copy of the event. The caller goes on to the parents. */
  fuiEmit(type: string, event: FuiEvent): void {
    if (this.has(type)) this.emit(type, event.fuiAt(this))
  }

  /** Sends an event that doesn't bubble. Without listeners no event object is made. */
  fuiNotify(type: string, detail?: unknown): void {
    if (this.bus?.has(type)) this.bus.emit(type, new FuiEvent(type, this, { detail }))
  }

  onClick(fn: Listener, owner?: object): void {
    this.on(FuiEvents.CLICK, fn, owner)
  }

  offClick(fn: Listener, owner?: object): void {
    this.off(FuiEvents.CLICK, fn, owner)
  }

  /** Text inputs begin editing. Otherwise the canvas gets the keyboard, so that nobody goes on typing below a window. */
  requestFocus(): void {
    typing.field?.blur()
    current.ports?.page?.focusCanvas()
  }

  // --- layout

  addRelation(target: FuiObject, kind: RelationKind, percent = false): void {
    FuiRelations.of(this).add(target, kind, percent)
  }

  clearRelations(): void {
    this.fuiRelations?.clear()
  }

  /** Takes the size of the root once, without following it. */
  fillScreen(): void {
    const screen = uiStage.root ?? view.size
    this.setSize(screen.width, screen.height)
  }

  /** Takes the size of the root, now and whenever that changes. */
  coverScreen(): void {
    this.fillScreen()
    if (uiStage.root) this.addRelation(uiStage.root, 'size')
  }

  center(restraint = false, onRoot = true): void {
    const around: FuiObject | null = (onRoot ? null : this._parent) ?? uiStage.root
    const { width, height } = around ?? view.size
    this.setPosition(this.x - this.fuiLeft + (width - this.width) / 2, this.y - this.fuiTop + (height - this.height) / 2)
    if (!restraint || !around) return
    this.addRelation(around, 'center-center')
    this.addRelation(around, 'middle-middle')
  }

  /** Runs pending layouts of this object and its children at once. */
  ensureSize(): void {
    runLayouts(this)
  }

  /** Called after `requestLayout(this)`: computes sizes and positions that depend on others. */
  fuiLayout(): void {}

  protected fuiBoxChanged(): void {
    this._parent?.fuiChildrenChanged()
    this._group?.fuiMembersChanged()
  }

  // --- space

  containsPoint(globalX: number, globalY: number): boolean {
    if (this.node.engIsFlat) return false
    const { x, y } = this.globalToLocal(globalX, globalY, reusedPoint)
    return this.fuiContains(x, y)
  }

  /** The deepest object that takes touches at this screen point (y down); null if neither this object nor anything inside it does. */
  fuiHit(globalX: number, globalY: number): FuiObject | null {
    if (!this.touchable || !this.node.active) return null
    return this.containsPoint(globalX, globalY) ? this : null
  }

  /** Whether the point, from the top left corner, is in the touch area. Overridden by objects that aren't boxes. */
  protected fuiContains(x: number, y: number): boolean {
    return x >= 0 && y >= 0 && x < this.width && y < this.height
  }

  /** Whether the player can drag it. */
  get draggable(): boolean {
    return this._draggable
  }

  set draggable(value: boolean) {
    this._draggable = value
  }

  /** Moves the object with that finger until it goes up; without an id with the newest finger. Works in battles too. */
  startDrag(touchId?: number): void {
    this.stopDrag()
    this.currentDrag = Drag.begin(this, touchId)
  }

  stopDrag(): void {
    this.currentDrag?.end()
    this.currentDrag = null
  }

  // --- life

  /** The object isn't disposed and can be added again. */
  removeFromParent(): void {
    this._parent?.removeChild(this)
  }

  /** May be called twice, and by a listener of the object's own event. */
  dispose(): void {
    if (!this.node.isValid) return
    this.stopDrag()
    this.bus?.off(FuiEvents.CLICK)
    this.removeFromParent()
    this.fuiRelations?.dispose()
    this.fuiDisposeChildren()
    this.node.destroy()
    this.fuiGears?.dispose()
    this.fuiItem?.owner.fuiRemoveUser()
    this.onDestroy()
  }

  protected fuiDisposeChildren(): void {}

  /** Takes picture and size from a package item. Components get theirs from the builder. */
  fuiFromItem(_item: PackageItem): void {}

  /** Called by the builder when the object is complete. */
  fuiSetup(data: ObjectData): void {
    guard(this.setup, this, data)
  }

  /** Applies what the parent's layout says of this object. Game classes extend it. */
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

  /** Selects the first pages of its own controllers. */
  protected fuiSetPages(_pages: Record<string, string> | undefined): void {}

  /** Sets one member from the package. Overridden for members that aren't plain properties, such as a button's `link`. */
  protected fuiSet(member: string, value: unknown): void {
    const isText = (member === 'text' || member === 'title') && typeof value === 'string'
    ;(this as Record<string, unknown>)[member] = isText ? this.fuiFromPackage(value) : value
  }

  /** Called when all controllers of the parent exist, for further links to them. */
  fuiControllersReady(_around: FuiComponent): void {}

  protected onDestroy(): void {}

  /** Events that aren't UI events are sent by the node, so that listeners on either get them. */
  private busOf(type: string, make = false): GuardedEmitter | null {
    if (!isUiEvent(type)) return this.node
    if (make) this.bus ??= new GuardedEmitter()
    return this.bus
  }
}

registerKind('object', FuiObject)
