/** Component classes by name, and the frame's step in which components start and update. */
import { reportError } from '#platform/engine/current'
import { setStep } from '#platform/engine/loop'
import type { NodeComponent } from '#platform/engine/NodeComponent'
import { Rect } from '#platform/util/geometry'

type AnyClass = abstract new (...args: never[]) => object

const classes = new Map<string, AnyClass>([['Rect', Rect]])

/** Lets code name a component by text: `addComponent('H5Main')`. */
export function registerClass(name: string, type: AnyClass): void {
  classes.set(name, type)
}

export function classNamed(name: string): AnyClass | null {
  return classes.get(name) ?? null
}

/** A component that is updated each frame. `leaveFrames` only marks the entry; the next step removes it. */
export interface FrameEntry {
  component: NodeComponent
  updateOrder: number
  left: boolean
}

/** Sorted by `updateOrder`, then by when they were enabled. */
let updating: FrameEntry[] = []
/** Enabled since the last step. The next step calls their `start` and adds them to `updating`. */
let starting: FrameEntry[] = []
let hasLeft = false

export function enterFrames(component: NodeComponent, updateOrder: number): FrameEntry {
  const entry = { component, updateOrder, left: false }
  starting.push(entry)
  return entry
}

export function leaveFrames(entry: FrameEntry): void {
  entry.left = true
  hasLeft = true
}

function insertByOrder(entry: FrameEntry): void {
  let at = updating.length
  while (at > 0 && updating[at - 1].updateOrder > entry.updateOrder) at--
  if (at === updating.length) updating.push(entry)
  else updating.splice(at, 0, entry)
}

setStep('components', (dt) => {
  if (starting.length > 0) {
    const fresh = starting
    starting = []
    for (const entry of fresh) if (!entry.left) insertByOrder(entry)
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
  if (!hasLeft) return
  hasLeft = false
  updating = updating.filter((entry) => !entry.left)
})
