/** Component classes by name, and the frame's step in which components start and update. */
import { reportError } from '#platform/engine/current'
import { setStep } from '#platform/engine/loop'
import type { NodeComponent } from '#platform/engine/NodeComponent'
import { Rect } from '#platform/util/geometry'

type AnyClass = abstract new (...args: never[]) => object

const classes = new Map<string, AnyClass>([['Rect', Rect]])

/** For those who know a class by its name only: `addComponent('H5Main')`. */
export function registerClass(name: string, type: AnyClass): void {
  classes.set(name, type)
}

export function classNamed(name: string): AnyClass | null {
  return classes.get(name) ?? null
}

/** A component's place among those that the frame calls. Leaving only marks it; the next pass closes up. */
export interface FrameEntry {
  component: NodeComponent
  updateOrder: number
  left: boolean
}

/** By `updateOrder`, then by order of enabling. */
let updating: FrameEntry[] = []
/** Enabled since the last step: they start and update first in the next one. */
let arriving: FrameEntry[] = []
let holes = false

export function enterFrames(component: NodeComponent, updateOrder: number): FrameEntry {
  const entry = { component, updateOrder, left: false }
  arriving.push(entry)
  return entry
}

export function leaveFrames(entry: FrameEntry): void {
  entry.left = true
  holes = true
}

function settle(entry: FrameEntry): void {
  let at = updating.length
  while (at > 0 && updating[at - 1].updateOrder > entry.updateOrder) at--
  if (at === updating.length) updating.push(entry)
  else updating.splice(at, 0, entry)
}

setStep('components', (dt) => {
  if (arriving.length > 0) {
    const fresh = arriving
    arriving = []
    for (const entry of fresh) if (!entry.left) settle(entry)
    for (const entry of fresh) {
      if (!entry.left) entry.component.engStart()
    }
  }
  for (const entry of updating) {
    if (entry.left) continue
    try {
      entry.component.engUpdate(dt)
    } catch (error) {
      reportError(error)
    }
  }
  if (!holes) return
  holes = false
  updating = updating.filter((entry) => !entry.left)
})
