import { RectMask } from '#platform/engine/render/RectMask'
import { SceneNode } from '#platform/engine/SceneNode'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { ScrollData } from '#platform/ui/format'
import { uiMotion } from '#platform/ui/frame'
import { ScrollBar } from '#platform/ui/ScrollBar'
import { ScrollPages } from '#platform/ui/ScrollPages'
import { ScrollTouch } from '#platform/ui/ScrollTouch'
import { modulo, ScrollAxis } from '#platform/util/ScrollAxis'

/** How often a scroll target is computed again because rows on the way turned out to have another size. */
const MAX_PASSES = 10

/** Implemented by owners that make rows only when they are in view. */
export interface ScrollGuide {
  /**
   * Called after each scrolling, before the listeners. `keepsView`: the scrolling goes on, so what is in view has to
   * stay in place if rows before it turn out to have another size.
   */
  moved(keepsView: boolean): void
  /** The begin of the row nearest to that position. */
  snap(at: number): number
}

/** Units per second. A touch on slower content counts as a touch on a row, not as a stop. */
const FAST_SPEED = 100
/** With this scroll step, the units of a mouse wheel are used without a factor. */
const DEFAULT_STEP = 25
/** A notch of a wheel can bring many events, and a trackpad goes on sending them by itself. With shorter pauses they are one pull. */
const WHEEL_PAUSE_MS = 200

type Reach = 'start' | 'middle' | 'end'

const REACHED = { start: FuiEvents.REACHED_START, middle: FuiEvents.REACHED_MIDDLE, end: FuiEvents.REACHED_END }

/** Scrolls the content of a component. Its events are sent by that component. */
export class FuiScrollPane {
  /** Units that `scrollUp` and the like scroll. */
  scrollStep: number
  touchEnabled: boolean
  wheelEnabled: boolean
  inertia: boolean
  bounceBack: boolean
  snapToItem: boolean
  pageMode: boolean
  /**
   * Limits for lists with few items that loop: dragging and flinging keep (position + `_spotOffset`) modulo `_norm`
   * between `_boundsMin` and `_boundsMax`.
   */
  _spotOffset?: number
  _boundsMin?: number
  _boundsMax?: number
  _norm?: number
  /** A position up to this far beyond `_boundsMax` returns to that; one farther away goes to `_boundsMin`. */
  _maxSensitive?: number

  fuiGuide: ScrollGuide | null = null

  /** When a wheel was last turned on at the end. */
  private wheelPulledAt = Number.NEGATIVE_INFINITY
  private zoom = 1

  readonly fuiX = new ScrollAxis()
  readonly fuiY = new ScrollAxis()
  private readonly clip: RectMask
  private readonly content = new SceneNode('content')
  private readonly bars: ScrollBar[] = []
  private readonly touch: ScrollTouch
  private readonly pages: ScrollPages
  private isMoving = false
  /** Moving because the player flung it, not because of code. */
  private isFlung = false
  private reached: Reach = 'start'

  constructor(
    readonly owner: FuiComponent,
    data: ScrollData,
  ) {
    this.fuiX.on = data.axis !== 'y'
    this.fuiY.on = data.axis !== 'x'
    this.scrollStep = data.step ?? 25
    this.touchEnabled = data.touch ?? true
    this.wheelEnabled = data.wheel ?? true
    this.inertia = data.inertia ?? true
    this.bounceBack = data.bounce ?? true
    this.snapToItem = data.snap ?? false
    this.pageMode = data.pages !== undefined
    this.pages = new ScrollPages(this, typeof data.pages === 'string' ? data.pages : '')

    const frame = owner.fuiFrameNode()
    this.clip = frame.addComponent(RectMask)
    this.content.setAnchor(0, 1)
    frame.addChild(this.content)
    owner.fuiHangChildrenIn(this.content)
    if (data.bars !== 'none') {
      if (this.fuiY.on) this.bars.push(new ScrollBar(owner, this.fuiY, true, data.bars === 'always'))
      if (this.fuiX.on) this.bars.push(new ScrollBar(owner, this.fuiX, false, data.bars === 'always'))
    }
    this.touch = new ScrollTouch(this)
    this.fuiMain.limit = (at) => this.limit(at)
    this.fuiViewChanged()
  }

  get direction(): 'horizontal' | 'vertical' | 'both' {
    if (this.fuiX.on && this.fuiY.on) return 'both'
    return this.fuiX.on ? 'horizontal' : 'vertical'
  }

  /** The main scroll direction, for everything that can only have one. */
  get fuiMain(): ScrollAxis {
    return this.fuiY.on ? this.fuiY : this.fuiX
  }

  // --- where it stands

  get posX(): number {
    return this.fuiX.clamp(this.fuiX.at)
  }

  set posX(value: number) {
    this.jump(value, this.fuiY.at)
  }

  get posY(): number {
    return this.fuiY.clamp(this.fuiY.at)
  }

  set posY(value: number) {
    this.jump(this.fuiX.at, value)
  }

  /** 0 to 1. */
  get percY(): number {
    this.owner.ensureSize()
    return this.fuiY.overlap > 0 ? this.posY / this.fuiY.overlap : 0
  }

  set percY(value: number) {
    this.owner.ensureSize()
    this.posY = value * this.fuiY.overlap
  }

  get viewWidth(): number {
    return this.fuiX.view
  }

  get viewHeight(): number {
    return this.fuiY.view
  }

  get contentWidth(): number {
    this.owner.ensureSize()
    return this.fuiX.content
  }

  get contentHeight(): number {
    this.owner.ensureSize()
    return this.fuiY.content
  }

  get atLeft(): boolean {
    return this.posX <= 0
  }

  get atRight(): boolean {
    this.owner.ensureSize()
    return this.posX >= this.fuiX.overlap
  }

  get atTop(): boolean {
    return this.posY <= 0
  }

  get atBottom(): boolean {
    this.owner.ensureSize()
    return this.posY >= this.fuiY.overlap
  }

  // --- by code

  scrollToTop(animated = false): void {
    this.fuiScroll(null, () => 0, animated)
  }

  scrollToBottom(animated = false): void {
    this.fuiScroll(null, () => this.fuiY.overlap, animated)
  }

  scrollToLeft(animated = false): void {
    this.fuiScroll(() => 0, null, animated)
  }

  scrollToRight(animated = false): void {
    this.fuiScroll(() => this.fuiX.overlap, null, animated)
  }

  scrollUp(steps = 1, animated = false): void {
    this.scrollDown(-steps, animated)
  }

  scrollDown(steps = 1, animated = false): void {
    const to = this.fuiY.at + steps * this.scrollStep
    this.fuiScroll(null, () => to, animated)
  }

  scrollLeft(steps = 1, animated = false): void {
    this.scrollRight(-steps, animated)
  }

  scrollRight(steps = 1, animated = false): void {
    const to = this.fuiX.at + steps * this.scrollStep
    this.fuiScroll(() => to, null, animated)
  }

  /** Stops all movement at the present position. */
  stop(): void {
    this.touch.letGo()
    this.fuiHalt()
    this.moveTo(this.fuiX.clamp(this.fuiX.at), this.fuiY.clamp(this.fuiY.at))
  }

  /**
   * Scrolls to the positions that the functions return; null leaves that axis alone. They are called again until all
   * rows on the way have been measured.
   */
  fuiScroll(x: (() => number) | null, y: (() => number) | null, animated: boolean): void {
    this.owner.ensureSize()
    const wasMoving = this.isMoving
    this.fuiHalt()
    if (animated) {
      if (x) this.fuiX.glideTo(x)
      if (y) this.fuiY.glideTo(y)
      if (this.fuiX.isGliding || this.fuiY.isGliding) this.startMoving()
      else if (wasMoving) this.finishMoving()
      return
    }
    for (let pass = 0; pass < MAX_PASSES; pass++) {
      const toX = x ? this.fuiX.clamp(x()) : this.fuiX.at
      const toY = y ? this.fuiY.clamp(y()) : this.fuiY.at
      if (toX === this.fuiX.at && toY === this.fuiY.at) return
      this.jump(toX, toY)
    }
  }

  private jump(x: number, y: number): void {
    this.owner.ensureSize()
    this.fuiHalt()
    this.moveTo(this.fuiX.clamp(x), this.fuiY.clamp(y))
    this.touch.restartDrag()
  }

  get pageIndex(): number {
    return this.pages.index
  }

  set pageIndex(value: number) {
    const to = value * this.fuiMain.view
    if (this.fuiMain === this.fuiY) this.posY = to
    else this.posX = to
  }

  /** A controller that shows the same page as the pane. */
  get pageController(): FuiController | null {
    return this.pages.controller
  }

  set pageController(value: FuiController | null) {
    this.pages.controller = value
  }

  // --- sizes

  /** Called when the owner's size or margins have changed. */
  fuiViewChanged(): void {
    const [left, top, right, bottom] = this.owner.fuiMargins
    const width = Math.max(0, this.owner.width - left - right)
    const height = Math.max(0, this.owner.height - top - bottom)
    this.clip.setSize(width, height)
    this.fuiX.view = width / this.zoom
    this.fuiY.view = height / this.zoom
    this.keepInside()
  }

  /** The factor by which the content is enlarged. All positions and lengths of the pane are in the content's own units. */
  get fuiZoom(): number {
    return this.zoom
  }

  set fuiZoom(zoom: number) {
    if (zoom === this.zoom) return
    this.zoom = zoom
    this.content.setScale(zoom, zoom)
    this.fuiViewChanged()
  }

  /** Called by the owner's layout. `ring`: the length after which a looping content repeats; 0 if it doesn't loop. */
  fuiSetContentSize(width: number, height: number, ring = 0): void {
    if (width === this.fuiX.content && height === this.fuiY.content && ring === this.fuiMain.roundLength) return
    this.fuiX.content = width
    this.fuiY.content = height
    this.fuiMain.roundLength = ring
    this.keepInside()
  }

  /** Called when something before the view has changed its size: scrolls along, so that what is in view stays in place. */
  fuiShift(x: number, y: number): void {
    if (x !== 0) this.fuiX.shift(x)
    if (y !== 0) this.fuiY.shift(y)
    this.place()
  }

  private keepInside(): void {
    if (this.touch.scrolls || this.isMoving) {
      this.fuiX.keepInside()
      this.fuiY.keepInside()
      this.place()
    } else this.moveTo(this.fuiX.clamp(this.fuiX.at), this.fuiY.clamp(this.fuiY.at))
    if (this.fuiX.overlap === 0 && this.fuiY.overlap === 0) this.reached = 'start'
    this.tellPage()
  }

  // --- moving

  private moveTo(x: number, y: number): void {
    const isNew = x !== this.fuiX.at || y !== this.fuiY.at
    this.fuiX.at = x
    this.fuiY.at = y
    if (isNew) this.moved(false)
    else this.updateBars()
  }

  private moved(keepsView: boolean): void {
    this.place()
    this.fuiGuide?.moved(keepsView)
    this.owner.fuiNotify(FuiEvents.SCROLL)
    this.tellReached()
    this.tellPage()
  }

  private place(): void {
    this.content.setPosition(-this.fuiX.at * this.zoom || 0, this.fuiY.at * this.zoom)
    this.updateBars()
  }

  private updateBars(): void {
    for (const bar of this.bars) bar.update()
  }

  private tellReached(): void {
    const { at, overlap, roundLength: ring } = this.fuiMain
    if (ring > 0 || overlap === 0) return
    const reached = at <= 0 ? 'start' : at >= overlap ? 'end' : 'middle'
    if (reached === this.reached) return
    this.reached = reached
    this.owner.fuiNotify(REACHED[reached])
  }

  fuiHalt(): void {
    this.fuiX.stop()
    this.fuiY.stop()
    this.isMoving = false
    this.isFlung = false
    uiMotion.remove(this.step, this)
  }

  private startMoving(): void {
    this.isMoving = true
    uiMotion.add(this.step, this)
  }

  private tellPage(): void {
    if (this.pageMode && !this.touch.scrolls && !this.isMoving) this.pages.tell()
  }

  private step(dt: number): void {
    const movedX = this.fuiX.step(dt)
    const movedY = this.fuiY.step(dt)
    if (movedX || movedY) this.moved(true)
    if (this.isMoving && !this.fuiX.isGliding && !this.fuiY.isGliding) this.finishMoving()
  }

  private finishMoving(): void {
    const isThrown = this.isFlung
    this.fuiHalt()
    // Rows that were measured on the way may have moved the row at which the fling was to end.
    if (isThrown && this.snapToItem && this.fling(0, 0)) return
    this.tellPage()
    this.owner.fuiNotify(FuiEvents.SCROLL_END)
  }

  // --- by finger and wheel

  get fuiIsMoving(): boolean {
    return this.isMoving
  }

  /** True while it moves fast after a fling. */
  get fuiIsFast(): boolean {
    return this.isFlung && Math.max(this.fuiX.glideSpeed, this.fuiY.glideSpeed) > FAST_SPEED
  }

  fuiGrab(x: number, y: number, time: number): void {
    this.fuiX.grab(x / this.zoom, time)
    this.fuiY.grab(y / this.zoom, time)
    this.pages.grab()
  }

  fuiDrag(x: number, y: number, time: number): void {
    if (this.fuiX.movable) this.fuiX.drag(x / this.zoom, time, this.bounceBack)
    if (this.fuiY.movable) this.fuiY.drag(y / this.zoom, time, this.bounceBack)
    this.moved(true)
  }

  /** `time`: when the finger went up; null if it only stopped a movement. */
  fuiRelease(time: number | null): void {
    if (time !== null && this.fuiMain.isPulledBeyondEnd) this.owner.fuiNotify(FuiEvents.PULL_UP_RELEASE)
    const isThrow = time !== null && (this.inertia || this.pageMode)
    const glides = this.fling(isThrow ? this.fuiX.speedAt(time) : 0, isThrow ? this.fuiY.speedAt(time) : 0)
    this.pages.letGo()
    if (!glides) this.finishMoving()
  }

  /** Starts moving at that speed. False if nothing has to move. */
  private fling(speedX: number, speedY: number): boolean {
    this.fuiX.release(speedX, this.bounceBack, (at) => this.restPosition(this.fuiX, at))
    this.fuiY.release(speedY, this.bounceBack, (at) => this.restPosition(this.fuiY, at))
    if (!this.fuiX.isGliding && !this.fuiY.isGliding) return false
    this.startMoving()
    this.isFlung = true
    return true
  }

  /** The position where a movement that would end at `at` stops, considering pages and rows. */
  private restPosition(axis: ScrollAxis, at: number): number {
    if (this.pageMode && axis === this.fuiMain) return axis.clamp(this.pages.restPosition(at))
    if (!this.snapToItem || !axis.movable) return at
    const start = this.fuiGuide ? this.fuiGuide.snap(at) : nearestChild(this.owner, at, axis === this.fuiY)
    if (axis.roundLength > 0) return start
    return Math.abs(axis.overlap - at) < Math.abs(start - at) ? axis.overlap : axis.clamp(start)
  }

  /** Scrolls by a mouse wheel. False if the pane can't scroll that way. */
  fuiRoll(delta: number): boolean {
    const axis = this.fuiMain
    const way = (delta * this.scrollStep) / DEFAULT_STEP
    const free = axis.clamp(axis.at + way)
    if (!axis.movable || free === axis.at) {
      if (axis.movable && way > 0) this.pullByWheel()
      return false
    }
    if (this.pageMode || this.snapToItem) {
      const to = this.nextStop(axis, way)
      this.fuiScroll(axis === this.fuiX ? () => to : null, axis === this.fuiY ? () => to : null, true)
    } else {
      this.fuiHalt()
      axis.at = free
      this.moved(true)
    }
    return true
  }

  /** Asks for more, as a finger does that pulls beyond the end and lets go. */
  private pullByWheel(): void {
    const isNewPull = now() - this.wheelPulledAt > WHEEL_PAUSE_MS
    this.wheelPulledAt = now()
    if (isNewPull) this.owner.fuiNotify(FuiEvents.PULL_UP_RELEASE)
  }

  /** The next page or row in that direction. */
  private nextStop(axis: ScrollAxis, way: number): number {
    if (this.pageMode) return (this.pageIndex + Math.sign(way)) * axis.view
    for (let far = way; Math.abs(far) <= axis.view; far += way) {
      const rest = this.restPosition(axis, axis.at + far)
      if ((rest - axis.at) * way > 0) return rest
    }
    return axis.at + way
  }

  /** Applies the limits of a short looping list. */
  private limit(at: number): number {
    const { _norm: norm = 0, _boundsMin: min = 0, _boundsMax: max = 0 } = this
    if (!(norm > 0)) return at
    const value = at + (this._spotOffset ?? 0)
    if (modulo(value - min, norm) <= modulo(max - min, norm)) return at
    const past = modulo(value - max, norm)
    const before = modulo(min - value, norm)
    // In a loop with only one filler row, a position behind the last item is also just before the first one, so the nearer limit counts.
    return this.fuiMain.clamp(past <= Math.min(before, this._maxSensitive ?? 0) ? at - past : at + before)
  }

  dispose(): void {
    this.touch.letGo()
    this.fuiHalt()
    this.pageController = null
  }
}

function nearestChild(owner: FuiComponent, at: number, isVertical: boolean): number {
  let nearest = 0
  for (const child of owner.children) {
    const start = isVertical ? child.fuiTop : child.fuiLeft
    if (child.fuiShown && Math.abs(start - at) < Math.abs(nearest - at)) nearest = start
  }
  return nearest
}
