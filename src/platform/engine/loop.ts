/**
 * The frame: one fixed order of steps. The parts of the engine put their step in its place by
 * `setStep` when they load; nothing here knows them.
 */
import { guard } from '#platform/engine/current'

/** In the order in which they run, between the frame listeners and the late listeners' neighbours. */
const ORDER = ['listeners', 'tweens', 'skeletons', 'components', 'late', 'poses', 'cameras'] as const
export type FrameStep = (typeof ORDER)[number]

type FrameFn = (dt: number) => void

interface Entry {
  fn: FrameFn
  owner: object | undefined
  removed: boolean
}

/** Listeners of one step: those added during a pass first run in the next one, removed ones not any more. */
export class FrameList {
  private _entries: Entry[] = []
  private _passing = false
  private _holes = false

  add(fn: FrameFn, owner?: object): void {
    if (this._entries.some((entry) => !entry.removed && entry.fn === fn && entry.owner === owner)) return
    this._entries.push({ fn, owner, removed: false })
  }

  /** null: all of that owner. */
  remove(fn: FrameFn | null, owner?: object): void {
    for (const entry of this._entries) {
      if ((fn === null || entry.fn === fn) && entry.owner === owner) {
        entry.removed = true
        this._holes = true
      }
    }
    if (!this._passing) this._close()
  }

  run(dt: number): void {
    this._passing = true
    const length = this._entries.length
    for (let i = 0; i < length; i++) {
      const entry = this._entries[i]
      if (!entry.removed) guard(entry.fn, entry.owner, dt)
    }
    this._passing = false
    this._close()
  }

  private _close(): void {
    if (!this._holes) return
    this._holes = false
    this._entries = this._entries.filter((entry) => !entry.removed)
  }
}

export const frameListeners = new FrameList()
export const lateListeners = new FrameList()

const steps: Partial<Record<FrameStep, FrameFn>> = {
  listeners: (dt) => frameListeners.run(dt),
  late: (dt) => lateListeners.run(dt),
}

export function setStep(name: FrameStep, fn: FrameFn): void {
  steps[name] = fn
}

export const frames = { count: 0 }

/** `dt` in real seconds since the last frame, not clamped. */
export function runFrame(dt: number): void {
  frames.count++
  for (const name of ORDER) {
    const step = steps[name]
    if (step) guard(step, null, dt)
  }
}
