import { guard } from '#platform/engine/current'
import type { EasingFn } from '#platform/engine/easing'
import { easingOf } from '#platform/engine/easing'
import { frames } from '#platform/engine/loop'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiMovieClip } from '#platform/ui/FuiMovieClip'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { TrackData, TrackValues, TransitionData } from '#platform/ui/format'
import { uiMotion } from '#platform/ui/frame'
import { uiStage } from '#platform/ui/stage'
import { Color } from '#platform/util/Color'

/** The frame in which a screen was built is long; counted in full, it would swallow the start of every opening animation. */
const LONGEST_FIRST_STEP = 1 / 30

// --- what a transition does, worked out once for all components of an item

/** Values that can stand between two keys are lists of numbers, all others are taken as they are. */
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
/** Happens when the play head comes by: a sound, another transition, a hook. */
interface Moment {
  at: number
  target: string[]
  sound?: [item: string, volume: number]
  transition?: [name: string, times: number]
  label?: string
}
interface Plan {
  duration: number
  tracks: Track[]
  moments: Moment[]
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
    target.text = value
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
  const moments: Moment[] = Object.entries(data.labels ?? {}).map(([label, at]) => ({ at, target: [], label }))
  for (const track of data.tracks) {
    const target = track.target ? track.target.split('/') : []
    if (track.prop === 'sound' || track.prop === 'transition') {
      for (const [at, value] of track.keys) moments.push({ at, target, [track.prop]: Array.isArray(value) ? value : [value, 1] })
    } else {
      tracks.push({ target, write: WRITERS[track.prop], keys: track.keys.map((key) => compileKey(track.prop, key)) })
    }
  }
  moments.sort((a, b) => a.at - b.at)
  const ends = [...tracks.map((track) => track.keys[track.keys.length - 1]?.at ?? 0), ...moments.map((moment) => moment.at)]
  return { duration: Math.max(0, ...ends), tracks, moments }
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

/** How far one track has come in this round. */
interface Head {
  track: Track
  object: FuiObject
  /** The last key passed, -1 before the first. */
  key: number
  /** The key whose value stands now: it is written once, and code may change it after that. */
  written: number
}

/** An animation of a component that its package describes. */
export class FuiTransition {
  readonly name: string
  autoPlay: boolean
  /** 0 freezes. */
  timeScale = 1
  /** Stays set, and runs at every end, whoever started the transition. */
  onEnd: (() => void) | null = null

  private readonly _hooks = new Map<string, () => void>()
  private _playing = false
  /** Changes with every start and stop, so that a step can see whether a callback has interfered. */
  private _run = 0
  private _startFrame = 0
  private _isFirstStep = false
  private _done: (() => void) | null = null
  private _roundsLeft = 0
  private _delay = 0
  private _from = 0
  private _to = 0
  private _time = 0
  private _heads: Head[] = []
  private _moment = 0

  constructor(
    readonly owner: FuiComponent,
    private readonly _data: TransitionData,
  ) {
    this.name = _data.name
    this.autoPlay = _data.auto === true
  }

  /** True from `play`, the delay included, to the end or `stop`. */
  get playing(): boolean {
    return this._playing
  }

  /** `times` -1: endless; `from` and `to` in seconds of the authored time, `to` -1: the end. */
  play(done: (() => void) | null = null, times = 1, delay = 0, from = 0, to = -1): void {
    if (this.owner.isDisposed) return
    const { duration, tracks } = planOf(this._data)
    this._run++
    this._done = done
    this._roundsLeft = times < 0 ? Number.POSITIVE_INFINITY : Math.max(1, times)
    this._delay = delay
    this._to = to < 0 ? duration : Math.min(to, duration)
    this._from = Math.min(from, this._to)
    this._startFrame = frames.count
    this._isFirstStep = true
    this._heads = []
    for (const track of tracks) {
      const object = this._find(track.target)
      if (object) this._heads.push({ track, object, key: -1, written: -1 })
    }
    this._playing = true
    this._rewind()
    this._write(this._from)
    uiMotion.add(this._step, this)
  }

  stop(toEnd = true, runDone = false): void {
    if (!this._playing) return
    if (toEnd) this._write(this._to)
    for (const [index, moment] of planOf(this._data).moments.entries()) {
      if (moment.transition) this._stopInner(moment, toEnd, index >= this._moment)
    }
    if (runDone) this._finish()
    else this._halt()
  }

  /** Runs each time the play head passes that label. */
  hook(label: string, fn: () => void): void {
    this._hooks.set(label, fn)
  }

  clearHooks(): void {
    this._hooks.clear()
  }

  /** Called when the owner comes on the stage. */
  fuiPlayAuto(): void {
    if (this.autoPlay) this.play(null, this._data.times, this._data.delay)
  }

  private _step(dt: number): void {
    if (this.owner.isDisposed) {
      this._halt()
      return
    }
    // Never over in the frame in which it began.
    if (frames.count === this._startFrame) return
    let passed = (this._isFirstStep ? Math.min(dt, LONGEST_FIRST_STEP) : dt) * this.timeScale
    this._isFirstStep = false
    if (this._delay > 0) {
      this._delay -= passed
      if (this._delay > 0) return
      passed = -this._delay
    }
    this._time += passed
    const run = this._run
    while (this._time >= this._to) {
      this._advance(this._to)
      if (run !== this._run) return
      if (--this._roundsLeft <= 0) {
        this._finish()
        return
      }
      const rest = this._time - this._to
      this._rewind()
      // A round without length has nothing more to show in this frame.
      if (this._to <= this._from) return
      // After a night in the background, an endless animation must not play the sounds of all its missed rounds.
      this._time += this._roundsLeft === Number.POSITIVE_INFINITY ? rest % (this._to - this._from) : rest
    }
    this._advance(this._time)
  }

  private _finish(): void {
    const done = this._done
    this._halt()
    if (done) guard(done)
    if (this.onEnd) guard(this.onEnd)
  }

  private _halt(): void {
    this._run++
    this._playing = false
    this._done = null
    this._heads = []
    uiMotion.remove(this._step, this)
  }

  /** Everything between the last step and that time, the times themselves included. */
  private _advance(time: number): void {
    this._write(time)
    const { moments } = planOf(this._data)
    const run = this._run
    while (run === this._run && this._moment < moments.length && moments[this._moment].at <= time) this._happen(moments[this._moment++])
  }

  private _rewind(): void {
    this._time = this._from
    const { moments } = planOf(this._data)
    this._moment = moments.findIndex((moment) => moment.at >= this._from)
    if (this._moment < 0) this._moment = moments.length
    for (const head of this._heads) {
      head.key = -1
      head.written = -1
    }
  }

  private _write(time: number): void {
    for (const head of this._heads) {
      const { keys } = head.track
      while (head.key + 1 < keys.length && keys[head.key + 1].at <= time) head.key++
      if (head.key < 0) continue
      const from = keys[head.key]
      const to = keys[head.key + 1]
      if (to?.ease && time > from.at) {
        const t = to.ease((time - from.at) / (to.at - from.at))
        put(head, mix(from.value as Numbers, to.value as Numbers, t))
        head.written = -1
      } else if (head.written !== head.key) {
        put(head, from.value)
        head.written = head.key
      }
    }
  }

  private _happen(moment: Moment): void {
    if (moment.label !== undefined) {
      const hook = this._hooks.get(moment.label)
      if (hook) guard(hook)
    } else if (moment.sound) {
      const clip = this.owner.packageItem?.owner.fuiItemOf(moment.sound[0])?.clip
      if (clip) uiStage.root?.playOnce(clip, moment.sound[1])
    } else if (moment.transition) {
      this._inner(moment)?.play(null, moment.transition[1])
    }
  }

  private _inner(moment: Moment): FuiTransition | null {
    const target = this._find(moment.target) as FuiComponent | null
    return (moment.transition && target?.getTransition?.(moment.transition[0])) || null
  }

  /** An inner transition that hadn't begun yet is brought to its end state too. */
  private _stopInner(moment: Moment, toEnd: boolean, isAhead: boolean): void {
    const inner = this._inner(moment)
    if (toEnd && isAhead) inner?.play()
    inner?.stop(toEnd)
  }

  private _find(path: string[]): FuiObject | null {
    let object: FuiObject | null = this.owner
    for (const name of path) object = (object as FuiComponent | null)?.getChild?.(name) ?? null
    return object
  }
}

function put({ object, track }: Head, value: unknown): void {
  if (object.fuiGears) object.fuiGears.animate(track.write, value)
  else track.write(object, value as never)
}

const mixed: number[] = []

/** Mixes into one shared list, because the writers copy what they are given. */
function mix(from: Numbers, to: Numbers, t: number): Numbers {
  for (let i = 0; i < to.length; i++) mixed[i] = from[i] + (to[i] - from[i]) * t
  return mixed
}
