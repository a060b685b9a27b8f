import { ports } from '#platform/engine/current'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComboBox } from '#platform/ui/FuiComboBox'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiSlider } from '#platform/ui/FuiSlider'
import { FuiWindow } from '#platform/ui/FuiWindow'
import type { Vec2 } from '#platform/util/geometry'

/** How long a player needs to see what has come under his finger. The second click of an impatient one comes after some half a second. */
const SEEING_MS = 550
/** The same for what he has just tapped, and finds again below a popup. */
const KNOWING_MS = 350
const KNOWN_TAPS = 3
/** For so long after a tap, another one at its place may be meant for what was there. Slow lines bring the new screen late. */
const PATIENCE_MS = 5000
/** Units between the two. */
const REACH = 50
/** Buttons that only close their window. They lie at the same place, and whoever closes several windows taps them quickly. */
const CLOSING = /^(btn(Close|Back)|(close|back)Btn)$/
const CLOSE = 'close'
const TAPS = [FuiEvents.TOUCH_BEGIN, FuiEvents.TOUCH_END, FuiEvents.CLICK, FuiEvents.LINK]

/** What a player taps, and what it means to him. */
interface TapTarget {
  /** What lies there. */
  readonly hit: FuiObject
  /** What reacts to the tap; if nothing does, what was hit. */
  readonly object: FuiObject
  title: string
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
  /** Whether it follows another one at the same place. */
  readonly isSecond: boolean
}

/** A tap that may have done something. */
interface Tap extends Press {
  readonly end: number
  /** What lies at its place now. */
  shown: TapTarget
  /** When that came. */
  since: number
}

/**
 * Many players tap twice, from habit or because nothing has happened yet. The second tap can only mean what they have had time to see: it must not hit what
 * has just come to the place of the first one, such as the answer to a question, nor undo what was just done.
 */
export class SecondTap {
  private readonly presses = new Map<number, Press>()
  private last: Tap | null = null
  /** What was tapped just before and has stayed there since, perhaps below a popup; the newest first. */
  private known: TapTarget[] = []

  /** `objectAt` tells what lies at a point now. */
  constructor(private readonly objectAt: (pos: Vec2) => FuiObject) {}

  /** Called each frame, to notice when something new comes to the place of the last tap. */
  watch(): void {
    const { last } = this
    const time = ports().clock.now()
    if (!this.known.every(hasStayed)) this.known = this.known.filter(hasStayed)
    if (!last || time - last.end > PATIENCE_MS) return
    const hit = this.objectAt(last.pos)
    if (isUnchanged(last.shown, hit)) return
    const shown = tapTargetOf(hit)
    if (!isSame(last.shown, shown)) last.since = time
    last.shown = shown
  }

  /** Asked when a finger comes down on `hit`, and again before that is clicked. */
  isStray(id: number, pos: Vec2, time: number, hit: FuiObject): boolean {
    const target = tapTargetOf(hit)
    const press = this.presses.get(id)
    // Its title may change while the finger is down.
    if (press) return press.isSecond && press.target.object === target.object && !isSame(press.target, target)
    const { last } = this
    if (!last || !this.isSecond(pos, time)) return false
    // It may have come since the last frame.
    this.watch()
    // If what was tapped first is still there, the finger has moved on to its neighbour.
    const isKnown = this.known.some((one) => placeOf(one) === placeOf(target) && isSame(one, target))
    return time - last.since <= (isKnown ? KNOWING_MS : SEEING_MS) && !isSame(last.target, target) && !isSame(last.target, last.shown)
  }

  begin(id: number, pos: Vec2, time: number, hit: FuiObject): void {
    this.presses.set(id, { pos: { ...pos }, target: tapTargetOf(hit), isSecond: this.isSecond(pos, time) })
  }

  /** `isTap`: whether it may have done something. A finger that has gone far hasn't tapped, but steered a hero, for example. */
  end(id: number, pos: Vec2, time: number, isTap: boolean): void {
    const press = this.presses.get(id)
    this.presses.delete(id)
    if (!press || !isTap || distance(pos, press.pos) > REACH) return
    // The other hand plays on while a window opens over the match.
    if (this.isLastUnseen(time) && isIn(press.target.hit, 'everyTapCounts')) return
    this.last = { ...press, end: time, shown: press.target, since: time }
    this.known = [{ ...press.target }, ...this.known].slice(0, KNOWN_TAPS)
  }

  /** Whether a window has come to the place of the last tap, and the player hasn't had time to see it. */
  private isLastUnseen(time: number): boolean {
    const { last } = this
    // While nothing lies over a match, only the root is found.
    return last !== null && time - last.since <= SEEING_MS && last.shown.hit.parent !== null && !isSame(last.target, last.shown)
  }

  private isSecond(pos: Vec2, time: number): boolean {
    const { last } = this
    if (!last) return false
    const pause = time - last.end
    return pause >= 0 && pause <= PATIENCE_MS && distance(pos, last.pos) <= REACH
  }
}

const distance = (a: Vec2, b: Vec2) => Math.hypot(a.x - b.x, a.y - b.y)

const isIn = (object: FuiObject, kind: 'everyTapCounts' | 'wordsMayChange') => object.fuiChain().some((one) => one instanceof FuiWindow && one[kind])

export function hearsTaps(object: FuiObject): boolean {
  return object instanceof FuiButton || object instanceof FuiSlider || object instanceof FuiComboBox || TAPS.some((type) => object.has(type))
}

function tapTargetOf(hit: FuiObject): TapTarget {
  const chain = hit.fuiChain()
  const list = chain.find((one) => one instanceof FuiList) ?? null
  const button = chain.find((one) => one instanceof FuiButton)
  // The grip of a slider moves to where that is tapped.
  const object = chain.find((one) => one instanceof FuiSlider) ?? button ?? chain.find(hearsTaps) ?? hit
  return { hit, object, title: titleOf(object), list, rows: list?.numItems ?? 0, meaning: object === button ? meaningOf(button, list) : '' }
}

const titleOf = (object: FuiObject) => (object instanceof FuiButton ? object.title : '')

/** Asked in each frame after a tap, so it makes nothing new. */
function isUnchanged({ hit, object, title, list, rows }: TapTarget, there: FuiObject): boolean {
  return hit === there && titleOf(object) === title && (list?.numItems ?? 0) === rows
}

/** The rows of a list come and go, and with them their buttons. */
const placeOf = ({ list, object, meaning }: TapTarget) => (meaning === '' ? object : (list ?? object))

/** Asked in each frame, so it looks at a new title only once. */
function hasStayed(target: TapTarget): boolean {
  const { object, list, meaning } = target
  const place = placeOf(target)
  if (place.isDisposed || !place.node.activeInHierarchy) return false
  const title = titleOf(object)
  if (place !== object || title === target.title) return true
  target.title = title
  return object instanceof FuiButton && meaningOf(object, list) === meaning
}

function meaningOf(button: FuiButton, list: FuiObject | null): string {
  if (CLOSING.test(button.name)) return CLOSE
  // Rows are alike, whatever they say. Numbers tell how many are left, or how long something takes.
  if (button.fuiParent() === list) return ''
  return isIn(button, 'wordsMayChange') ? button.name : `${button.name} ${button.title}`.replace(/\d+/g, '')
}

/** Whether a tap on `after` means the same as the one on `before`. */
function isSame(before: TapTarget, after: TapTarget): boolean {
  if (before.meaning !== after.meaning) return false
  if (after.meaning === CLOSE) return true
  // Rows may move up when the first one has gone. Whoever chooses them means the next one too, but not who has dismissed somebody by a button in his row.
  if (after.meaning !== '' && after.rows < before.rows) return false
  return before.object === after.object || (after.list !== null && before.list === after.list)
}
