import { classNamed } from '#platform/engine/components'
import { current, reportError } from '#platform/engine/current'
import { GuardedEmitter } from '#platform/engine/GuardedEmitter'
import { NodeComponent } from '#platform/engine/NodeComponent'
import type { Renderable } from '#platform/engine/render/Renderable'
import { drawnGroup, separateNodes } from '#platform/engine/separateNodes'
import { isRawInput, touchNodes } from '#platform/engine/touchNodes'
import { stopTweensOf } from '#platform/engine/tween'
import type { DrawNode } from '#platform/ports'
import { Color } from '#platform/util/Color'
import type { Listener } from '#platform/util/Emitter'
import type { Rect, Vec2 } from '#platform/util/geometry'
import { Matrix } from '#platform/util/Matrix'

type ComponentClass<C extends NodeComponent> = abstract new (...args: never[]) => C

/** A component that clips its node's subtree. Clipped parts take no touches. */
export interface NodeMask {
  engShows(worldX: number, worldY: number): boolean
  /** The node's size or anchor has changed. */
  engBoxChanged(): void
}

/** Returned for an unknown class name, so that the caller doesn't fail. */
class MissingComponent extends NodeComponent {}

const WHITE = new Color()
const NO_CHILDREN: SceneNode[] = []
const NO_COMPONENTS: NodeComponent[] = []
const IDENTITY = new Matrix()
const local = new Matrix()
const point: Vec2 = { x: 0, y: 0 }

let lastId = 0
/** Counts all changes of position and parent in the whole tree. A node whose world matrix was checked at this version needs no new check. */
let treeVersion = 1
/** Each computed world matrix gets the next number, so that a node can tell whether its parent's matrix has changed. */
let lastWorldVersion = 0

/** A stack of components whose node was activated or deactivated. A change inside a component's hook pushes its own and pops them again. */
const activityChanges: NodeComponent[] = []

export class SceneNode extends GuardedEmitter {
  /** Unique for the whole run, never reused. */
  readonly id: string
  name: string
  /** The UI object living on this node; the engine never reads it. */
  owner: object | null = null
  /** Its raw touches also go to the next node behind it that listens. */
  passThrough = false

  engDraw: DrawNode | null
  engRenderable: Renderable | null = null
  engMask: NodeMask | null = null
  /** The touch area of a node without a size, in node space. */
  engHitBox: Rect | null = null

  private valid = true
  private _active = true
  private isLive = false
  private isSceneRoot = false
  private hearsTouches = false
  private _parent: SceneNode | null = null
  private _children = NO_CHILDREN
  private components = NO_COMPONENTS
  private capture: GuardedEmitter | null = null

  private _x = 0
  private _y = 0
  private _scaleX = 1
  private _scaleY = 1
  private _angle = 0
  private _width = 0
  private _height = 0
  private _anchorX = 0.5
  private _anchorY = 0.5
  private _opacity = 255
  private _color = WHITE
  /** "" takes the parent's group. */
  private _group = ''

  private world: Matrix | null = null
  private isMoved = true
  private checkedVersion = 0
  private worldVersion = 0
  private parentVersion = 0

  constructor(name = '') {
    super()
    this.id = `node${++lastId}`
    this.name = name
    this.engDraw = current.draw ? current.draw.createNode() : null
  }

  /** False once `destroy()` was called on it or on a parent. */
  get isValid(): boolean {
    return this.valid
  }

  get parent(): SceneNode | null {
    return this._parent
  }

  /** Drawn in this order, last on top. */
  get children(): readonly SceneNode[] {
    return this._children
  }

  // --- place and size: the anchor is the origin, for the parent and for the children

  get x(): number {
    return this._x
  }

  set x(value: number) {
    if (value === this._x) return
    this._x = value
    this.pushTransform()
  }

  get y(): number {
    return this._y
  }

  set y(value: number) {
    if (value === this._y) return
    this._y = value
    this.pushTransform()
  }

  setPosition(x: number, y: number): void {
    if (x === this._x && y === this._y) return
    this._x = x
    this._y = y
    this.pushTransform()
  }

  get scaleX(): number {
    return this._scaleX
  }

  set scaleX(value: number) {
    this.setScale(value, this._scaleY)
  }

  get scaleY(): number {
    return this._scaleY
  }

  set scaleY(value: number) {
    this.setScale(this._scaleX, value)
  }

  setScale(x: number, y = x): void {
    if (x === this._scaleX && y === this._scaleY) return
    this._scaleX = x
    this._scaleY = y
    this.pushTransform()
  }

  /** Degrees, counter-clockwise. */
  get angle(): number {
    return this._angle
  }

  set angle(value: number) {
    if (value === this._angle) return
    this._angle = value
    this.pushTransform()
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
    if (width === this._width && height === this._height) return
    this._width = width
    this._height = height
    if (this.engRenderable) this.engRenderable.engBoxChanged()
    if (this.engMask) this.engMask.engBoxChanged()
  }

  /** 0 to 1; (0, 1) is the top left corner. */
  get anchorX(): number {
    return this._anchorX
  }

  set anchorX(value: number) {
    this.setAnchor(value, this._anchorY)
  }

  get anchorY(): number {
    return this._anchorY
  }

  set anchorY(value: number) {
    this.setAnchor(this._anchorX, value)
  }

  setAnchor(x: number, y: number): void {
    if (x === this._anchorX && y === this._anchorY) return
    this._anchorX = x
    this._anchorY = y
    if (this.engRenderable) this.engRenderable.engBoxChanged()
    if (this.engMask) this.engMask.engBoxChanged()
  }

  // --- look

  get active(): boolean {
    return this._active
  }

  set active(value: boolean) {
    if (value === this._active || !this.valid) return
    this._active = value
    if (this.engDraw) this.engDraw.setVisible(value)
    this.refreshLive()
  }

  get activeInHierarchy(): boolean {
    return this.isLive
  }

  /** 0 to 255; multiplied with the opacity of the parents. */
  get opacity(): number {
    return this._opacity
  }

  set opacity(value: number) {
    const held = Math.min(255, Math.max(0, value))
    if (held === this._opacity) return
    this._opacity = held
    if (this.engDraw) this.engDraw.setOpacity(held)
  }

  /** Tints what this node draws, but not its children. Reading gives a copy: change it and write it back. */
  get color(): Color {
    return this._color.clone()
  }

  set color(value: { r: number; g: number; b: number; a?: number }) {
    if (this._color.equals(value)) return
    this._color = new Color(value.r, value.g, value.b, value.a ?? 255)
    if (this.engRenderable) this.engRenderable.engLookChanged()
  }

  /** The render group, also for the whole subtree. Writing "default" takes the parent's group again. */
  get group(): string {
    let node: SceneNode | null = this
    while (node && !node._group) node = node._parent
    return node ? node._group : 'default'
  }

  set group(value: string) {
    if (!this.valid) return
    // Code that reads an inherited group and writes it back later doesn't mean to set a group of its own.
    const own = value === 'default' || value === this._parent?.group ? '' : value
    if (own === this._group) return
    this._group = own
    const cut = own && drawnGroup(own) !== 'default'
    if (cut) separateNodes.add(this)
    else separateNodes.delete(this)
    if (this.engDraw) this.engDraw.drawInGroup(cut ? own : null)
  }

  /**
   * For a node that only holds others: gives its subtree draw batches of its own. Moving the node then writes no
   * vertices, and a change inside doesn't rebuild the batches outside, nor the other way round. It costs a draw call.
   */
  batchApart(): void {
    this.engDraw?.batchApart()
  }

  // --- tree

  /** Adds the child on top, or moves it there. It leaves its old parent. */
  addChild(child: SceneNode): void {
    this.insertChild(child, this._children.length)
  }

  insertChild(child: SceneNode, index: number): void {
    if (!this.valid || !child.valid) return
    if (this.isWithin(child)) {
      reportError(new Error(`node "${child.name}" cannot become a child of its own descendant "${this.name}"`))
      return
    }
    child.leaveParent()
    if (this._children === NO_CHILDREN) this._children = []
    const at = Math.max(0, Math.min(index, this._children.length))
    if (at === this._children.length) this._children.push(child)
    else this._children.splice(at, 0, child)
    child._parent = this
    treeVersion++
    if (this.engDraw && child.engDraw) this.engDraw.insert(child.engDraw, at)
    child.refreshLive()
  }

  /**
   * Keeps listeners, components, tweens and the children's state, so that pools can put the node back; `cleanup` drops listeners and tweens of the
   * subtree.
   */
  removeFromParent(cleanup = false): void {
    if (!this.valid) return
    if (this._parent) {
      this.leaveParent()
      this.refreshLive()
    }
    if (cleanup) this.cleanUp()
  }

  removeAllChildren(): void {
    // A copy, because the list changes meanwhile.
    for (const child of [...this._children]) child.removeFromParent()
  }

  destroy(): void {
    if (!this.valid) return
    this.invalidate()
    this.refreshLive()
    this.leaveParent()
    this.release()
  }

  /** "Canvas/Main Camera": names from child to child. */
  find(path: string): SceneNode | null {
    let node: SceneNode | undefined = this
    for (const name of path.split('/')) {
      node = node._children.find((child) => child.name === name)
      if (!node) return null
    }
    return node
  }

  /** Whether it is `node` or one of its descendants. */
  isWithin(node: SceneNode): boolean {
    for (let one: SceneNode | null = this; one; one = one._parent) if (one === node) return true
    return false
  }

  // --- components

  addComponent<C extends NodeComponent>(type: (new () => C) | string): C {
    const component = this.create(type)
    if (!this.valid) return component as C
    if (this.components === NO_COMPONENTS) this.components = []
    this.components.push(component)
    component.engAttach(this)
    return component as C
  }

  getComponent<C extends NodeComponent>(type: ComponentClass<C>): C | null {
    for (const component of this.components) if (component instanceof type) return component
    return null
  }

  /** Itself included. */
  getComponentsInChildren<C extends NodeComponent>(type: ComponentClass<C>): C[] {
    const found: C[] = []
    this.collect(type, found)
    return found
  }

  removeComponent(component: NodeComponent): void {
    if (component.node === this) component.destroy()
  }

  engDropComponent(component: NodeComponent): void {
    const at = this.components.indexOf(component)
    if (at >= 0) this.components.splice(at, 1)
  }

  // --- events

  override on(type: string, fn: Listener, owner?: object, capture = false): void {
    if (!this.valid) return
    if (capture) {
      this.capture ??= new GuardedEmitter()
      this.capture.on(type, fn, owner)
    } else super.on(type, fn, owner)
    if (isRawInput(type)) this.enterTouchNodes()
  }

  override once(type: string, fn: Listener, owner?: object): void {
    if (!this.valid) return
    super.once(type, fn, owner)
    if (isRawInput(type)) this.enterTouchNodes()
  }

  override off(type: string, fn?: Listener | null, owner?: object): void {
    super.off(type, fn, owner)
    this.capture?.off(type, fn, owner)
  }

  override offOwner(owner: object): void {
    super.offOwner(owner)
    this.capture?.offOwner(owner)
  }

  override offAll(): void {
    super.offAll()
    this.capture?.offAll()
  }

  override has(type: string): boolean {
    return super.has(type) || (this.capture?.has(type) ?? false)
  }

  /** Calls this node's listeners only; nothing bubbles. */
  override emit(type: string, ...args: unknown[]): void {
    if (!this.valid) return
    this.capture?.emit(type, ...args)
    super.emit(type, ...args)
  }

  /** Calls the capture listeners of the parents from the root down, this node's listeners, then the parents' listeners if it bubbles. */
  dispatchEvent(type: string, bubbles: boolean, ...args: unknown[]): void {
    const above: SceneNode[] = []
    for (let node = this._parent; node; node = node._parent) above.push(node)
    for (let i = above.length - 1; i >= 0; i--) above[i].engEmitCapture(type, args)
    this.emit(type, ...args)
    if (bubbles) for (const node of above) node.engEmitBubble(type, args)
  }

  engEmitCapture(type: string, args: unknown[]): void {
    if (this.valid) this.capture?.emit(type, ...args)
  }

  engEmitBubble(type: string, args: unknown[]): void {
    if (this.valid) super.emit(type, ...args)
  }

  // --- space

  /** `out` is filled and returned; without it a new point is made. */
  toWorld(x: number, y: number, out: Vec2 = { x: 0, y: 0 }): Vec2 {
    return this.engWorld().apply(x, y, out)
  }

  toLocal(worldX: number, worldY: number, out: Vec2 = { x: 0, y: 0 }): Vec2 {
    const m = this.engWorld()
    const det = m.a * m.d - m.b * m.c
    const dx = worldX - m.tx
    const dy = worldY - m.ty
    // A node with scale 0 has no inverse transform; the origin avoids infinite numbers.
    out.x = det === 0 ? 0 : (m.d * dx - m.c * dy) / det
    out.y = det === 0 ? 0 : (m.a * dy - m.b * dx) / det
    return out
  }

  /** Whether the node is shrunk to nothing, so that no point can be converted back and none lies inside. */
  get engIsFlat(): boolean {
    const m = this.engWorld()
    return m.a * m.d === m.b * m.c
  }

  /** Whether the point lies inside the node's box and inside every mask above it. */
  hits(worldX: number, worldY: number): boolean {
    if (!this.valid || !this.containsPoint(worldX, worldY)) return false
    for (let node: SceneNode | null = this; node; node = node._parent) {
      if (node.engMask && !node.engMask.engShows(worldX, worldY)) return false
    }
    return true
  }

  // --- for the engine

  /** The scene's root: from here on its subtree is active. */
  engEnterScene(): void {
    this.isSceneRoot = true
    this.refreshLive()
  }

  /** World matrix, y up, with its origin at the anchor point. Read it at once and don't change it: the next move reuses the record. */
  engWorld(): Matrix {
    if (this.checkedVersion !== treeVersion) this.refreshWorld()
    return this.world as Matrix
  }

  private refreshWorld(): void {
    const outer = this._parent ? this._parent.engWorld() : IDENTITY
    const parentVersion = this._parent ? this._parent.worldVersion : 0
    this.checkedVersion = treeVersion
    if (!this.isMoved && parentVersion === this.parentVersion) return
    this.world ??= new Matrix()
    this.world.multiply(outer, local.compose(this._x, this._y, this._angle, this._scaleX, this._scaleY))
    this.isMoved = false
    this.parentVersion = parentVersion
    this.worldVersion = ++lastWorldVersion
  }

  private pushTransform(): void {
    this.isMoved = true
    treeVersion++
    if (this.engDraw) this.engDraw.setTransform(this._x, this._y, this._angle, this._scaleX, this._scaleY)
  }

  private containsPoint(worldX: number, worldY: number): boolean {
    if (this.engIsFlat) return false
    const { x, y } = this.toLocal(worldX, worldY, point)
    if (this._width > 0 && this._height > 0) {
      const left = -this._anchorX * this._width
      const bottom = -this._anchorY * this._height
      return x >= left && x <= left + this._width && y >= bottom && y <= bottom + this._height
    }
    const box = this.engHitBox
    return box !== null && x >= box.x && x <= box.x + box.width && y >= box.y && y <= box.y + box.height
  }

  private leaveParent(): void {
    const parent = this._parent
    if (!parent) return
    parent._children.splice(parent._children.indexOf(this), 1)
    this._parent = null
    treeVersion++
    if (parent.engDraw && this.engDraw) parent.engDraw.remove(this.engDraw)
  }

  /** Updates whether the nodes of the subtree are active, then tells their components. */
  private refreshLive(): void {
    const from = activityChanges.length
    this.updateLive()
    const to = activityChanges.length
    // A component's hook may change the activity again, so each component reads the present state.
    for (let i = from; i < to; i++) activityChanges[i].engRefresh()
    activityChanges.length = from
  }

  private updateLive(): void {
    const live = this.valid && this._active && (this._parent ? this._parent.isLive : this.isSceneRoot)
    if (live === this.isLive) return
    this.isLive = live
    if (this.hearsTouches) {
      if (live) touchNodes.add(this)
      else touchNodes.delete(this)
    }
    for (const component of this.components) activityChanges.push(component)
    for (const child of this._children) child.updateLive()
  }

  private enterTouchNodes(): void {
    this.hearsTouches = true
    if (this.isLive) touchNodes.add(this)
  }

  private cleanUp(): void {
    this.offAll()
    stopTweensOf(this)
    for (const child of this._children) child.cleanUp()
  }

  private invalidate(): void {
    this.valid = false
    for (const child of this._children) child.invalidate()
  }

  /** Top down: the components of a node go before its children. */
  private release(): void {
    for (const component of [...this.components]) component.destroy()
    const children = this._children
    this._children = NO_CHILDREN
    for (const child of children) {
      child._parent = null
      child.release()
    }
    touchNodes.delete(this)
    separateNodes.delete(this)
    this.engDraw?.destroy()
    this.engDraw = null
    this.engRenderable = null
    this._x = this._y = this._width = this._height = 0
    this.pushTransform()
  }

  private collect<C extends NodeComponent>(type: ComponentClass<C>, found: C[]): void {
    for (const component of this.components) if (component instanceof type) found.push(component)
    for (const child of this._children) child.collect(type, found)
  }

  private create(type: (new () => NodeComponent) | string): NodeComponent {
    const cls = typeof type === 'string' ? classNamed(type) : type
    if (cls?.prototype instanceof NodeComponent) return new (cls as new () => NodeComponent)()
    reportError(new Error(`no component class "${type}"`))
    return new MissingComponent()
  }
}
