/** Fingers, mouse and keys: raw touches on nodes, and the stream from which the UI makes its own events. */
import type { SceneNode } from '#platform/engine/SceneNode'
import type { Vec2 } from '#platform/util/geometry'

export type RawTouchType = 'touch-start' | 'touch-move' | 'touch-end' | 'touch-cancel'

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
  wheel(x: number, y: number, dx: number, dy: number): void
}

type KeyListener = (e: KeyInput) => void

export const input = {
  sink: null as TouchSink | null,
  /** Is that finger still down. */
  isTracked(_id: number): boolean {
    return false
  },
  /** Last known place; without id that of the latest finger or the mouse. */
  position(_id?: number): Vec2 | null {
    return null
  },
  onKey(_type: 'down' | 'up', _fn: KeyListener, _owner?: object): void {},
  offKey(_type: 'down' | 'up', _fn: KeyListener, _owner?: object): void {},
  /** A list begins to scroll: raw listeners in that node get `touch-cancel` now and no more of that touch; the nodes above it go on. */
  leave(_id: number, _inside: SceneNode): void {},
}
