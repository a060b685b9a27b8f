/** Fingers, mouse and keys. Nodes get them as raw touches; the UI runtime gets the same input and makes its own events of it. */
import { guard, ports, reportError } from '#platform/engine/current'
import { GuardedEmitter } from '#platform/engine/GuardedEmitter'
import { life } from '#platform/engine/life'
import { frameListeners } from '#platform/engine/loop'
import type { SceneNode } from '#platform/engine/SceneNode'
import type { RawTouchType } from '#platform/engine/touchNodes'
import { chainOf, hearsTouches, isAbove, nodesAt, RAW_TOUCHES } from '#platform/engine/touchNodes'
import { view } from '#platform/engine/view'
import type { PointerInput } from '#platform/ports'
import type { Vec2 } from '#platform/util/geometry'

export type { RawMouseType, RawTouchType } from '#platform/engine/touchNodes'

export interface RawTouch {
  /** From 1 up, never reused. */
  readonly id: number
  /** World units, y from the bottom edge. */
  readonly x: number
  readonly y: number
  /** 0: a finger or the left button, 1: middle, 2: right. */
  readonly button: number
  /** When the finger came down or, at its end, went up, in ms. A busy device tells of it later. */
  readonly time: number
  /** At its end: whether the finger went up. Otherwise the system has taken it away, for a call or a gesture, or what it pressed has gone. */
  readonly isReleased: boolean
  /** The front-most node under the finger when the touch began. */
  readonly target: SceneNode
  /** The node whose listener runs. */
  readonly currentTarget: SceneNode
  stopPropagation(): void
}

export interface KeyInput {
  keyCode: number
  which: number
  charCode: number
  repeat: boolean
}

/** `BACK` is Android's back key. */
export const KeyCode = { ESCAPE: 27, SPACE: 32, LEFT: 37, UP: 38, RIGHT: 39, DOWN: 40, A: 65, D: 68, S: 83, W: 87, BACK: 4 }

/** What the UI runtime does with input. All positions are world units, y from the bottom edge. */
export interface TouchSink {
  readonly rootNode: SceneNode
  /** The node of the front-most UI object that takes touches at this point; null if there is none. */
  hit(x: number, y: number): SceneNode | null
  /** These four return true if a UI listener has stopped the event. */
  down(touch: RawTouch, target: SceneNode | null): boolean
  move(touch: RawTouch): boolean
  up(touch: RawTouch): boolean
  cancel(touch: RawTouch): boolean
  hover(x: number, y: number): void
  /** `dx` and `dy` as the device gives them. */
  wheel(x: number, y: number, dx: number, dy: number): void
}

/** Something that a touch beside it ends: a popup, the typing in a field. */
interface Open {
  /** A touch that begins in the box of one of them isn't beside it. */
  readonly nodes: readonly SceneNode[]
  readonly at: 'begin' | 'end' | 'any end'
  touchedBeside(): void
}

/** A finger or mouse button from its press to its release. */
interface Press {
  readonly id: number
  /** The browser's id of the pointer. All buttons of a mouse have the same. */
  readonly pointer: number
  readonly button: number
  readonly place: Vec2
  /** Given to listeners as `RawTouch.target`; null if nobody listens at this point. */
  front: SceneNode | null
  /** The front-most node that listens. The event bubbles from it to its parents. */
  listener: SceneNode | null
  /** Nodes behind `listener` that get the touch too, because it has `passThrough` set; the front-most first. */
  readonly behind: SceneNode[]
  time: number
  /** The finger went up: listeners that are still under it get `touch-end`, the others `touch-cancel`. */
  isReleased: boolean
  /** What was open when the finger came down beside it. */
  readonly beside: readonly Open[]
  /** Whether a listener has stopped its begin. */
  isTaken: boolean
}

type KeyListener = (e: KeyInput) => void
type SinkCall = (sink: TouchSink, touch: RawTouch) => boolean

const keys = new GuardedEmitter()
/** Fingers and buttons that are down now, oldest first. */
const presses: Press[] = []
const open = new Set<Open>()
let lastId = 0
/** The newest press. Kept after its end, because listeners may still ask for its position. */
let latestPress: Press | null = null
/** Position of the mouse, or of the last finger that went up. */
let lastPlace: Vec2 | null = null

/** The nodes under the mouse that listen for its entering or leaving. */
let hovered: SceneNode[] = []
const HOVER_TYPES = ['mouse-enter', 'mouse-leave']

/** The text field that is being edited puts itself here. Meanwhile only the field gets key presses. */
export const typing: { field: { blur(): void } | null } = { field: null }

export const input = {
  /** The UI runtime's own input processing. */
  sink: null as TouchSink | null,

  isTracked(id: number): boolean {
    return presses.some((press) => press.id === id && !isLost(press))
  },

  /** The last known position of that finger, or without an id that of the newest finger or the mouse. */
  position(id?: number): Vec2 | null {
    const place = id === undefined ? (presses.at(-1)?.place ?? lastPlace) : pressOf(id)?.place
    return place ? { x: place.x, y: place.y } : null
  },

  /** Id of the newest press that is still down; 0 if there is none. */
  get latestId(): number {
    return presses.at(-1)?.id ?? 0
  },

  onKey(type: 'down' | 'up', fn: KeyListener, owner?: object): void {
    keys.on(type, fn, owner)
  },

  offKey(type: 'down' | 'up', fn: KeyListener, owner?: object): void {
    keys.off(type, fn, owner)
  },

  /**
   * For what a touch beside it ends, such as a popup. Only a finger that comes down later counts, so the one that has opened it doesn't, and no touch whose
   * begin a listener stops, as alerts do. With "begin" it ends at once, with "end" when the finger leaves: for whatever has the keyboard, because a phone's page
   * moves back when that goes, and the finger would miss its button or lose the skill that it holds. With "any end" stopped touches count, too. Returns what
   * ends the watching.
   */
  onTouchBeside(nodes: readonly SceneNode[], at: Open['at'], touchedBeside: () => void): () => void {
    const one: Open = { nodes, at, touchedBeside }
    open.add(one)
    return () => void open.delete(one)
  },

  /** Called when a list begins to scroll: listeners inside that node get `touch-cancel` and nothing more of this touch. Its parents still do. */
  cancelInside(id: number, inside: SceneNode): void {
    const press = presses.find((one) => one.id === id)
    if (!press?.listener || press.listener === inside || !press.listener.isWithin(inside)) return
    const chain = chainOf(press.listener)
    chain.length = chain.indexOf(inside)
    press.listener = inside
    dispatchAlong(press, 'touch-cancel', chain, null, { stopped: false })
  },
}

/** Called once by the application when it starts. */
export function startInput(): void {
  const port = ports().input
  port.onPointer((e) => pointerHandlers[e.type](e))
  port.onWheel((e) => {
    const { x, y } = view.toWorld(e.x, e.y, { x: 0, y: 0 })
    askSink((sink) => sink.wheel(x, y, e.dx, e.dy), undefined)
  })
  port.onKey((type, e) => {
    // A key that was pressed before the editing began still gets its release.
    if (type === 'up' || !typing.field) keys.emit(type, e)
  })
  life.on('hide', () => {
    for (const press of [...presses]) endPress(press, 'touch-cancel', cancelSink)
  })
  frameListeners.add(dropLost, input)
}

const cancelSink: SinkCall = (sink, touch) => sink.cancel(touch)

const pointerHandlers: Record<PointerInput['type'], (e: PointerInput) => void> = {
  down(e) {
    // If the same pointer is pressed again, the browser has missed the end of its old press.
    for (const press of pressesBy(e)) endPress(press, 'touch-cancel', cancelSink)
    beginPress(e)
  },
  move(e) {
    for (const press of presses.filter((one) => one.pointer === e.id)) {
      if (isLost(press)) {
        endPress(press, 'touch-cancel', cancelSink)
        continue
      }
      view.toWorld(e.x, e.y, press.place)
      dispatch(press, 'touch-move', (sink, touch) => sink.move(touch))
      moveMouse(press.place)
    }
  },
  up(e) {
    for (const press of pressesBy(e)) {
      if (isLost(press)) {
        endPress(press, 'touch-cancel', cancelSink)
        continue
      }
      view.toWorld(e.x, e.y, press.place)
      press.time = timeOf(e)
      press.isReleased = true
      endPress(press, releaseFor(press.listener, press.place), (sink, touch) => sink.up(touch))
    }
  },
  cancel(e) {
    for (const press of pressesBy(e)) endPress(press, 'touch-cancel', cancelSink)
  },
  hover(e) {
    // No button is down any more. The browser misses a release while an alert or another window has the mouse.
    for (const press of presses.filter((one) => one.pointer === e.id)) endPress(press, 'touch-cancel', cancelSink)
    const { x, y } = view.toWorld(e.x, e.y, { x: 0, y: 0 })
    lastPlace = { x, y }
    moveMouse(lastPlace)
    askSink((sink) => sink.hover(x, y), undefined)
  },
}

function timeOf({ time }: PointerInput): number {
  return time ?? ports().clock.now()
}

function beginPress(e: PointerInput): void {
  const place = view.toWorld(e.x, e.y, { x: 0, y: 0 })
  const root = liveSink()?.rootNode ?? null
  const hit = askSink((sink) => sink.hit(place.x, place.y), null)
  const under = nodesAt(place.x, place.y, RAW_TOUCHES).filter((node) => node !== root)
  const listener = listenerAmong(under, hit, root)
  const front = hit && hit !== root && (!listener || isAbove(hit, listener)) ? hit : (listener ?? root)
  const press: Press = {
    id: ++lastId,
    pointer: e.id,
    button: e.button,
    place,
    front,
    listener,
    behind: reachedBehind(listener, under),
    time: timeOf(e),
    isReleased: false,
    beside: [...open].filter(({ nodes }) => !nodes.some((node) => node.hits(place.x, place.y))),
    isTaken: false,
  }
  presses.push(press)
  latestPress = press
  const mouseListener = mouseListenerOf(press)
  press.isTaken = !dispatch(press, 'touch-start', (to, touch) => to.down(touch, hit))
  if (!press.isTaken) endBeside(press, 'begin')
  if (mouseListener?.isValid) dispatchAlong(press, 'mouse-down', chainOf(mouseListener), null, { stopped: false })
}

function endBeside({ beside }: Press, at: Open['at']): void {
  for (const one of beside) if (one.at === at && open.has(one)) guard(one.touchedBeside)
}

/** The front-most node that listens for mouse buttons, unless a node in front of it has taken the touch. */
function mouseListenerOf({ place, listener, behind }: Press): SceneNode | null {
  if (ports().facts.isMobile) return null
  const [node] = nodesAt(place.x, place.y, ['mouse-down'])
  const cover = behind.at(-1) ?? listener
  return node && (!cover || cover.passThrough || cover.isWithin(node) || !isAbove(cover, node)) ? node : null
}

function moveMouse({ x, y }: Vec2): void {
  if (ports().facts.isMobile) return
  const before = hovered
  hovered = nodesAt(x, y, HOVER_TYPES)
  for (const node of before) if (!hovered.includes(node)) node.emit('mouse-leave')
  for (const node of hovered) if (!before.includes(node)) node.emit('mouse-enter')
}

function releaseFor(listener: SceneNode | null, { x, y }: Vec2): RawTouchType {
  return listener?.isValid && !listener.hits(x, y) ? 'touch-cancel' : 'touch-end'
}

/**
 * The nodes behind a listener with `passThrough`, up to the first one without it. Ancestors are left out, because the event bubbles to them anyway.
 */
function reachedBehind(listener: SceneNode | null, under: SceneNode[]): SceneNode[] {
  const reached: SceneNode[] = []
  let last = listener
  for (const node of under) {
    if (!last?.passThrough) break
    if (last.isWithin(node) || !isAbove(last, node)) continue
    reached.push(node)
    last = node
  }
  return reached
}

/** The front-most node that listens. If a UI object covers it, the nearest listening parent of that object. */
function listenerAmong(under: SceneNode[], hit: SceneNode | null, root: SceneNode | null): SceneNode | null {
  const node = under[0] ?? null
  if (!hit || hit === root || (node && (hit.isWithin(node) || !isAbove(hit, node)))) return node
  let around: SceneNode | null = hit
  while (around && around !== root && !hearsTouches(around)) around = around.parent
  return around === root ? null : around
}

function endPress(press: Press, type: RawTouchType, toSink: SinkCall): void {
  const at = presses.indexOf(press)
  if (at < 0) return
  presses.splice(at, 1)
  lastPlace = press.place
  endBeside(press, 'any end')
  if (!press.isTaken) endBeside(press, 'end')
  dispatch(press, type, toSink)
}

/** Sends one event of a touch to the listening node and its parents (capture listeners first), then to the UI runtime, then to the UI root's node. Returns false if a listener has stopped it. */
function dispatch(press: Press, type: RawTouchType, toSink: SinkCall): boolean {
  if (!press.front) return true
  const state = { stopped: false }
  const root = liveSink()?.rootNode ?? null
  const chain = press.listener?.isValid ? chainOf(press.listener) : []
  dispatchAlong(press, type, chain, root, state)
  for (const node of press.behind) {
    // Parents that have got the event already are left out.
    const own = chainOf(node).filter((one) => one !== root && !chain.includes(one))
    chain.push(...own)
    dispatchAlong(press, press.isReleased ? releaseFor(node, press.place) : type, own, null, state)
  }
  if (!root) return !state.stopped
  const stoppedByUi = askSink((sink) => toSink(sink, new Touch(press, root, state)), false)
  if (state.stopped || stoppedByUi) return false
  if (root.isValid) root.engEmitBubble(type, [new Touch(press, root, state)])
  return true
}

/** The capture listeners of `root` run before all others, and its other listeners after all others, wherever the touch is. */
function dispatchAlong(press: Press, type: RawTouchType | 'mouse-down', chain: SceneNode[], root: SceneNode | null, state: { stopped: boolean }): void {
  const all = root && !chain.includes(root) ? [...chain, root] : chain
  for (let i = all.length - 1; i >= 0 && !state.stopped; i--) {
    if (all[i].has(type)) all[i].engEmitCapture(type, [new Touch(press, all[i], state)])
  }
  for (const node of all) {
    if (state.stopped || node === root) return
    if (node.has(type)) node.engEmitBubble(type, [new Touch(press, node, state)])
  }
}

/** A new record for each node, because handlers may keep it and read it later. */
class Touch implements RawTouch {
  readonly id: number
  readonly x: number
  readonly y: number
  readonly button: number
  readonly time: number
  readonly isReleased: boolean
  readonly target: SceneNode

  constructor(
    press: Press,
    readonly currentTarget: SceneNode,
    private readonly event: { stopped: boolean },
  ) {
    this.id = press.id
    this.x = press.place.x
    this.y = press.place.y
    this.button = press.button
    this.time = press.time
    this.isReleased = press.isReleased
    this.target = press.front as SceneNode
  }

  stopPropagation(): void {
    this.event.stopped = true
  }
}

function liveSink(): TouchSink | null {
  return input.sink?.rootNode.isValid ? input.sink : null
}

/** Calls the UI runtime. If that throws, the result is `otherwise`, so that the touch still gets its end. */
function askSink<T>(question: (sink: TouchSink) => T, otherwise: T): T {
  const sink = liveSink()
  if (!sink) return otherwise
  try {
    return question(sink)
  } catch (error) {
    reportError(error)
    return otherwise
  }
}

function pressOf(id: number): Press | null {
  return presses.find((press) => press.id === id) ?? (latestPress?.id === id ? latestPress : null)
}

function pressesBy(e: PointerInput): Press[] {
  return presses.filter((press) => press.pointer === e.id && press.button === e.button)
}

/** Whether all listeners of the press have been hidden or removed from the scene, which cancels the press. Destroyed listeners don't count. */
function isLost(press: Press): boolean {
  return press.listener?.isValid === true && !press.listener.activeInHierarchy && !press.behind.some((node) => node.activeInHierarchy)
}

/** Checked once a frame, so that a node which is removed and added again within one call keeps its touch. */
function dropLost(): void {
  if (presses.length === 0) return
  for (const press of [...presses]) if (isLost(press)) endPress(press, 'touch-cancel', cancelSink)
}
