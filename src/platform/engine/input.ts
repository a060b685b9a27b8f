/** Fingers, mouse and keys: raw touches on nodes, and the stream from which the UI makes its own events. */
import { ports, reportError } from '#platform/engine/current'
import { GuardedEmitter } from '#platform/engine/GuardedEmitter'
import { life } from '#platform/engine/life'
import { frameListeners } from '#platform/engine/loop'
import type { SceneNode } from '#platform/engine/SceneNode'
import type { RawTouchType } from '#platform/engine/touchNodes'
import { hearsTouches, isAbove, nodesAt, RAW_TOUCHES } from '#platform/engine/touchNodes'
import { view } from '#platform/engine/view'
import type { PointerInput } from '#platform/ports'
import type { Vec2 } from '#platform/util/geometry'

export type { RawMouseType, RawTouchType } from '#platform/engine/touchNodes'

export interface RawTouch {
  /** 1 and up, never reused in a run. */
  readonly id: number
  /** World units, y from the bottom edge. */
  readonly x: number
  readonly y: number
  /** 0 touch or left, 1 middle, 2 right. */
  readonly button: number
  /** Front-most object under the finger at the start. */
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

/** The UI runtime's own processing. All places are world units, y from the bottom edge. */
export interface TouchSink {
  readonly rootNode: SceneNode
  /** Front-most UI object that takes touches there; null while the root takes none. */
  hit(x: number, y: number): SceneNode | null
  /** Each of the four answers: a UI listener stopped it. */
  down(touch: RawTouch, target: SceneNode | null): boolean
  move(touch: RawTouch): boolean
  up(touch: RawTouch): boolean
  cancel(touch: RawTouch): boolean
  hover(x: number, y: number): void
  /** `dx` and `dy` as the device gives them. */
  wheel(x: number, y: number, dx: number, dy: number): void
}

/** A finger or mouse button from its press to its release. */
interface Press {
  readonly id: number
  /** How the device calls the pointer; several buttons of a mouse may share it. */
  readonly pointer: number
  readonly button: number
  readonly place: Vec2
  /** The object that `RawTouch.target` names; null where nobody listens at all. */
  front: SceneNode | null
  /** The node whose raw listeners hear the touch, as do those of its parents. */
  listener: SceneNode | null
  /** Nodes that hear the touch as well, because the listener lets it pass through; the front-most first. */
  readonly behind: SceneNode[]
  /** The finger went up. Listeners that it is still over get an end, the others a cancel. */
  isReleased: boolean
}

type KeyListener = (e: KeyInput) => void
type SinkCall = (sink: TouchSink, touch: RawTouch) => boolean

const keys = new GuardedEmitter()
/** Fingers and buttons that are down, in order of pressing. */
const presses: Press[] = []
let lastId = 0
/** The latest press, also after its end: listeners of the end may still ask for its place. */
let latest: Press | null = null
/** Place of the mouse, or of the last finger that went up. */
let lastPlace: Vec2 | null = null

/** The nodes under the mouse that listen for its entering or leaving. */
let hovered: SceneNode[] = []
const HOVER_TYPES = ['mouse-enter', 'mouse-leave']

/**
 * The text field that is being edited; it enters and removes itself. Nobody else hears a key that is pressed meanwhile; a touch beside the field
 * ends that.
 */
export const typing: { field: { blur(): void } | null } = { field: null }

export const input = {
  /** The UI runtime's own input processing. */
  sink: null as TouchSink | null,

  /** Is that finger still down. */
  isTracked(id: number): boolean {
    return presses.some((press) => press.id === id && !isLost(press))
  },

  /** The last known place of that finger; without id that of the latest finger or the mouse. */
  position(id?: number): Vec2 | null {
    const place = id === undefined ? (presses.at(-1)?.place ?? lastPlace) : pressOf(id)?.place
    return place ? { x: place.x, y: place.y } : null
  },

  /** The finger or button that went down last and is still down; 0: none. */
  get latestId(): number {
    return presses.at(-1)?.id ?? 0
  },

  onKey(type: 'down' | 'up', fn: KeyListener, owner?: object): void {
    keys.on(type, fn, owner)
  },

  offKey(type: 'down' | 'up', fn: KeyListener, owner?: object): void {
    keys.off(type, fn, owner)
  },

  /** A list begins to scroll: raw listeners in that node get `touch-cancel` now and no more of that touch; the nodes above it go on. */
  leave(id: number, inside: SceneNode): void {
    const press = presses.find((one) => one.id === id)
    if (!press?.listener || press.listener === inside || !press.listener.engIsIn(inside)) return
    const chain = chainOf(press.listener)
    chain.length = chain.indexOf(inside)
    press.listener = inside
    tellChain(press, 'touch-cancel', chain, null, { stopped: false })
  },
}

/** Called once by the application when it starts. */
export function startInput(): void {
  const port = ports().input
  port.onPointer((e) => pointerHandlers[e.type](e))
  port.onWheel((e) => {
    const { x, y } = view.toWorld(e.x, e.y, { x: 0, y: 0 })
    ask((sink) => sink.wheel(x, y, e.dx, e.dy), undefined)
  })
  port.onKey((type, e) => {
    // A key that was pressed before the editing began still gets its end.
    if (type === 'up' || !typing.field) keys.emit(type, e)
  })
  life.on('hide', () => {
    for (const press of [...presses]) end(press, 'touch-cancel', cancelSink)
  })
  frameListeners.add(dropLost, input)
}

const cancelSink: SinkCall = (sink, touch) => sink.cancel(touch)

const pointerHandlers: Record<PointerInput['type'], (e: PointerInput) => void> = {
  down(e) {
    typing.field?.blur()
    // A new press of the same pointer means that the device has lost the end of the old one.
    for (const press of pressesBy(e)) end(press, 'touch-cancel', cancelSink)
    begin(e)
  },
  move(e) {
    for (const press of presses.filter((one) => one.pointer === e.id)) {
      if (isLost(press)) {
        end(press, 'touch-cancel', cancelSink)
        continue
      }
      view.toWorld(e.x, e.y, press.place)
      tell(press, 'touch-move', (sink, touch) => sink.move(touch))
      moveMouse(press.place)
    }
  },
  up(e) {
    for (const press of pressesBy(e)) {
      if (isLost(press)) {
        end(press, 'touch-cancel', cancelSink)
        continue
      }
      view.toWorld(e.x, e.y, press.place)
      press.isReleased = true
      end(press, releaseFor(press.listener, press.place), (sink, touch) => sink.up(touch))
    }
  },
  cancel(e) {
    for (const press of pressesBy(e)) end(press, 'touch-cancel', cancelSink)
  },
  hover(e) {
    // No button is pressed any more: the device has lost the end, which came while an alert or another window had the mouse.
    for (const press of presses.filter((one) => one.pointer === e.id)) end(press, 'touch-cancel', cancelSink)
    const { x, y } = view.toWorld(e.x, e.y, { x: 0, y: 0 })
    lastPlace = { x, y }
    moveMouse(lastPlace)
    ask((sink) => sink.hover(x, y), undefined)
  },
}

function begin(e: PointerInput): void {
  const place = view.toWorld(e.x, e.y, { x: 0, y: 0 })
  const root = liveSink()?.rootNode ?? null
  const hit = ask((sink) => sink.hit(place.x, place.y), null)
  const under = nodesAt(place.x, place.y, RAW_TOUCHES).filter((node) => node !== root)
  const listener = listenerAmong(under, hit, root)
  const front = hit && hit !== root && (!listener || isAbove(hit, listener)) ? hit : (listener ?? root)
  const press: Press = { id: ++lastId, pointer: e.id, button: e.button, place, front, listener, behind: reachedBehind(listener, under), isReleased: false }
  presses.push(press)
  latest = press
  const mouseListener = mouseListenerOf(press)
  tell(press, 'touch-start', (to, touch) => to.down(touch, hit))
  if (mouseListener?.isValid) tellChain(press, 'mouse-down', chainOf(mouseListener), null, { stopped: false })
}

/** The front-most node that listens for the press of a mouse button, unless a node above it has taken the touch for itself. */
function mouseListenerOf({ place, listener, behind }: Press): SceneNode | null {
  if (ports().facts.isMobile) return null
  const [node] = nodesAt(place.x, place.y, ['mouse-down'])
  const cover = behind.at(-1) ?? listener
  return node && (!cover || cover.passThrough || cover.engIsIn(node) || !isAbove(cover, node)) ? node : null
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

/** The nodes behind a listener that lets touches pass, up to the first one that doesn't. Its ancestors hear the touch anyway. */
function reachedBehind(listener: SceneNode | null, under: SceneNode[]): SceneNode[] {
  const reached: SceneNode[] = []
  let last = listener
  for (const node of under) {
    if (!last?.passThrough) break
    if (last.engIsIn(node) || !isAbove(last, node)) continue
    reached.push(node)
    last = node
  }
  return reached
}

/** The front-most node that listens, unless a UI object lies over it: then whoever listens around that one. */
function listenerAmong(under: SceneNode[], hit: SceneNode | null, root: SceneNode | null): SceneNode | null {
  const node = under[0] ?? null
  if (!hit || hit === root || (node && (hit.engIsIn(node) || !isAbove(hit, node)))) return node
  let around: SceneNode | null = hit
  while (around && around !== root && !hearsTouches(around)) around = around.parent
  return around === root ? null : around
}

function end(press: Press, type: RawTouchType, toSink: SinkCall): void {
  const at = presses.indexOf(press)
  if (at < 0) return
  presses.splice(at, 1)
  lastPlace = press.place
  tell(press, type, toSink)
}

/** One event of a touch: capture listeners from the top down, the listening node and its parents, the UI, the UI root's node. */
function tell(press: Press, type: RawTouchType, toSink: SinkCall): void {
  if (!press.front) return
  const state = { stopped: false }
  const root = liveSink()?.rootNode ?? null
  const chain = press.listener?.isValid ? chainOf(press.listener) : []
  tellChain(press, type, chain, root, state)
  for (const node of press.behind) {
    // Leaves out the parents that have heard the touch already.
    const own = chainOf(node).filter((one) => one !== root && !chain.includes(one))
    chain.push(...own)
    tellChain(press, press.isReleased ? releaseFor(node, press.place) : type, own, null, state)
  }
  if (!root) return
  const stoppedByUi = ask((sink) => toSink(sink, new Touch(press, root, state)), false)
  if (!state.stopped && !stoppedByUi && root.isValid) root.engEmitBubble(type, [new Touch(press, root, state)])
}

/** `root` hears its capture listeners first and the rest last, wherever the touch is. */
function tellChain(press: Press, type: RawTouchType | 'mouse-down', chain: SceneNode[], root: SceneNode | null, state: { stopped: boolean }): void {
  const all = root && !chain.includes(root) ? [...chain, root] : chain
  for (let i = all.length - 1; i >= 0 && !state.stopped; i--) {
    if (all[i].has(type)) all[i].engEmitCapture(type, [new Touch(press, all[i], state)])
  }
  for (const node of all) {
    if (state.stopped || node === root) return
    if (node.has(type)) node.engEmitBubble(type, [new Touch(press, node, state)])
  }
}

/** Made fresh for each node that hears an event: press handlers read it from a later timer. */
class Touch implements RawTouch {
  readonly id: number
  readonly x: number
  readonly y: number
  readonly button: number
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
    this.target = press.front as SceneNode
  }

  stopPropagation(): void {
    this.event.stopped = true
  }
}

function chainOf(node: SceneNode): SceneNode[] {
  const chain: SceneNode[] = []
  for (let one: SceneNode | null = node; one; one = one.parent) chain.push(one)
  return chain
}

function liveSink(): TouchSink | null {
  return input.sink?.rootNode.isValid ? input.sink : null
}

/** Asks the UI; when that throws, the answer is `otherwise`, so that the touch still gets its end. */
function ask<T>(question: (sink: TouchSink) => T, otherwise: T): T {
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
  return presses.find((press) => press.id === id) ?? (latest?.id === id ? latest : null)
}

function pressesBy(e: PointerInput): Press[] {
  return presses.filter((press) => press.pointer === e.id && press.button === e.button)
}

/**
 * Whether all listeners of the press have been hidden or taken out, which ends it. A destroyed listener hears nothing more, but doesn't end the
 * press for the others.
 */
function isLost(press: Press): boolean {
  return press.listener?.isValid === true && !press.listener.activeInHierarchy && !press.behind.some((node) => node.activeInHierarchy)
}

/** Looked at between the events, so that a node that is taken out and put back within one call keeps its touch. */
function dropLost(): void {
  if (presses.length === 0) return
  for (const press of [...presses]) if (isLost(press)) end(press, 'touch-cancel', cancelSink)
}
