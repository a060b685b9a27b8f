/** Countdowns, bars and rings. The notes leave out how far they are, so this looks whether they move, and which way. */

import { nameOf, WORK_BAR } from '#app/tour/battle/readBattle'
import type { SceneNode } from '#platform/engine/SceneNode'
import { FuiGauge } from '#platform/ui/FuiGauge'
import { FuiImage } from '#platform/ui/FuiImage'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiTextField } from '#platform/ui/FuiTextField'

const COUNTDOWN = /(?:cdTxt|timeLab|redCom\/mc\/title)$/
const CLOCK = /\d\d:\d\d$|^\d\.\d$/
/** It shows how much of the possible points a player has. */
const STILL = 'EvaluateUI'
/** They fill up: work that is done, and points for hiding. All others run out. */
const FILLS = /RescueUI|searchBarUI|EvaluateCountItem|\/barLoader\//
/** A runner's breath, and the clock that shows the time played or the time left. */
const GOES_BOTH_WAYS = /runBtn|greenCom/
/** Of 100, in the first look at a bar that fills up. */
const TOO_FULL = 80
/** The rings of items that cool down, and of barred doors. */
const COOL_DOWN = /\/(?:cdProgress|DoorLockCom)\//
/** Of 1, in the first look at such a ring. */
const TOO_EMPTY = 0.8
/** Whole seconds are the same in several looks. */
const MAX_EQUAL = 7
/** A clock that begins anew turns back once. */
const MAX_TURNS = 1

interface Seen {
  value: number
  /** In how many looks it was the same. */
  times: number
  /** How often in a row it has gone the wrong way. */
  turns: number
}

export class Clocks {
  /** Paths and values of those that have stood still or gone the wrong way. */
  readonly faults = new Set<string>()
  private seen = new Map<SceneNode, Seen>()

  /** Called several times a second. */
  look(top: SceneNode): void {
    const before = this.seen
    this.seen = new Map()
    const walk = (node: SceneNode, parent: string) => {
      const object = node.owner as FuiObject | null
      const name = object?.node === node ? nameOf(object) : ''
      if (!node.active || node.opacity === 0 || name === STILL) return
      const path = name ? `${parent}/${name}` : parent
      const value = object?.node === node ? valueAt(path, object) : undefined
      if (value !== undefined) this.seen.set(node, this.compare(path, value, before.get(node)))
      for (const child of node.children) walk(child, path)
    }
    walk(top, '')
  }

  private compare(path: string, value: number, last?: Seen): Seen {
    if (!last) {
      if (value > TOO_FULL && FILLS.test(path)) this.faults.add(`${path} is nearly full from the start`)
      if (value < TOO_EMPTY && COOL_DOWN.test(path)) this.faults.add(`${path} is nearly empty from the start`)
      return { value, times: 1, turns: 0 }
    }
    if (value === last.value) {
      if (last.times === MAX_EQUAL) this.faults.add(`${path} stands still at ${value}`)
      return { ...last, times: last.times + 1 }
    }
    const isTurned = !GOES_BOTH_WAYS.test(path) && value > last.value !== FILLS.test(path)
    if (isTurned && last.turns === MAX_TURNS) this.faults.add(`${path} goes the wrong way`)
    return { value, times: 1, turns: isTurned ? last.turns + 1 : 0 }
  }
}

function valueAt(path: string, object: FuiObject): number | undefined {
  if (object instanceof FuiTextField) return COUNTDOWN.test(path) || CLOCK.test(object.text) ? secondsIn(object.text) : undefined
  if (object instanceof FuiImage) return object.fillAmount > 0 && object.fillAmount < 1 ? object.fillAmount : undefined
  if (!(object instanceof FuiGauge)) return undefined
  return WORK_BAR.test(nameOf(object)) ? object.value : undefined
}

/** Of "9", "0.9" or "00:09", whatever stands before it. */
function secondsIn(text: string): number {
  const [digits = ''] = /[\d:.]+$/.exec(text) ?? []
  return digits.split(':').reduce((sum, part) => 60 * sum + Number(part), 0)
}
