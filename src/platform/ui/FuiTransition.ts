import { guard } from '#platform/engine/current'
import type { EasingFn } from '#platform/engine/easing'
import { easingOf } from '#platform/engine/easing'
import { frames, LONGEST_FIRST_STEP } from '#platform/engine/loop'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiMovieClip } from '#platform/ui/FuiMovieClip'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { TrackData, TrackValues, TransitionData } from '#platform/ui/format'
import { uiMotion } from '#platform/ui/frame'
import { uiStage } from '#platform/ui/stage'
import { Color } from '#platform/util/Color'

// --- what a transition does, worked out once for all components of an item

/** Numbers are interpolated between two keys. Other values stay until the next key. */
interface Key {
  at: number
  value: unknown
  ease: EasingFn | null
}
interface Track {
  target: string[]
  write: (target: FuiObject, value: never) => void
  keys: Key[]
}
/** Something that happens at a point in time: a sound, another transition, a hook. */
interface Cue {
  at: number
  target: string[]
  sound?: [item: string, volume: number]
  transition?: [name: string, times: number]
  label?: string
}
interface Plan {
  duration: number
  tracks: Track[]
  cues: Cue[]
}

type Numbers = readonly number[]

const WRITERS: { [P in Exclude<keyof TrackValues, 'sound' | 'transition'>]: (target: FuiObject, value: never) => void } = {
  shift: (target, [x, y]: Numbers) => target.fuiSetShift(x, y),
  position: (target, [x, y]: Numbers) => target.setPosition(x, y),
  size: (target, [width, height]: Numbers) => target.setSize(width, height),
  scale: (target, [x, y]: Numbers) => target.setScale(x, y),
  turn: (target, [degrees]: Numbers) => {
    target.rotation = degrees
  },
  alpha: (target, [alpha]: Numbers) => {
    target.alpha = alpha
  },
  color: (target, [r, g, b, a]: Numbers) => {
    target.color = { r, g, b, a }
  },
  visible: (target, value: boolean) => {
    target.visible = value
  },
  clip: (target, [frame, playing]: TrackValues['clip']) => {
    const clip = target as FuiMovieClip
    clip.frame = frame
    if (playing !== undefined) clip.playing = playing
  },
  text: (target, value: string) => {
    target.text = target.fuiFromPackage(value)
  },
  icon: (target, value: string) => {
    target.icon = value
  },
}

const plans = new WeakMap<TransitionData, Plan>()

function planOf(data: TransitionData): Plan {
  let plan = plans.get(data)
  if (!plan) {
    plan = compile(data)
    plans.set(data, plan)
  }
  return plan
}

function compile(data: TransitionData): Plan {
  const tracks: Track[] = []
  const cues: Cue[] = Object.entries(data.labels ?? {}).map(([label, at]) => ({ at, target: [], label }))
  for (const track of data.tracks) {
    const target = track.target ? track.target.split('/') : []
    if (track.prop === 'sound' || track.prop === 'transition') {
      for (const [at, value] of track.keys) cues.push({ at, target, [track.prop]: Array.isArray(value) ? value : [value, 1] })
    } else {
      tracks.push({ target, write: WRITERS[track.prop], keys: track.keys.map((key) => compileKey(track.prop, key)) })
    }
  }
  cues.sort((a, b) => a.at - b.at)
  const ends = [...tracks.map((track) => track.keys[track.keys.length - 1]?.at ?? 0), ...cues.map((cue) => cue.at)]
  return { duration: Math.max(0, ...ends), tracks, cues }
}

function compileKey(prop: TrackData['prop'], [at, value, ease]: TrackData['keys'][number]): Key {
  return { at, value: toNumbers(prop, value), ease: ease === undefined ? null : easingOf(ease) }
}

function toNumbers(prop: TrackData['prop'], value: unknown): unknown {
  if (prop === 'color') {
    const { r, g, b, a } = Color.fromHex(String(value))
    return [r, g, b, a]
  }
  return typeof value === 'number' ? [value, value] : value
}

// --- playing

/** The state of a track in the present repetition. */
interface TrackState {
  track: Track
  object: FuiObject
  /** The last key that has been passed; -1 before the first. */
  key: number
  /** The key whose final value was written. It is written only once, because code may change the property after that. */
  written: number
}

/** An animation that the package describes for a component. */
export class FuiTransition {
  readonly name: string
  autoPlay: boolean
  /** 0 stops the time. */
  timeScale = 1
  /** Called at every end, whoever started the transition. */
  onEnd: (() => void) | null = null

  private readonly hooks = new Map<string, () => void>()
  private _playing = false
  /** Changed by every start and stop, so that a step notices when a callback has stopped or restarted the transition. */
  private runId = 0
  private startFrame = 0
  private isFirstStep = false
  private done: (() => void) | null = null
  private roundsLeft = 0
  private delay = 0
  private from = 0
  private to = 0
  private time = 0
  private trackStates: TrackState[] = []
  private nextCue = 0

  constructor(
    readonly owner: FuiComponent,
    private readonly data: TransitionData,
  ) {
    this.name = data.name
    this.autoPlay = data.auto === true
  }

  /** True from `play` to the end or `stop`, also during the delay. */
  get playing(): boolean {
    return this._playing
  }

  /** `times`: -1 for endless. `from` and `to`: seconds of the animation; -1 for its end. */
  play(done: (() => void) | null = null, times = 1, delay = 0, from = 0, to = -1): void {
    if (this.owner.isDisposed) return
    const { duration, tracks } = planOf(this.data)
    this.runId++
    this.done = done
    this.roundsLeft = times < 0 ? Number.POSITIVE_INFINITY : Math.max(1, times)
    this.delay = delay
    this.to = to < 0 ? duration : Math.min(to, duration)
    this.from = Math.min(from, this.to)
    this.startFrame = frames.count
    this.isFirstStep = true
    this.trackStates = []
    for (const track of tracks) {
      const object = this.find(track.target)
      if (object) this.trackStates.push({ track, object, key: -1, written: -1 })
    }
    this._playing = true
    this.rewind()
    this.write(this.from)
    uiMotion.add(this.step, this)
  }

  stop(toEnd = true, runDone = false): void {
    if (!this._playing) return
    if (toEnd) this.write(this.to)
    for (const [index, cue] of planOf(this.data).cues.entries()) {
      if (cue.transition) this.stopInner(cue, toEnd, index >= this.nextCue)
    }
    if (runDone) this.finish()
    else this.halt()
  }

  /** `fn` is called each time the animation passes that label. */
  hook(label: string, fn: () => void): void {
    this.hooks.set(label, fn)
  }

  clearHooks(): void {
    this.hooks.clear()
  }

  /** Called when the owner is added to the stage. */
  fuiPlayAuto(): void {
    if (this.autoPlay) this.play(null, this.data.times, this.data.delay)
  }

  private step(dt: number): void {
    if (this.owner.isDisposed) {
      this.halt()
      return
    }
    // The frame in which it was started doesn't count.
    if (frames.count === this.startFrame) return
    let passed = (this.isFirstStep ? Math.min(dt, LONGEST_FIRST_STEP) : dt) * this.timeScale
    this.isFirstStep = false
    if (this.delay > 0) {
      this.delay -= passed
      if (this.delay > 0) return
      passed = -this.delay
    }
    this.time += passed
    const run = this.runId
    while (this.time >= this.to) {
      this.advance(this.to)
      if (run !== this.runId) return
      if (--this.roundsLeft <= 0) {
        this.finish()
        return
      }
      const rest = this.time - this.to
      this.rewind()
      // A repetition without length has no more to show in this frame.
      if (this.to <= this.from) return
      // After a long time in the background, an endless animation must not play the sounds of all missed repetitions.
      this.time += this.roundsLeft === Number.POSITIVE_INFINITY ? rest % (this.to - this.from) : rest
    }
    this.advance(this.time)
  }

  private finish(): void {
    const done = this.done
    this.halt()
    if (done) guard(done)
    if (this.onEnd) guard(this.onEnd)
  }

  private halt(): void {
    this.runId++
    this._playing = false
    this.done = null
    this.trackStates = []
    uiMotion.remove(this.step, this)
  }

  /** Handles all keys and cues after the last step, up to and including that time. */
  private advance(time: number): void {
    this.write(time)
    const { cues } = planOf(this.data)
    const run = this.runId
    while (run === this.runId && this.nextCue < cues.length && cues[this.nextCue].at <= time) this.runCue(cues[this.nextCue++])
  }

  private rewind(): void {
    this.time = this.from
    const { cues } = planOf(this.data)
    this.nextCue = cues.findIndex((cue) => cue.at >= this.from)
    if (this.nextCue < 0) this.nextCue = cues.length
    for (const state of this.trackStates) {
      state.key = -1
      state.written = -1
    }
  }

  private write(time: number): void {
    for (const state of this.trackStates) {
      const { keys } = state.track
      while (state.key + 1 < keys.length && keys[state.key + 1].at <= time) state.key++
      if (state.key < 0) continue
      const from = keys[state.key]
      const to = keys[state.key + 1]
      if (to?.ease && time > from.at) {
        const t = to.ease((time - from.at) / (to.at - from.at))
        put(state, mix(from.value as Numbers, to.value as Numbers, t))
        state.written = -1
      } else if (state.written !== state.key) {
        put(state, from.value)
        state.written = state.key
      }
    }
  }

  private runCue(cue: Cue): void {
    if (cue.label !== undefined) {
      const hook = this.hooks.get(cue.label)
      if (hook) guard(hook)
    } else if (cue.sound) {
      const clip = this.owner.packageItem?.owner.fuiItemOf(cue.sound[0])?.clip
      if (clip) uiStage.root?.playOnce(clip, cue.sound[1])
    } else if (cue.transition) {
      this.inner(cue)?.play(null, cue.transition[1])
    }
  }

  private inner(cue: Cue): FuiTransition | null {
    const target = this.find(cue.target) as FuiComponent | null
    return (cue.transition && target?.getTransition?.(cue.transition[0])) || null
  }

  /** Stops a transition that this one plays. With `toEnd`, one that hasn't begun yet gets its end state too. */
  private stopInner(cue: Cue, toEnd: boolean, isAhead: boolean): void {
    const inner = this.inner(cue)
    if (toEnd && isAhead) inner?.play()
    inner?.stop(toEnd)
  }

  private find(path: string[]): FuiObject | null {
    let object: FuiObject | null = this.owner
    for (const name of path) object = (object as FuiComponent | null)?.getChild?.(name) ?? null
    return object
  }
}

function put({ object, track }: TrackState, value: unknown): void {
  if (object.fuiGears) object.fuiGears.animate(track.write, value)
  else track.write(object, value as never)
}

const mixed: number[] = []

/** Returns a shared list, whose values the writers copy. */
function mix(from: Numbers, to: Numbers, t: number): Numbers {
  for (let i = 0; i < to.length; i++) mixed[i] = from[i] + (to[i] - from[i]) * t
  return mixed
}
