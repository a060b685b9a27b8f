/*
 * Keeps the held directions as bits in `dirFlag` and lets a timer turn them into events, so
 * holding a key goes on sending moves. Presses come from real keys and, over the global bus, from
 * the keys on the screen, and both take the same path. Between `init` and `dispose` the object
 * listens globally, so its owner has to end it.
 */
import type { KeyEvent } from '#battle/hud/panel/joystick/keys'
import { KeyboardJoystickDir, moveKeyOf } from '#battle/hud/panel/joystick/keys'
import { hundredths } from '#battle/hud/panel/joystick/stick'
import { EventDefine } from '#common/define/EventDefine'
import { MainNotes } from '#common/define/MainNotes'
import { globalBus } from '#framework/LocalEventDispatcher'
import { GuardedEmitter } from '#platform/engine/GuardedEmitter'
import { input } from '#platform/engine/input'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'

const { None, Up, Right, Down, Left, RightUp, RightDown, LeftDown, LeftUp, UpDown, LeftRight } = KeyboardJoystickDir
const REPEAT_MS = 17

export interface KeyDirection {
  readonly radian: number
  /** Degrees, of a mark that is drawn pointing up. */
  readonly rotation: number
  readonly x: number
  readonly y: number
}

/**
 * Counts clockwise from the right, with y pointing down. Up is 6: the radian is 3π/2, x is 0, y is
 * -1, and the rotation is (270 + 90) % 360 = 0, as the mark already points up.
 */
function direction(eighths: number): KeyDirection {
  const radian = (eighths * Math.PI) / 4
  return { radian, rotation: (eighths * 45 + 90) % 360, x: hundredths(Math.cos(radian)), y: hundredths(Math.sin(radian)) }
}

/**
 * Points right like `direction(8)`, but with a radian of 0, where the Right key gives 2π.
 */
const INITIAL_DIRECTION = direction(0)
const DIRECTIONS: Partial<Record<KeyboardJoystickDir, KeyDirection>> = {
  [RightDown]: direction(1),
  [Down]: direction(2),
  [LeftDown]: direction(3),
  [Left]: direction(4),
  [LeftUp]: direction(5),
  [Up]: direction(6),
  [RightUp]: direction(7),
  [Right]: direction(8),
}

/** Turns W, A, S, D and the arrows into eight directions: one begin, a move every 17 ms, and an end. */
export class KeyboardJoystick extends GuardedEmitter {
  static readonly TOUCH_BEGIN = 'TOUCH_BEGIN'
  static readonly TOUCH_MOVE = 'TOUCH_MOVE'
  static readonly TOUCH_END = 'TOUCH_END'

  private dirFlag: KeyboardJoystickDir = None
  /** Which key of an opposite pair came last. */
  private isDownToUp = false
  private isRightToLeft = false
  private diretion = INITIAL_DIRECTION
  private canDispatchTouchBeginEvent = true
  private timer: TimerId = 0

  init(): void {
    // Makes a second `init` harmless: without it the old timer would run on beside the new one and
    // double the moves.
    this.dispose()
    this.dirFlag = None
    input.onKey('down', this.press, this)
    input.onKey('up', this.release, this)
    for (const [event, listener] of this.globalEvents) globalBus().addEventListener(event, listener, this)
    this.timer = timers.every(() => this.repeat(), REPEAT_MS)
  }

  dispose(): void {
    input.offKey('down', this.press, this)
    input.offKey('up', this.release, this)
    for (const [event, listener] of this.globalEvents) globalBus().removeEventListener(event, listener, this)
    timers.clear(this.timer)
  }

  /**
   * The list is new at each reading, but its functions are the same methods, so removal finds what
   * `init` added.
   */
  private get globalEvents() {
    return [
      [MainNotes.CANVAS_FOCUS_OUT, this.releaseAll],
      [EventDefine.PRESS_KEYBOARD_UI, this.press],
      [EventDefine.LOOSE_KEYBOARD_UI, this.release],
    ] as const
  }

  private press(event: KeyEvent): void {
    const dir = moveKeyOf(event)?.dir ?? None
    // Pressing up while down is held sets the flag, and up wins. Pressing down while up is held
    // leaves it false, and down wins.
    if (dir === Up && this.dirFlag & Down) this.isDownToUp = true
    if (dir === Left && this.dirFlag & Right) this.isRightToLeft = true
    this.dirFlag |= dir
  }

  private release(event: KeyEvent): void {
    this.releaseDirections(moveKeyOf(event)?.dir ?? None)
  }

  private releaseAll(): void {
    this.releaseDirections(this.dirFlag)
  }

  private releaseDirections(dirs: KeyboardJoystickDir): void {
    // Letting go of any key while no direction is held must not send an end.
    if (this.dirFlag === None) return
    if (dirs & UpDown) this.isDownToUp = false
    if (dirs & LeftRight) this.isRightToLeft = false
    this.dirFlag &= ~dirs
    // With another direction still held the drag goes on, and the next tick sends the new
    // direction without an end or a second begin.
    if (this.dirFlag !== None) return
    this.canDispatchTouchBeginEvent = true
    this.diretion = INITIAL_DIRECTION
    this.emit(KeyboardJoystick.TOUCH_END)
  }

  private repeat(): void {
    if (this.dirFlag === None) return
    // Three or four keys have no direction of their own.
    this.diretion = DIRECTIONS[this.winningDir] ?? this.diretion
    // The first tick after a press sends the begin and a move together, and later ticks only the
    // move.
    if (this.canDispatchTouchBeginEvent) {
      this.canDispatchTouchBeginEvent = false
      this.emit(KeyboardJoystick.TOUCH_BEGIN, this.diretion)
    }
    this.emit(KeyboardJoystick.TOUCH_MOVE, this.diretion)
  }

  private get winningDir(): KeyboardJoystickDir {
    if (this.dirFlag === UpDown) return this.isDownToUp ? Up : Down
    if (this.dirFlag === LeftRight) return this.isRightToLeft ? Left : Right
    return this.dirFlag
  }
}
