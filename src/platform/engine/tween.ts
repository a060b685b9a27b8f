import { guard } from '#platform/engine/current'
import type { Easing, EasingFn } from '#platform/engine/easing'
import { easingOf } from '#platform/engine/easing'
import { frames, LONGEST_FIRST_STEP, setStep } from '#platform/engine/loop'

export type { Easing } from '#platform/engine/easing'

/** A step writes its fields over its time, waits, or makes a `call`, which takes no time. */
interface Step<T> {
  seconds: number
  fields: Record<string, unknown> | null
  relative: boolean
  easing: EasingFn
  onUpdate: ((target: T) => void) | null
  call: (() => void) | null
}

interface Track {
  write(this: object, value: unknown): void
  from: unknown
  to: unknown
}

interface StepOptions<T> {
  easing?: Easing
  onUpdate?: (target: T) => void
}

type Numbers = Record<string, number>

/** All running tweens, in order of starting. A stopped one is replaced by `HOLE`, which the next frame removes. */
let active: Tween<object>[] = []

function isDead(target: object): boolean {
  const t = target as { isValid?: boolean; isDisposed?: boolean }
  return t.isValid === false || t.isDisposed === true
}

/** For a field that is a record of numbers, such as a colour, it makes a new record each time, because setters compare it with the old one. */
function mix(from: unknown, to: unknown, t: number): unknown {
  if (typeof to === 'number') return t === 1 ? to : (from as number) + (to - (from as number)) * t
  const value = Object.assign(Object.create(Object.getPrototypeOf(from)), from) as Numbers
  for (const key of Object.keys(to as Numbers)) value[key] = mix(value[key], (to as Numbers)[key], t) as number
  return value
}

function plus(from: unknown, by: unknown): unknown {
  if (typeof by === 'number') return (from as number) + by
  const sum: Numbers = {}
  for (const key of Object.keys(by as Numbers)) sum[key] = (from as Numbers)[key] + (by as Numbers)[key]
  return sum
}

/** Looks the setter up once, because finding it by name in every frame costs several times as much as calling it. */
function writerOf(target: object, key: string): Track['write'] {
  let holder: object | null = target
  while (holder && !Object.hasOwn(holder, key)) holder = Object.getPrototypeOf(holder)
  const setter = holder && Object.getOwnPropertyDescriptor(holder, key)?.set
  return (
    setter ??
    ((value) => {
      ;(target as Record<string, unknown>)[key] = value
    })
  )
}

/** Changes fields of one object in steps that follow one another. */
export class Tween<T extends object> {
  private readonly target: T
  private readonly steps: Step<T>[] = []
  private updateListener: ((target: T) => void) | null = null
  private _running = false
  private paused = false
  private startFrame = 0
  private isFirstStep = false
  private index = 0
  private elapsed = 0
  private tracks: Track[] | null = null

  constructor(target: T) {
    this.target = target
  }

  get running(): boolean {
    return this._running
  }

  get engTarget(): T {
    return this.target
  }

  to(seconds: number, props: Partial<T>, options?: StepOptions<T>): this {
    return this.add(seconds, props, false, options)
  }

  by(seconds: number, props: Partial<T>, options?: StepOptions<T>): this {
    return this.add(seconds, props, true, options)
  }

  delay(seconds: number): this {
    return this.add(seconds, null, false)
  }

  call(fn: () => void): this {
    this.add(0, null, false)
    this.steps[this.steps.length - 1].call = fn
    return this
  }

  /** Called after every frame that wrote something. */
  onUpdate(fn: (target: T) => void): this {
    this.updateListener = fn
    return this
  }

  start(): this {
    if (this._running) this.stop()
    this._running = true
    this.paused = false
    this.startFrame = frames.count
    this.isFirstStep = true
    this.index = 0
    this.elapsed = 0
    this.tracks = null
    active.push(this as unknown as Tween<object>)
    return this
  }

  stop(): void {
    if (!this._running) return
    this._running = false
    const at = active.indexOf(this as unknown as Tween<object>)
    if (at >= 0) active[at] = HOLE
  }

  pause(): void {
    this.paused = true
  }

  resume(): void {
    this.paused = false
  }

  engStep(dt: number): void {
    if (this.paused || !this.isDue) return
    if (isDead(this.target)) {
      this.stop()
      return
    }
    this.elapsed += this.isFirstStep ? Math.min(dt, LONGEST_FIRST_STEP) : dt
    this.isFirstStep = false
    let wrote = false
    // A `call` may have stopped or restarted the tween, so this is checked after each step.
    while (this.isDue) {
      const step = this.steps[this.index]
      if (!step) {
        this.stop()
        break
      }
      if (step.fields) wrote = this.write(step) || wrote
      if (this.elapsed < step.seconds) break
      this.elapsed -= step.seconds
      this.index++
      this.tracks = null
      if (!step.call) continue
      if (wrote) this.tell()
      wrote = false
      guard(step.call)
      if (isDead(this.target)) this.stop()
    }
    if (wrote) this.tell()
  }

  /** False in the frame in which it was started, also when it was restarted by one of its own calls. */
  private get isDue(): boolean {
    return this._running && this.startFrame !== frames.count
  }

  private tell(): void {
    if (this.updateListener) guard(this.updateListener, null, this.target)
  }

  private add(seconds: number, props: Partial<T> | null, relative: boolean, options?: StepOptions<T>): this {
    const fields = props as Record<string, unknown> | null
    this.steps.push({ seconds: Math.max(0, seconds), fields, relative, easing: easingOf(options?.easing), onUpdate: options?.onUpdate ?? null, call: null })
    return this
  }

  private write(step: Step<T>): boolean {
    const target = this.target as Record<string, unknown>
    const fields = step.fields as Record<string, unknown>
    this.tracks ??= Object.keys(fields).map((key) => {
      const from = target[key]
      return { write: writerOf(target, key), from, to: step.relative ? plus(from, fields[key]) : fields[key] }
    })
    const done = this.elapsed >= step.seconds
    const t = done ? 1 : step.easing(this.elapsed / step.seconds)
    for (const track of this.tracks) track.write.call(target, mix(track.from, track.to, t))
    if (step.onUpdate) guard(step.onUpdate, null, this.target)
    return true
  }
}

const HOLE = new Tween<object>({})

export function tween<T extends object>(target: T): Tween<T> {
  return new Tween(target)
}

export function stopTweensOf(target: object): void {
  for (const one of active) if (one !== HOLE && one.engTarget === target) one.stop()
}

/** For finding leaks. */
export function countTweens(): number {
  return active.reduce((sum, one) => sum + (one === HOLE ? 0 : 1), 0)
}

setStep('tweens', (dt) => {
  let holes = 0
  for (const one of active) {
    if (one === HOLE) holes++
    else guard(one.engStep, one, dt)
  }
  if (holes > 0) active = active.filter((one) => one !== HOLE)
})

export interface ValueTween {
  /** `complete`: jumps to the last value and calls `onStep` and `onEnd`. */
  kill(complete?: boolean): void
}

export function tweenValue(
  from: number,
  to: number,
  seconds: number,
  options: { delay?: number; easing?: Easing; onStep(value: number): void; onEnd?(): void },
): ValueTween {
  const state = { value: from }
  const run = tween(state)
    .delay(options.delay ?? 0)
    .to(seconds, { value: to }, { easing: options.easing, onUpdate: () => options.onStep(state.value) })
    .call(() => options.onEnd?.())
    .start()
  return {
    kill(complete = false) {
      if (!run.running) return
      run.stop()
      if (!complete) return
      state.value = to
      options.onStep(to)
      options.onEnd?.()
    },
  }
}
