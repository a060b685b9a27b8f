import { ports } from '#platform/engine/current'
import type { RawTouch, TouchSink } from '#platform/engine/input'
import { input } from '#platform/engine/input'
import type { SceneNode } from '#platform/engine/SceneNode'
import { view } from '#platform/engine/view'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiEventInfo } from '#platform/ui/FuiEvent'
import { FuiEvent, FuiEvents } from '#platform/ui/FuiEvent'
import { FuiObject } from '#platform/ui/FuiObject'
import { FuiRichText } from '#platform/ui/FuiRichText'
import type { FuiRoot } from '#platform/ui/FuiRoot'
import type { Vec2 } from '#platform/util/geometry'

/** A drag begins when the finger has gone this far, so that a tap moves nothing. */
const DRAG_START = 5

/** What lies under a pointer, the deepest object first. */
interface Hover {
  chain: FuiObject[]
}

interface Drag {
  readonly object: FuiObject
  /** Where the finger was when the object began to move; until then, where it went down. */
  from: Vec2
  /** The object's place at that time; null until it moves. */
  origin: Vec2 | null
}

/** A press of a finger or mouse button, from its begin to its end. */
interface Press extends FuiEventInfo {
  readonly id: number
  readonly button: number
  /** Screen point, y down. */
  readonly pos: Vec2
  touch: RawTouch
  readonly hover: Hover
  /** The deepest object under the finger at the begin. */
  readonly begun: FuiObject
  /** From `begun` up to the root; objects that lose the touch leave the list. */
  chain: FuiObject[]
  /** Objects that hear moves and the end wherever the finger is. */
  monitors: FuiObject[]
  clicks: boolean
  drag: Drag | null
  /** Something moves by this touch: no scroll pane may take it any more. */
  kept: boolean
  /** The component that scrolls by this touch: objects inside it hear no more of the touch. */
  scroller: FuiObject | null
}

function chainOf(object: FuiObject): FuiObject[] {
  const chain: FuiObject[] = []
  for (let one: FuiObject | null = object; one; one = one.fuiParent()) chain.push(one)
  return chain
}

/** Makes the UI's touches, clicks, roll-overs and drags out of the engine's raw touches. */
export class FuiInput implements TouchSink {
  private readonly presses = new Map<number, Press>()
  private readonly mouse: Hover = { chain: [] }

  constructor(private readonly root: FuiRoot) {}

  get rootNode(): SceneNode {
    return this.root.node
  }

  /** false once the root is gone; a click may tear the scene down. */
  get isValid(): boolean {
    return this.root.node.isValid
  }

  /** Screen point, y down, also while the root takes no touches; the latest finger by default. */
  touchPosition(id?: number, out: Vec2 = { x: 0, y: 0 }): Vec2 {
    const point = input.position(id)
    if (!point) return out
    out.x = point.x
    out.y = view.size.height - point.y
    return out
  }

  /** The touch goes on, no click follows. */
  cancelClick(id: number): void {
    const press = this.presses.get(id)
    if (press) press.clicks = false
  }

  /**
   * `scroller` begins to scroll by this touch: everything inside it gets its cancel and hears no more, no click
   * follows. false: something else moves by this touch already, and the scroller has to leave it alone.
   */
  fuiTakeTouch(id: number, scroller: FuiObject): boolean {
    const press = this.presses.get(id)
    if (!press || press.kept) return false
    press.kept = true
    press.scroller = scroller
    press.clicks = false
    const above = Math.max(0, press.chain.indexOf(scroller))
    const inside = new Set(press.chain.splice(0, above))
    for (const object of press.monitors) if (object !== scroller && chainOf(object).includes(scroller)) inside.add(object)
    this.lose(press, inside)
    if (!press.monitors.includes(scroller)) press.monitors.push(scroller)
    input.cancelInside(id, scroller.node)
    return true
  }

  /** Something that follows the finger by itself has this touch: nothing scrolls by it. */
  fuiKeepTouch(id: number): void {
    const press = this.presses.get(id)
    if (press) press.kept = true
  }

  /** The object is moved with the finger once that has gone some way. */
  fuiDragBy(id: number, object: FuiObject): void {
    const press = this.presses.get(id)
    if (press) press.drag = { object, from: { ...press.pos }, origin: null }
  }

  /** Each frame: objects that were hidden, removed or switched off under a finger get their cancel. */
  fuiCheckPresses(): void {
    for (const press of this.presses.values()) this.dropLost(press)
  }

  // --- what the engine calls, with world points, y up

  hit(x: number, y: number): SceneNode | null {
    return this.root.fuiHit(x, view.size.height - y)?.node ?? null
  }

  down(touch: RawTouch, target: SceneNode | null): boolean {
    if (!this.root.touchable) return false
    const begun = target?.isValid && target.owner instanceof FuiObject ? target.owner : this.root
    const press: Press = {
      id: touch.id,
      button: touch.button,
      pos: { x: touch.x, y: view.size.height - touch.y },
      touch,
      hover: ports().facts.isMobile ? { chain: [] } : this.mouse,
      begun,
      chain: chainOf(begun),
      monitors: [],
      clicks: touch.button === 0,
      drag: null,
      kept: false,
      scroller: null,
    }
    this.presses.set(press.id, press)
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
    // Objects that slide by under a scrolling finger get no roll-overs.
    this.rollTo(press.hover, press.scroller ?? this.objectAt(press.pos), press)
    return event.fuiStopped
  }

  up(touch: RawTouch): boolean {
    const press = this.follow(touch)
    if (!press) return false
    const target = this.objectAt(press.pos)
    const chain = chainOf(target)
    const released = press.scroller ? chain.slice(Math.max(0, chain.indexOf(press.scroller))) : chain
    for (const object of press.monitors) if (!released.includes(object)) this.send(FuiEvents.TOUCH_END, object, press)
    this.followLink(press, target)
    const event = this.bubble(FuiEvents.TOUCH_END, released, press)
    for (const object of press.chain) {
      if (!press.monitors.includes(object) && !released.includes(object)) this.send(FuiEvents.TOUCH_CANCEL, object, press)
    }
    const clicked = this.clicked(press, released)
    if (clicked) this.bubble(FuiEvents.CLICK, chainOf(clicked), press)
    this.forget(press, target)
    return event.fuiStopped
  }

  cancel(touch: RawTouch): boolean {
    const press = this.presses.get(touch.id)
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
    this.bubble(FuiEvents.WHEEL, chainOf(this.objectAt(pos)), { pos, wheelDelta: dy || dx })
  }

  // --- sending

  private objectAt({ x, y }: Vec2): FuiObject {
    return this.root.fuiHit(x, y) ?? this.root
  }

  /** From the first object up, until a listener stops it. The chain may change on the way. */
  private bubble(type: string, chain: readonly FuiObject[], info: FuiEventInfo): FuiEvent {
    const event = new FuiEvent(type, chain[0] ?? this.root, info)
    for (const object of [...chain]) {
      if (event.fuiStopped) break
      if (!object.isDisposed) object.fuiEmit(type, event)
    }
    return event
  }

  /** Sends the event to this object only. */
  private send(type: string, object: FuiObject, info: FuiEventInfo): void {
    this.bubble(type, [object], info)
  }

  // --- one touch

  /** Updates the press to the finger's present place; null when nobody hears that touch any more. */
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

  /** Whether the object still takes touches and still has the parent that it had at the begin. */
  private holds(object: FuiObject, above: FuiObject | undefined): boolean {
    return object.touchable && object.node.activeInHierarchy && (above ? object.fuiParent() === above : object === this.root)
  }

  private isLive(object: FuiObject): boolean {
    return chainOf(object).every((one, i, chain) => this.holds(one, chain[i + 1]))
  }

  /** An object that captured the touch keeps it when it is only moved to another parent. */
  private dropLost(press: Press): void {
    const { chain, monitors } = press
    let lost = chain.length
    while (lost > 0 && this.holds(chain[lost - 1], chain[lost])) lost--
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
      press.kept = true
      press.clicks = false
      return
    }
    // Counted from the start of the drag, so that a listener which holds the object within bounds doesn't shift it under the finger.
    const around = object.fuiParent()
    const a = around ? around.globalToLocal(from.x, from.y) : from
    const b = around ? around.globalToLocal(pos.x, pos.y) : pos
    object.setPosition(origin.x + b.x - a.x, origin.y + b.y - a.y)
  }

  private followLink(press: Press, target: FuiObject): void {
    if (!press.clicks || target !== press.begun || !(target instanceof FuiRichText)) return
    const link = target.fuiLinkAt(press.pos.x, press.pos.y)
    if (link !== null) this.bubble(FuiEvents.LINK, chainOf(target), { ...press, detail: link })
  }

  /** The object that the touch began on when it was released there or inside; else the button that both lie in. */
  private clicked(press: Press, released: readonly FuiObject[]): FuiObject | null {
    if (!press.clicks) return null
    const stayed = press.chain.filter((object) => released.includes(object))
    const clicked = stayed[0] === press.begun ? press.begun : stayed.find((object) => object instanceof FuiButton)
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
    const after = target ? chainOf(target) : []
    hover.chain = after
    const shared = before.find((object) => after.includes(object))
    const upToShared = (chain: FuiObject[]) => (shared ? chain.slice(0, chain.indexOf(shared)) : chain)
    for (const object of upToShared(before)) {
      if (object.node.activeInHierarchy) this.send(FuiEvents.ROLL_OUT, object, info)
      // A hidden button hears no roll-out, but must not look hovered when it comes back.
      else if (object instanceof FuiButton) object.fuiHover(false)
    }
    for (const object of upToShared(after)) if (object.node.activeInHierarchy) this.send(FuiEvents.ROLL_OVER, object, info)
  }
}
