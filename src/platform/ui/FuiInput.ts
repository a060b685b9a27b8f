import { ports } from '#platform/engine/current'
import type { RawTouch, TouchSink } from '#platform/engine/input'
import { input } from '#platform/engine/input'
import type { SceneNode } from '#platform/engine/SceneNode'
import { view } from '#platform/engine/view'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEventInfo } from '#platform/ui/FuiEvent'
import { FuiEvent, FuiEvents } from '#platform/ui/FuiEvent'
import { FuiObject } from '#platform/ui/FuiObject'
import { FuiRichText } from '#platform/ui/FuiRichText'
import type { FuiRoot } from '#platform/ui/FuiRoot'
import { hearsTaps, SecondTap } from '#platform/ui/SecondTap'
import type { Vec2 } from '#platform/util/geometry'

/** Units that a finger may move before a drag begins, so that a tap moves nothing. */
const DRAG_START = 5

/** The objects under a pointer, the deepest one first. */
interface Hover {
  chain: FuiObject[]
}

interface Drag {
  readonly object: FuiObject
  /** Where the finger was when the object began to move; before that, where it went down. */
  from: Vec2
  /** The object's position at that moment; null until it moves. */
  origin: Vec2 | null
}

type TouchPlace = Pick<RawTouch, 'id' | 'x' | 'y' | 'time'>

/** One touch of a finger or mouse button, from its begin to its end. */
interface Press extends FuiEventInfo {
  readonly id: number
  readonly button: number
  /** Screen point, y down. */
  readonly pos: Vec2
  touch: RawTouch
  readonly hover: Hover
  /** The deepest object under the finger when the touch began. */
  readonly startTarget: FuiObject
  /** Whether anything under the finger reacts to taps; nothing does while a window closes or something loads. */
  readonly isHeard: boolean
  /** From `startTarget` up to the root. Objects that get no more of the touch are removed. Empty if the touch can only scroll. */
  chain: FuiObject[]
  /** Objects that have captured the touch: they get its moves and end wherever the finger is. */
  monitors: FuiObject[]
  clicks: boolean
  drag: Drag | null
  /** True while an object follows this finger, so no scroll pane may scroll by it. */
  isKept: boolean
  /** The component that scrolls by this touch. Objects inside it get no more events of the touch. */
  scroller: FuiObject | null
}

function placeOf({ x, y }: TouchPlace): Vec2 {
  return { x, y: view.size.height - y }
}

/** Turns the engine's raw touches into the UI's events: touches, clicks, roll-overs and drags. */
export class FuiInput implements TouchSink {
  private readonly presses = new Map<number, Press>()
  private readonly mouse: Hover = { chain: [] }
  private readonly secondTap = new SecondTap((pos) => this.objectAt(pos))

  constructor(private readonly root: FuiRoot) {}

  get rootNode(): SceneNode {
    return this.root.node
  }

  /** False once the root has been destroyed, which a click handler may do. */
  get isValid(): boolean {
    return this.root.node.isValid
  }

  /** The finger's position on the screen, y down; without an id that of the newest finger. Works even while the root takes no touches. */
  touchPosition(id?: number, out: Vec2 = { x: 0, y: 0 }): Vec2 {
    const point = input.position(id)
    if (!point) return out
    out.x = point.x
    out.y = view.size.height - point.y
    return out
  }

  /** Suppresses the click of this touch. Its other events still come. */
  cancelClick(id: number): void {
    const press = this.presses.get(id)
    if (press) press.clicks = false
  }

  /**
   * Called when `scroller` begins to scroll by this touch. Everything inside it gets a cancel event and nothing more of
   * the touch, and there is no click. Returns false if another object already follows the finger; the component then
   * mustn't scroll.
   */
  fuiTakeTouch(id: number, scroller: FuiObject): boolean {
    const press = this.presses.get(id)
    if (!press || press.isKept) return false
    press.isKept = true
    press.scroller = scroller
    press.clicks = false
    const above = Math.max(0, press.chain.indexOf(scroller))
    const inside = new Set(press.chain.splice(0, above))
    for (const object of press.monitors) if (object !== scroller && object.isWithin(scroller)) inside.add(object)
    this.lose(press, inside)
    if (!press.monitors.includes(scroller)) press.monitors.push(scroller)
    input.cancelInside(id, scroller.node)
    return true
  }

  /** Called by an object that follows the finger by itself. No scroll pane scrolls by this touch then. */
  fuiKeepTouch(id: number): void {
    const press = this.presses.get(id)
    if (press) press.isKept = true
  }

  /** Whether the touch goes nowhere, because it is the second one of a double tap and something new lies there. */
  fuiIsStray(touch: TouchPlace, hit: FuiObject): boolean {
    return this.secondTap.isStray(touch.id, placeOf(touch), touch.time, hit)
  }

  /** Moves the object with the finger once that has gone far enough. */
  fuiDragBy(id: number, object: FuiObject): void {
    const press = this.presses.get(id)
    if (press) press.drag = { object, from: { ...press.pos }, origin: null }
  }

  /** Called each frame: objects that were hidden, removed or made untouchable under a finger get a cancel event. */
  fuiCheckPresses(): void {
    this.secondTap.watch()
    for (const press of this.presses.values()) this.dropLost(press)
  }

  // --- what the engine calls, with world points, y up

  hit(x: number, y: number): SceneNode | null {
    return this.root.fuiHit(x, view.size.height - y)?.node ?? null
  }

  down(touch: RawTouch, target: SceneNode | null): boolean {
    const begun = this.objectOf(target)
    if (this.root.touchable && this.fuiIsStray(touch, begun)) {
      this.letScroll(touch, begun)
      // Stopped, so that it doesn't close tips that the first tap has opened.
      return true
    }
    // A battle's own controls have taken it already, and may have opened a window.
    const tapped = target ? begun : this.objectOf(touch.target)
    this.secondTap.begin(touch.id, placeOf(touch), touch.time, tapped)
    if (!this.root.touchable) return false
    const chain = begun.fuiChain()
    const press = this.press(touch, begun, { chain, isHeard: tapped !== begun || chain.some(hearsTaps), clicks: touch.button === 0 })
    this.root.fuiPopups.touched(begun)
    const handle = press.chain.find((object) => object.draggable)
    if (handle) this.fuiDragBy(press.id, handle)
    const event = this.bubble(FuiEvents.TOUCH_BEGIN, press.chain, press)
    press.monitors.push(...event.fuiCaptors)
    return event.fuiStopped
  }

  move(touch: RawTouch): boolean {
    const press = this.follow(touch)
    if (!press) return false
    const event = this.bubble(FuiEvents.TOUCH_MOVE, press.chain, press)
    for (const object of [...press.monitors]) if (!press.chain.includes(object)) this.send(FuiEvents.TOUCH_MOVE, object, press)
    // While a list scrolls, the objects that pass under the finger get no roll-overs.
    this.rollTo(press.hover, press.scroller ?? this.objectAt(press.pos), press)
    return event.fuiStopped
  }

  up(touch: RawTouch): boolean {
    const press = this.follow(touch)
    if (!press) {
      this.secondTap.end(touch.id, placeOf(touch), touch.time, true)
      return false
    }
    const target = this.objectAt(press.pos)
    const chain = press.chain.length > 0 ? target.fuiChain() : []
    const released = press.scroller ? chain.slice(Math.max(0, chain.indexOf(press.scroller))) : chain
    for (const object of press.monitors) if (!released.includes(object)) this.send(FuiEvents.TOUCH_END, object, press)
    this.followLink(press, target)
    const event = this.bubble(FuiEvents.TOUCH_END, released, press)
    for (const object of press.chain) {
      if (!press.monitors.includes(object) && !released.includes(object)) this.send(FuiEvents.TOUCH_CANCEL, object, press)
    }
    const clicked = this.clicked(press, released)
    const isStray = clicked !== null && this.fuiIsStray(touch, clicked)
    this.secondTap.end(touch.id, press.pos, touch.time, press.isHeard && press.clicks && !isStray)
    if (clicked && !isStray) this.bubble(FuiEvents.CLICK, clicked.fuiChain(), press)
    this.forget(press, target)
    return event.fuiStopped
  }

  cancel(touch: RawTouch): boolean {
    const press = this.presses.get(touch.id)
    // A tap that hides what it hits ends so.
    this.secondTap.end(touch.id, placeOf(touch), ports().clock.now(), press?.clicks ?? true)
    if (!press) return false
    press.touch = touch
    this.lose(press, new Set([...press.chain.splice(0), ...press.monitors]))
    this.forget(press, null)
    return false
  }

  hover(x: number, y: number): void {
    const pos = { x, y: view.size.height - y }
    this.rollTo(this.mouse, this.root.touchable ? this.objectAt(pos) : null, { pos })
  }

  wheel(x: number, y: number, dx: number, dy: number): void {
    if (!this.root.touchable) return
    const pos = { x, y: view.size.height - y }
    this.bubble(FuiEvents.WHEEL, this.objectAt(pos).fuiChain(), { pos, wheelDelta: dy || dx })
  }

  // --- sending

  private objectOf(node: SceneNode | null): FuiObject {
    return node?.isValid && node.owner instanceof FuiObject ? node.owner : this.root
  }

  private objectAt({ x, y }: Vec2): FuiObject {
    return this.root.fuiHit(x, y) ?? this.root
  }

  /** Sends the event along the chain until a listener stops it. Listeners may change the chain meanwhile. */
  private bubble(type: string, chain: readonly FuiObject[], info: FuiEventInfo): FuiEvent {
    const event = new FuiEvent(type, chain[0] ?? this.root, info)
    for (const object of [...chain]) {
      if (event.fuiStopped) break
      if (!object.isDisposed) object.fuiEmit(type, event)
    }
    return event
  }

  /** Sends the event to one object, without bubbling. */
  private send(type: string, object: FuiObject, info: FuiEventInfo): void {
    this.bubble(type, [object], info)
  }

  // --- one touch

  private press(touch: RawTouch, startTarget: FuiObject, how: Pick<Press, 'chain' | 'isHeard' | 'clicks'>): Press {
    const { id, button } = touch
    const hover = ports().facts.isMobile ? { chain: [] } : this.mouse
    const press: Press = { id, button, pos: placeOf(touch), touch, hover, startTarget, ...how, monitors: [], drag: null, isKept: false, scroller: null }
    this.presses.set(id, press)
    return press
  }

  /** A touch that isn't meant for what has just come may still be a swipe. Only what scrolls hears of it. */
  private letScroll(touch: RawTouch, begun: FuiObject): void {
    const scrollers = begun.fuiChain().filter((object) => object instanceof FuiComponent && object.scrollPane)
    if (scrollers.length === 0) return
    const press = this.press(touch, begun, { chain: [], isHeard: false, clicks: false })
    press.monitors.push(...scrollers)
    for (const object of scrollers) this.send(FuiEvents.TOUCH_BEGIN, object, press)
  }

  /** Updates the touch's position. null if no object gets its events any more. */
  private follow(touch: RawTouch): Press | null {
    const press = this.presses.get(touch.id)
    if (!press) return null
    press.touch = touch
    press.pos.x = touch.x
    press.pos.y = view.size.height - touch.y
    this.dropLost(press)
    this.drag(press)
    return this.presses.has(touch.id) ? press : null
  }

  /** Whether the object still takes touches and still has the same parent as when the touch began. */
  private stillHears(object: FuiObject, above: FuiObject | undefined): boolean {
    return object.touchable && object.node.activeInHierarchy && (above ? object.fuiParent() === above : object === this.root)
  }

  private isLive(object: FuiObject): boolean {
    return object.fuiChain().every((one, i, chain) => this.stillHears(one, chain[i + 1]))
  }

  /** An object that has captured the touch keeps it even if its parent changes. */
  private dropLost(press: Press): void {
    const { chain, monitors } = press
    let lost = chain.length
    while (lost > 0 && this.stillHears(chain[lost - 1], chain[lost])) lost--
    if (lost === 0 && monitors.every((object) => chain.includes(object) || this.isLive(object))) return
    const left = new Set(chain.splice(0, lost))
    for (const object of monitors) {
      if (chain.includes(object)) continue
      if (this.isLive(object)) left.delete(object)
      else left.add(object)
    }
    this.lose(press, left)
    if (chain.length === 0 && press.monitors.length === 0) this.forget(press, null)
  }

  private lose(press: Press, objects: Set<FuiObject>): void {
    press.monitors = press.monitors.filter((object) => !objects.has(object))
    for (const object of objects) this.send(FuiEvents.TOUCH_CANCEL, object, press)
  }

  private drag(press: Press): void {
    const { drag, pos } = press
    if (!drag || press.scroller || drag.object.isDisposed) return
    const { object, from, origin } = drag
    if (!origin) {
      if (Math.hypot(pos.x - from.x, pos.y - from.y) <= DRAG_START) return
      drag.from = { ...pos }
      drag.origin = { x: object.x, y: object.y }
      press.isKept = true
      press.clicks = false
      return
    }
    // Measured from the start of the drag. Otherwise a listener that keeps the object within limits would shift it against the finger.
    const around = object.fuiParent()
    const a = around ? around.globalToLocal(from.x, from.y) : from
    const b = around ? around.globalToLocal(pos.x, pos.y) : pos
    object.setPosition(origin.x + b.x - a.x, origin.y + b.y - a.y)
  }

  private followLink(press: Press, target: FuiObject): void {
    if (!press.clicks || target !== press.startTarget || !(target instanceof FuiRichText)) return
    const link = target.fuiLinkAt(press.pos.x, press.pos.y)
    if (link !== null) this.bubble(FuiEvents.LINK, target.fuiChain(), { ...press, detail: link })
  }

  /**
   * The object that is clicked: where the touch began, if it ended on that object or inside it. If it ended on another
   * part of the same button, the button.
   */
  private clicked(press: Press, released: readonly FuiObject[]): FuiObject | null {
    if (!press.clicks) return null
    const stayed = press.chain.filter((object) => released.includes(object))
    const clicked = stayed[0] === press.startTarget ? press.startTarget : stayed.find((object) => object instanceof FuiButton)
    return clicked && this.isLive(clicked) ? clicked : null
  }

  private forget(press: Press, target: FuiObject | null): void {
    this.presses.delete(press.id)
    if (!this.isValid) return
    this.root.fuiPopups.released()
    this.rollTo(press.hover, ports().facts.isMobile ? null : target, press)
  }

  private rollTo(hover: Hover, target: FuiObject | null, info: FuiEventInfo): void {
    if (!this.isValid || (hover.chain[0] ?? null) === target) return
    const before = hover.chain
    const after = target ? target.fuiChain() : []
    hover.chain = after
    const shared = before.find((object) => after.includes(object))
    const upToShared = (chain: FuiObject[]) => (shared ? chain.slice(0, chain.indexOf(shared)) : chain)
    for (const object of upToShared(before)) {
      if (object.node.activeInHierarchy) this.send(FuiEvents.ROLL_OUT, object, info)
      // A hidden button gets no roll-out event, but must not look hovered when it is shown again.
      else if (object instanceof FuiButton) object.fuiHover(false)
    }
    for (const object of upToShared(after)) if (object.node.activeInHierarchy) this.send(FuiEvents.ROLL_OVER, object, info)
  }
}
