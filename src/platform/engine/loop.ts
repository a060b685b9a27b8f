/**
 * A frame runs its steps in a fixed order. Each part of the engine registers its step with `setStep` when it is loaded;
 * this file imports none of them.
 */
import { guard } from '#platform/engine/current'

/** The steps of a frame, in the order in which they run. */
const ORDER = ['listeners', 'tweens', 'skeletons', 'components', 'late', 'poses', 'cameras'] as const
export type FrameStep = (typeof ORDER)[number]

/**
 * The first step of an animation, in seconds. The frame after building a screen takes long, and a page in the background draws none at all: if that time
 * counted in full, the animation would begin in the middle, or be over before anybody has seen it.
 */
export const LONGEST_FIRST_STEP = 1 / 30

type FrameFn = (dt: number) => void

interface Entry {
  fn: FrameFn
  owner: object | undefined
  removed: boolean
}

/** The listeners of one step. One that is added while they run is first called in the next frame; a removed one isn't called any more. */
export class FrameList {
  private entries: Entry[] = []
  /** For removing without a search through the whole list: opening a screen starts and ends hundreds of transitions. */
  private readonly byOwner = new Map<object | undefined, Entry[]>()
  private holes = false

  add(fn: FrameFn, owner?: object): void {
    const own = this.byOwner.get(owner) ?? []
    if (own.some((entry) => entry.fn === fn)) return
    const entry = { fn, owner, removed: false }
    this.byOwner.set(owner, [...own, entry])
    this.entries.push(entry)
  }

  /** null removes all listeners of that owner. */
  remove(fn: FrameFn | null, owner?: object): void {
    const own = this.byOwner.get(owner)
    if (!own) return
    for (const entry of own) if (fn === null || entry.fn === fn) entry.removed = true
    const left = own.filter((entry) => !entry.removed)
    if (left.length > 0) this.byOwner.set(owner, left)
    else this.byOwner.delete(owner)
    this.holes = true
  }

  /** For finding leaks. */
  get size(): number {
    return this.entries.filter((entry) => !entry.removed).length
  }

  run(dt: number): void {
    const length = this.entries.length
    for (let i = 0; i < length; i++) {
      const entry = this.entries[i]
      if (!entry.removed) guard(entry.fn, entry.owner, dt)
    }
    if (!this.holes) return
    this.holes = false
    this.entries = this.entries.filter((entry) => !entry.removed)
  }
}

export const frameListeners = new FrameList()
/** They run after all updates and before drawing. Layouts and whatever follows a node's place belong here. */
export const lateListeners = new FrameList()

const steps: Partial<Record<FrameStep, FrameFn>> = {
  listeners: (dt) => frameListeners.run(dt),
  late: (dt) => lateListeners.run(dt),
}

export function setStep(name: FrameStep, fn: FrameFn): void {
  steps[name] = fn
}

export const frames = { count: 0 }

/** `dt`: seconds since the last frame, however many. */
export function runFrame(dt: number): void {
  frames.count++
  for (const name of ORDER) {
    const step = steps[name]
    if (step) guard(step, null, dt)
  }
}
