import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComboBox } from '#platform/ui/FuiComboBox'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiSlider } from '#platform/ui/FuiSlider'
import type { Vec2 } from '#platform/util/geometry'

/** From the end of a tap to the begin of the next one, if both are one double tap. */
const PAUSE_MS = 250
/** Units between the two. */
const REACH = 50
/** Buttons that only close their window. They lie at the same place, and whoever closes several windows taps them quickly. */
const CLOSING = /^(btn(Close|Back)|(close|back)Btn)$/
const CLOSE = 'close'
const TAPS = [FuiEvents.TOUCH_BEGIN, FuiEvents.TOUCH_END, FuiEvents.CLICK, FuiEvents.LINK]

/** What a player taps, and what it means to him. */
export interface TapTarget {
  /** What reacts to the tap; if nothing does, what was hit. */
  readonly object: FuiObject
  readonly list: FuiList | null
  /** How many rows the list has. */
  readonly rows: number
  readonly meaning: string
}

/** A finger that is down. */
interface Press {
  /** Where it came down, because it may slip from there. */
  readonly pos: Vec2
  readonly target: TapTarget
  /** Whether it is the second one of a double tap. */
  readonly isSecond: boolean
}

/**
 * Many players tap twice from habit. The second tap must not hit what the first one has brought to the same place, such as the answer to a question,
 * nor undo what was just done.
 */
export class SecondTap {
  private readonly presses = new Map<number, Press>()
  private last: (Press & { end: number }) | null = null

  /** Asked when a finger comes down on `hit`, and again before that is clicked. `objectAt` tells what lies at a point now. */
  isStray(id: number, pos: Vec2, time: number, hit: FuiObject, objectAt: (pos: Vec2) => FuiObject): boolean {
    const press = this.presses.get(id)
    if (press) return press.isSecond && !isSame(press.target, tapTargetOf(hit))
    const { last } = this
    if (!last || !this.isSoon(pos, time)) return false
    // If what was tapped first is still there, the finger has moved on to its neighbour.
    return !isSame(last.target, tapTargetOf(hit)) && !isSame(last.target, tapTargetOf(objectAt(last.pos)))
  }

  begin(id: number, pos: Vec2, time: number, hit: FuiObject): void {
    this.presses.set(id, { pos: { ...pos }, target: tapTargetOf(hit), isSecond: this.isSoon(pos, time) })
  }

  /** `isTap`: whether it may have done something. */
  end(id: number, time: number, isTap: boolean): void {
    const press = this.presses.get(id)
    this.presses.delete(id)
    if (press && isTap) this.last = { ...press, end: time }
  }

  private isSoon(pos: Vec2, time: number): boolean {
    const { last } = this
    if (!last) return false
    const pause = time - last.end
    return pause >= 0 && pause <= PAUSE_MS && Math.hypot(pos.x - last.pos.x, pos.y - last.pos.y) <= REACH
  }
}

export function hearsTaps(object: FuiObject): boolean {
  return object instanceof FuiButton || object instanceof FuiSlider || object instanceof FuiComboBox || TAPS.some((type) => object.has(type))
}

export function tapTargetOf(hit: FuiObject): TapTarget {
  const chain = hit.fuiChain()
  const list = chain.find((one) => one instanceof FuiList) ?? null
  const button = chain.find((one) => one instanceof FuiButton)
  // The grip of a slider moves to where that is tapped.
  const object = chain.find((one) => one instanceof FuiSlider) ?? button ?? chain.find(hearsTaps) ?? hit
  return { object, list, rows: list?.numItems ?? 0, meaning: object === button ? meaningOf(button, list) : '' }
}

function meaningOf(button: FuiButton, list: FuiObject | null): string {
  if (CLOSING.test(button.name)) return CLOSE
  // Rows are alike, whatever they say. Numbers tell how many are left, or how long something takes.
  return button.fuiParent() === list ? '' : `${button.name} ${button.title}`.replace(/\d+/g, '')
}

/** Whether a tap on `after` means the same as the one on `before`. */
export function isSame(before: TapTarget, after: TapTarget): boolean {
  if (before.meaning !== after.meaning) return false
  if (after.meaning === CLOSE) return true
  // Rows may move up when the first one has gone. Whoever chooses them means the next one too, but not who has dismissed somebody by a button in his row.
  if (after.meaning !== '' && after.rows < before.rows) return false
  return before.object === after.object || (after.list !== null && before.list === after.list)
}
