/** Countdowns, bars and rings. The notes leave out how far they are, so this looks whether they move at all. */

import { nameOf, WORK_BAR } from '#app/tour/battle/readBattle'
import type { SceneNode } from '#platform/engine/SceneNode'
import { FuiGauge } from '#platform/ui/FuiGauge'
import { FuiImage } from '#platform/ui/FuiImage'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiTextField } from '#platform/ui/FuiTextField'

const COUNTDOWN = /(?:cdTxt|timeLab|redCom\/mc\/title)$/
const CLOCK = /\d\d:\d\d$|^\d\.\d$/
/** The ring of a hunt, which is empty before the first round. */
const RING = 'EyeRing'
/** It shows how much of the possible points a player has. */
const STILL = 'EvaluateUI'
/** Whole seconds are the same in several looks. */
const MAX_EQUAL = 7

type Value = number | string

export class Clocks {
  /** Paths and values of those that have stood still. */
  readonly stopped = new Set<string>()
  private seen = new Map<SceneNode, { value: Value; times: number }>()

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
      const last = before.get(node)
      const times = last?.value === value ? (last?.times ?? 0) + 1 : 1
      if (value !== undefined) this.seen.set(node, { value, times })
      if (value !== undefined && times > MAX_EQUAL) this.stopped.add(`${path}: ${value}`)
      for (const child of node.children) walk(child, path)
    }
    walk(top, '')
  }
}

function valueAt(path: string, object: FuiObject): Value | undefined {
  if (object instanceof FuiTextField) return COUNTDOWN.test(path) || CLOCK.test(object.text) ? object.text : undefined
  if (object instanceof FuiImage) return object.fillAmount > 0 && object.fillAmount < 1 ? object.fillAmount : undefined
  if (!(object instanceof FuiGauge)) return undefined
  return WORK_BAR.test(nameOf(object)) || (nameOf(object) === RING && object.value > 0) ? object.value : undefined
}
