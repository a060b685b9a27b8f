import { guard, reportError } from '#platform/engine/current'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { RectMask } from '#platform/engine/render/RectMask'
import { StencilMask } from '#platform/engine/render/StencilMask'
import { SceneNode } from '#platform/engine/SceneNode'
import { view } from '#platform/engine/view'
import { FuiController } from '#platform/ui/FuiController'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiObject } from '#platform/ui/FuiObject'
import type { FuiScrollPane } from '#platform/ui/FuiScrollPane'
import type { FuiTransition } from '#platform/ui/FuiTransition'
import type { ControllerData } from '#platform/ui/format'
import { uiUpdates } from '#platform/ui/frame'
import { fuiHooks } from '#platform/ui/hooks'
import { registerKind } from '#platform/ui/kinds'
import { requestLayout } from '#platform/ui/layouts'
import { reportMissing } from '#platform/ui/missingNames'
import type { Tagged, TextValue } from '#platform/ui/text/Tagged'
import type { Vec2 } from '#platform/util/geometry'

/** Calls the component when its node becomes active or inactive. Added only to components that need it. */
class ActivityWatcher extends NodeComponent {
  override onEnable(): void {
    ;(this.node.owner as FuiComponent).fuiEnabled()
  }

  override onDisable(): void {
    ;(this.node.owner as FuiComponent).fuiDisabled()
  }
}

const NO_MARGINS: readonly [left: number, top: number, right: number, bottom: number] = [0, 0, 0, 0]

/** A plain loop without a closure, because battle widgets look up their parts in every frame. */
function findByName<T extends { name: string }>(list: readonly T[], name: string): T | null {
  for (let i = 0; i < list.length; i++) if (list[i].name === name) return list[i]
  return null
}

/** The right or lower edge of a child, with its scale. */
function farEdge(child: FuiObject, axis: 'x' | 'y'): number {
  return axis === 'x'
    ? child.fuiLeft + child.width * (child.pivotX + (1 - child.pivotX) * child.scaleX)
    : child.fuiTop + child.height * (child.pivotY + (1 - child.pivotY) * child.scaleY)
}

/**
 * An object with children, controllers and transitions. All children are added and removed by `addChild`, `addChildAt`,
 * `removeChild` and `removeChildAt`, because game classes override these.
 */
export class FuiComponent extends FuiObject {
  private readonly _children: FuiObject[] = []
  /** How many children have a sorting order. They are last in the list. */
  private sortedCount = 0
  private readonly controllers: FuiController[] = []
  private readonly transitions: FuiTransition[] = []
  private _scrollPane: FuiScrollPane | null = null

  private _opaque = false
  private _hitArea: FuiObject | null = null
  private _mask: FuiObject | null = null
  private stencil: StencilMask | null = null
  /** A copy of the mask's shape, for this component only. */
  private maskShape: FuiObject | null = null
  private maskShapeAt: Vec2 = { x: 0, y: 0 }
  private clip: RectMask | null = null
  private margins = NO_MARGINS
  private grow: 'w' | 'h' | 'both' | null = null
  /** The node that is clipped: between `node` and the children, made when it is needed. */
  private clipFrame: SceneNode | null = null
  private _container: SceneNode
  private isWatched = false

  constructor() {
    super()
    this._container = this.node
    const { onUpdate, onEnable, onDisable } = FuiComponent.prototype
    if (this.onUpdate !== onUpdate || this.onEnable !== onEnable || this.onDisable !== onDisable) this.fuiWatch()
  }

  // --- children

  /** Index 0 is drawn first. */
  get children(): readonly FuiObject[] {
    return this._children
  }

  get numChildren(): number {
    return this._children.length
  }

  /** Adds the child on top, but below those with a sorting order. */
  addChild<T extends FuiObject>(child: T): T {
    return this.addChildAt(child, this._children.length)
  }

  addChildAt<T extends FuiObject>(child: T, index: number): T {
    if (!(index >= 0 && index <= this._children.length)) {
      fuiHooks.badChildIndex('addChildAt', index)
      return child
    }
    if (child.isDisposed || this.isDisposed) return child
    if (child.parent === this) {
      this.setChildIndex(child, index)
      return child
    }
    if (this.isWithin(child)) {
      reportError(new Error(`"${child.name}" cannot become a child of "${this.name}", which lies in it`))
      return child
    }
    child.removeFromParent()
    child.fuiSetParent(this)
    this.insertChild(child, index)
    this.fuiChildrenChanged()
    return child
  }

  /** Ignores an object that isn't a child. */
  removeChild<T extends FuiObject>(child: T, dispose = false): T {
    const index = this._children.lastIndexOf(child)
    if (index >= 0) this.removeChildAt(index, dispose)
    return child
  }

  removeChildAt(index: number, dispose = false): FuiObject | null {
    const child = this._children[index]
    if (!child) {
      fuiHooks.badChildIndex('removeChildAt', index)
      return null
    }
    this.take(index)
    child.group = null
    child.fuiSetParent(null)
    child.node.removeFromParent()
    this.fuiChildrenChanged()
    if (dispose) child.dispose()
    return child
  }

  /** `end`: -1 for the last child. */
  removeChildren(begin = 0, end = -1, dispose = false): void {
    const last = end < 0 || end >= this._children.length ? this._children.length - 1 : end
    for (let i = begin; i <= last; i++) this.removeChildAt(begin, dispose)
  }

  /** Finds a direct child. If the package lacks it, that is reported; use `findChild` for optional children. */
  getChild<T extends FuiObject = FuiObject>(name: string): T {
    return this.findChild<T>(name) ?? reportMissing(this, 'child', name)
  }

  /** null if there is no such child. */
  findChild<T extends FuiObject = FuiObject>(name: string): T | null {
    return findByName(this._children, name) as T | null
  }

  /** Names from child to child: "skin/list". */
  getChildByPath<T extends FuiObject = FuiComponent>(path: string): T {
    return path.split('/').reduce<FuiObject>((within, name) => (within as FuiComponent).getChild(name), this) as T
  }

  getChildAt<T extends FuiObject = FuiObject>(index: number): T | null {
    return (this._children[index] as T | undefined) ?? null
  }

  /** -1 for an object that isn't a child. */
  getChildIndex(child: FuiObject): number {
    return this._children.indexOf(child)
  }

  /** Children with a sorting order keep their place. */
  setChildIndex(child: FuiObject, index: number): void {
    const old = this._children.indexOf(child)
    if (old < 0 || child.sortingOrder > 0) return
    const top = this._children.length - this.sortedCount - 1
    const to = Math.max(0, Math.min(index, top))
    if (to === old) return
    this.take(old)
    this.insertChild(child, to)
    this.reordered(child)
  }

  /** Moves a child whose sorting order has changed to its new place. */
  fuiSortChild(child: FuiObject): void {
    const old = this._children.indexOf(child)
    if (old < 0) return
    this._children.splice(old, 1)
    this.countSorted()
    this.insertChild(child, this._children.length)
    this.reordered(child)
  }

  /** Groups place their members in the order of the children. */
  private reordered(child: FuiObject): void {
    this.fuiChildrenChanged()
    child.group?.fuiMembersChanged()
  }

  private take(index: number): void {
    const [child] = this._children.splice(index, 1)
    if (child.sortingOrder > 0) this.sortedCount--
  }

  private countSorted(): void {
    this.sortedCount = this._children.filter((child) => child.sortingOrder > 0).length
  }

  private insertChild(child: FuiObject, index: number): void {
    const at = this.placeOf(child, index)
    this._children.splice(at, 0, child)
    if (child.sortingOrder > 0) this.sortedCount++
    // Other engine nodes may lie between those of the children, so the node's index follows from the next child's.
    const next = this._children[at + 1]
    if (next?.node.parent !== this._container) {
      this._container.addChild(child.node)
      return
    }
    const nodes = this._container.children
    const own = nodes.indexOf(child.node)
    const place = nodes.indexOf(next.node)
    this._container.insertChild(child.node, own >= 0 && own < place ? place - 1 : place)
  }

  private placeOf(child: FuiObject, index: number): number {
    const firstSorted = this._children.length - this.sortedCount
    if (child.sortingOrder === 0) return Math.min(index, firstSorted)
    let at = firstSorted
    while (at < this._children.length && this._children[at].sortingOrder <= child.sortingOrder) at++
    return at
  }

  // --- controllers, transitions, texts

  getController(name: string): FuiController {
    return this.findController(name) ?? reportMissing(this, 'controller', name)
  }

  findController(name: string): FuiController | null {
    return findByName(this.controllers, name)
  }

  getControllerAt(index: number): FuiController | null {
    return this.controllers[index] ?? null
  }

  getTransition(name: string): FuiTransition {
    return this.findTransition(name) ?? reportMissing(this, 'transition', name)
  }

  findTransition(name: string): FuiTransition | null {
    return findByName(this.transitions, name)
  }

  getTransitionAt(index: number): FuiTransition | null {
    return this.transitions[index] ?? null
  }

  /** Text of the child "title". */
  override get text(): string {
    return this.findChild('title')?.text ?? ''
  }

  override set text(value: TextValue) {
    const title = this.findChild('title')
    if (!title) return
    title.text = value
    this.fuiPropertyWritten('text')
  }

  override get writtenText(): string | Tagged {
    return this.findChild('title')?.writtenText ?? ''
  }

  override get fuiReadsTags(): boolean {
    return this.findChild('title')?.fuiReadsTags ?? false
  }

  /** Icon of the child "icon". */
  override get icon(): string {
    return this.findChild('icon')?.icon ?? ''
  }

  override set icon(value: string) {
    const icon = this.findChild('icon')
    if (!icon) return
    icon.icon = value
    this.fuiPropertyWritten('icon')
  }

  // --- touches and clips

  /** Whether the component's empty area takes touches. */
  get opaque(): boolean {
    return this._opaque
  }

  set opaque(value: boolean) {
    this._opaque = value
  }

  /** A child whose box is the touch area. */
  get hitArea(): FuiObject | null {
    return this._hitArea
  }

  set hitArea(value: FuiObject | null) {
    this._hitArea = value
  }

  override fuiHit(globalX: number, globalY: number): FuiObject | null {
    if (!this.touchable || !this.node.active || !this.isInTouchArea(globalX, globalY)) return null
    for (let i = this._children.length - 1; i >= 0; i--) {
      const hit = this._children[i].fuiHit(globalX, globalY)
      if (hit) return hit
    }
    return this.opaque && (this.hitArea !== null || this.containsPoint(globalX, globalY)) ? this : null
  }

  /** Whether clip, mask and touch area all let a touch at this point through. */
  private isInTouchArea(globalX: number, globalY: number): boolean {
    const worldY = view.size.height - globalY
    if (this.node.engMask && !this.node.engMask.engShows(globalX, worldY)) return false
    if (this.clipFrame?.engMask && !this.clipFrame.engMask.engShows(globalX, worldY)) return false
    return this.hitArea === null || this.hitArea.containsPoint(globalX, globalY)
  }

  get clipChildren(): boolean {
    return this.clip !== null
  }

  set clipChildren(on: boolean) {
    if (on === this.clipChildren) return
    if (this.clip) this.node.removeComponent(this.clip)
    this.clip = on ? this.node.addComponent(RectMask) : null
  }

  /** Clips the component to the shape of that object, which may mask several components at once. */
  get mask(): FuiObject | null {
    return this._mask
  }

  set mask(value: FuiObject | null) {
    if (value === this._mask) return
    this._mask?.fuiCountMasked(-1)
    this._mask?.off(FuiEvents.SIZE_CHANGED, this.updateMask, this)
    this._mask?.off(FuiEvents.POSITION_CHANGED, this.updateMask, this)
    this._mask = value
    value?.fuiCountMasked(1)
    value?.on(FuiEvents.SIZE_CHANGED, this.updateMask, this)
    value?.on(FuiEvents.POSITION_CHANGED, this.updateMask, this)
    this.updateMask()
  }

  private updateMask(): void {
    this.maskShape?.dispose()
    this.maskShape = this._mask?.fuiMakeShape() ?? null
    if (!this.maskShape) {
      this.stencil?.destroy()
      this.stencil = null
      return
    }
    // Not inside the clipped node, because the mask would clip its own shape.
    const frame = this.fuiFrameNode()
    this.maskShapeAt = { x: this.maskShape.node.x, y: this.maskShape.node.y }
    this.node.addChild(this.maskShape.node)
    this.placeFrame()
    this.stencil ??= frame.addComponent(StencilMask)
    this.stencil.source = this.maskShape.node
  }

  /** As a mask, a component has the shape of its first child that has one. */
  override fuiMakeShape(): FuiObject | null {
    for (const child of this._children) {
      const shape = child.fuiMakeShape()
      if (!shape) continue
      shape.setPosition(shape.x + this.fuiLeft, shape.y + this.fuiTop)
      return shape
    }
    return null
  }

  // --- the nodes between

  /** The node that holds the children, with its origin at the top left corner and y up. Other engine nodes can be added here. */
  get container(): SceneNode {
    return this._container
  }

  /**
   * The node that is clipped, between `node` and the children, at the top left corner inside the margins. Made on the
   * first call. A scroll pane adds a node of its own below it, which `fuiHangChildrenIn` makes the children's parent.
   */
  fuiFrameNode(): SceneNode {
    if (this.clipFrame) return this.clipFrame
    const frame = new SceneNode('frame')
    frame.setAnchor(0, 1)
    this.clipFrame = frame
    this.placeFrame()
    const inside = [...this.node.children]
    this.node.addChild(frame)
    for (const node of inside) frame.addChild(node)
    this._container = frame
    return frame
  }

  /** Moves all children into this node, which has to be below `fuiFrameNode()`. */
  fuiHangChildrenIn(node: SceneNode): void {
    const inside = this._container.children.filter((one) => one !== node)
    this._container = node
    for (const one of inside) node.addChild(one)
  }

  override setPivot(x: number, y: number, asAnchor = false): void {
    if (x !== 0 || y !== 0) this.fuiFrameNode()
    super.setPivot(x, y, asAnchor)
  }

  protected override fuiPlaceNode(): void {
    super.fuiPlaceNode()
    this.placeFrame()
  }

  /** Keeps that node at the top left corner, wherever the component's own origin is. */
  private placeFrame(): void {
    if (!this.clipFrame) return
    const x = this.margins[0] - this.pivotX * this.width
    const y = this.pivotY * this.height - this.margins[1]
    this.clipFrame.setPosition(x, y)
    this.maskShape?.node.setPosition(x + this.maskShapeAt.x, y + this.maskShapeAt.y)
  }

  // --- sizes that follow from the children

  get fuiMargins(): readonly [left: number, top: number, right: number, bottom: number] {
    return this.margins
  }

  fuiSetMargins(left: number, top: number, right: number, bottom: number): void {
    this.margins = [left, top, right, bottom]
    this.fuiFrameNode()
    this.placeFrame()
    this._scrollPane?.fuiViewChanged()
  }

  /** Makes the component as wide, as high, or as large as its visible children. */
  fuiSetGrow(grow: 'w' | 'h' | 'both'): void {
    this.grow = grow
    requestLayout(this)
  }

  /** Called when a child was added, removed, moved, resized, shown or hidden. Lists extend it. */
  fuiChildrenChanged(): void {
    if (this.grow || this._scrollPane) requestLayout(this)
  }

  override fuiLayout(): void {
    if (this.grow) {
      const width = this.grow === 'h' ? this.width : this.contentExtent('x', true)
      const height = this.grow === 'w' ? this.height : this.contentExtent('y', true)
      this.setSize(width, height)
    }
    if (this._scrollPane) this.fuiSizeContent(this._scrollPane)
  }

  /** Makes the scrolled content as large as the children. Lists place their rows themselves and override it. */
  protected fuiSizeContent(pane: FuiScrollPane): void {
    pane.fuiSetContentSize(this.contentExtent('x', false), this.contentExtent('y', false))
  }

  /**
   * The farthest edge of the children. If the component takes its own size from it, the margins count too, and children
   * that follow its size don't.
   */
  private contentExtent(axis: 'x' | 'y', isOwnSize: boolean): number {
    let reach = 0
    for (const child of this._children) {
      if (!child.fuiShown || (isOwnSize && child.fuiRelations?.followsSize(this, axis))) continue
      reach = Math.max(reach, farEdge(child, axis))
    }
    if (!isOwnSize) return reach
    const [left, top, right, bottom] = this.margins
    return reach + (axis === 'x' ? left + right : top + bottom)
  }

  // --- on the stage

  /** Called when the children, controllers and transitions have been made. */
  onConstruct(): void {}
  /** Called every frame while the component is visible on the stage. `_dt` in seconds. */
  onUpdate(_dt: number): void {}
  /** Called when the component becomes active in the scene. */
  onEnable(): void {}
  onDisable(): void {}

  /** Turns the calls of `fuiEnabled` and `fuiDisabled` on. */
  fuiWatch(): void {
    if (this.isWatched) return
    this.isWatched = true
    this.node.addComponent(ActivityWatcher)
  }

  /** Called when the component becomes active in the scene. Windows extend it. */
  fuiEnabled(): void {
    if (this.onUpdate !== FuiComponent.prototype.onUpdate) uiUpdates.add(this.runUpdate, this)
    for (const transition of [...this.transitions]) if (!transition.playing) transition.fuiPlayAuto()
    this.onEnable()
  }

  fuiDisabled(): void {
    uiUpdates.remove(this.runUpdate, this)
    this.onDisable()
  }

  private runUpdate(dt: number): void {
    this.onUpdate(dt)
  }

  get scrollPane(): FuiScrollPane | null {
    return this._scrollPane
  }

  protected override fuiResized(): void {
    this._scrollPane?.fuiViewChanged()
  }

  protected override fuiApplyGray(): void {
    super.fuiApplyGray()
    for (const child of this._children) child.fuiUpdateGray()
  }

  protected override fuiDisposeChildren(): void {
    this.mask = null
    // If one child's `dispose` throws, the others still have to be disposed.
    for (let i = this._children.length - 1; i >= 0; i--) if (this._children[i]) guard(this._children[i].dispose, this._children[i])
    this._scrollPane?.dispose()
  }

  // --- for the builder, after the children and in this order

  fuiAddController(data: ControllerData): FuiController {
    const controller = new FuiController(this, data)
    this.controllers.push(controller)
    return controller
  }

  fuiSetScrollPane(pane: FuiScrollPane): void {
    this._scrollPane = pane
    requestLayout(this)
  }

  fuiAddTransition(transition: FuiTransition): void {
    this.transitions.push(transition)
    this.fuiWatch()
  }

  /** Called last: subclasses find their parts by name and read the package's options. */
  fuiParts(options: Record<string, unknown>): void {
    for (const member in options) this.fuiSet(member, options[member])
  }

  protected override fuiSetPages(pages: Record<string, string> | undefined): void {
    for (const name in pages) {
      const controller = this.findController(name)
      if (controller) controller.selectedPageId = pages[name]
    }
  }
}

registerKind('component', FuiComponent)
