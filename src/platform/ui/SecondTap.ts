import { FuiButton } from '#platform/ui/FuiButton'
import { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'

/** From the end of a tap to the begin of the next one, if both are one double tap. */
const PAUSE_MS = 250
/** Units between the two. */
const REACH = 50
/** Buttons that only close their window. They lie at the same place, and whoever closes several windows taps them quickly. */
const CLOSING = /^(btn(Close|Back)|(close|back)Btn)$/
const CLOSE = 'close'

/** What a player taps, and what it means to him. */
export interface TapTarget {
  /** The button around what was hit, or else that itself. */
  readonly object: FuiObject
  readonly list: FuiObject | null
  readonly meaning: string
}

interface Tap {
  readonly pos: Vec2
  readonly end: number
  readonly target: TapTarget
}

/**
 * Many players tap twice from habit. The second tap must not hit a button that the first one has brought to the same place, such as the answer to a
 * question, or one that undoes what was just done.
 */
export class SecondTap {
  private last: Tap | null = null

  /** `target`: what would be clicked. `begin`: when the finger came down. `objectAt` tells what lies at a point now. */
  isStray(pos: Vec2, begin: number, target: TapTarget, objectAt: (pos: Vec2) => FuiObject): boolean {
    const { last } = this
    if (!last || !(target.object instanceof FuiButton)) return false
    const pause = begin - last.end
    if (pause < 0 || pause > PAUSE_MS || Math.hypot(pos.x - last.pos.x, pos.y - last.pos.y) > REACH) return false
    // If what was tapped first is still there, the finger has moved on to its neighbour.
    return !isSame(last.target, target) && !isSame(last.target, tapTargetOf(objectAt(last.pos)))
  }

  /** `target`: as it was when the finger came down. */
  remember(pos: Vec2, end: number, target: TapTarget): void {
    this.last = { pos: { ...pos }, end, target }
  }
}

export function tapTargetOf(hit: FuiObject): TapTarget {
  const chain = hit.fuiChain()
  const list = chain.find((one) => one instanceof FuiList) ?? null
  const button = chain.find((one) => one instanceof FuiButton)
  return { object: button ?? hit, list, meaning: button ? meaningOf(button, list) : '' }
}

function meaningOf(button: FuiButton, list: FuiObject | null): string {
  if (CLOSING.test(button.name)) return CLOSE
  // Rows are alike, whatever they say. Numbers tell how many are left, or how long something takes.
  return button.fuiParent() === list ? '' : `${button.name} ${button.title}`.replace(/\d+/g, '')
}

/** Rows may move up when the first one has gone. */
function isSame(a: TapTarget, b: TapTarget): boolean {
  return a.meaning === b.meaning && (a.object === b.object || a.meaning === CLOSE || (a.list !== null && a.list === b.list))
}
