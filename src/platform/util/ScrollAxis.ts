/** After a fling, the content moves as far as it would in this time at the finger's speed. */
const GLIDE_SECONDS = 0.4
/** If the finger rested for this long before it left, there is no fling. */
const STILL_MS = 100
/** Units per second. */
const MIN_FLING_SPEED = 60
const MOST_SPEED = 6000
/** Beyond an end, the content moves by this share of the finger's movement. */
const PULL_SHARE = 1 / 3
const LIMIT_STEPS = 20
const SETTLE_SECONDS = 0.3
const SCROLL_SECONDS = 0.5

interface Glide {
  from: number
  to: number
  seconds: number
  elapsed: number
  /** Called each frame for the target, because rows that are measured on the way move what lies behind them. null for a fling. */
  aim: (() => number) | null
  /** The end to which the content returns when it has gone beyond it. */
  back: number | null
}

export function modulo(value: number, round: number): number {
  const rest = value % round
  // Rounding can turn a value just below 0 into a full round.
  return rest < 0 && rest + round < round ? rest + round : Math.max(0, rest)
}

/** One axis of a scroll pane: the content's position and how it moves. */
export class ScrollAxis {
  /** Whether the pane scrolls along this axis. */
  on = false
  view = 0
  content = 0
  /** The length after which a looping content repeats; 0 if it has ends. */
  roundLength = 0
  /** The content's position; beyond the ends while it is pulled there. */
  at = 0
  /** Further limits of a short looping list, for dragging and flinging. */
  limit: ((at: number) => number) | null = null

  private finger = 0
  /** The position that the content would have if it followed the finger beyond the ends. */
  private unlimitedAt = 0
  private fingerSpeed = 0
  private measuredAt = 0
  private travel = 0
  private glide: Glide | null = null

  /** The length of the content that is out of view. */
  get overlap(): number {
    return this.on ? Math.max(0, Math.ceil(this.content - this.view)) : 0
  }

  get movable(): boolean {
    return this.on && (this.roundLength > 0 || this.overlap > 0)
  }

  get isGliding(): boolean {
    return this.glide !== null
  }

  /** The present speed in units per second, when no finger moves it. */
  get glideSpeed(): number {
    const glide = this.glide
    if (!glide) return 0
    const left = Math.max(0, 1 - glide.elapsed / glide.seconds)
    return (3 * Math.abs(glide.to - glide.from) * left ** 2) / glide.seconds
  }

  /** The nearest position between the ends; in a loop, the same position within the first round. */
  clamp(at: number): number {
    if (this.roundLength > 0 && this.on) return modulo(at, this.roundLength)
    return Math.min(Math.max(0, at), this.overlap)
  }

  /** Shifts all positions, because something before the view has changed its size. */
  shift(by: number): void {
    this.at = this.roundLength > 0 ? this.clamp(this.at + by) : this.at + by
    this.unlimitedAt += by
    if (!this.glide) return
    this.glide.from += by
    this.glide.to += by
    if (this.glide.back !== null) this.glide.back += by
  }

  jump(to: number): void {
    this.glide = null
    this.at = this.clamp(to)
    this.unlimitedAt = this.at
  }

  // --- by finger

  grab(finger: number, time: number): void {
    this.glide = null
    this.finger = finger
    const beyond = this.roundLength > 0 ? 0 : this.at - this.clamp(this.at)
    this.unlimitedAt = this.at - beyond + beyond / PULL_SHARE
    this.fingerSpeed = 0
    this.travel = 0
    this.measuredAt = time
  }

  drag(finger: number, time: number, bounceBack: boolean): void {
    const way = this.finger - finger
    this.finger = finger
    this.unlimitedAt += way
    this.measure(way, time)
    const held = this.clamp(this.unlimitedAt)
    if (this.roundLength > 0) {
      this.at = this.limit ? this.limit(held) : held
      this.unlimitedAt = this.at
    } else {
      this.at = held + (bounceBack ? (this.unlimitedAt - held) * PULL_SHARE : 0)
    }
  }

  get isPulledBeyondEnd(): boolean {
    return this.roundLength === 0 && this.unlimitedAt > this.overlap
  }

  /** The finger's speed when it leaves at that time. */
  speedAt(time: number): number {
    return time - this.measuredAt < STILL_MS && Math.abs(this.fingerSpeed) >= MIN_FLING_SPEED ? this.fingerSpeed : 0
  }

  private measure(way: number, time: number): void {
    this.travel += way
    const ms = time - this.measuredAt
    if (ms < 1) return
    const speed = (this.travel / ms) * 1000
    const weight = Math.min(1, ms / 40)
    this.fingerSpeed = Math.min(MOST_SPEED, Math.max(-MOST_SPEED, this.fingerSpeed + (speed - this.fingerSpeed) * weight))
    this.travel = 0
    this.measuredAt = time
  }

  // --- by itself

  /** Called when the finger leaves. The content may go beyond an end and back, and stops where `settle` says. */
  release(speed: number, bounceBack: boolean, settle: (at: number) => number): void {
    const free = this.flingTarget(speed)
    const end = this.roundLength > 0 ? free : this.clamp(free)
    const rest = settle(end)
    const beyond = free - end
    if (bounceBack && speed !== 0 && beyond !== 0 && this.at === this.clamp(this.at)) {
      this.startFling(end + Math.sign(beyond) * Math.min(Math.abs(beyond) * PULL_SHARE, this.view / 6), speed, rest)
    } else this.startFling(rest, speed, null)
  }

  /** Scrolls smoothly; in a loop the short way. */
  glideTo(place: () => number): void {
    const turns = this.roundLength > 0 ? Math.round((this.at - place()) / this.roundLength) * this.roundLength : 0
    const aim = () => (this.roundLength > 0 ? place() + turns : this.clamp(place()))
    if (aim() !== this.at) this.glide = { from: this.at, to: 0, seconds: SCROLL_SECONDS, elapsed: 0, aim, back: null }
  }

  stop(): void {
    this.glide = null
  }

  /** Called when the length of the content or view changes during a movement. A fling that would end beyond the new end stops there. */
  keepInside(): void {
    const glide = this.glide
    if (this.roundLength > 0) this.at = this.clamp(this.at)
    if (this.roundLength > 0 || !glide || glide.aim) return
    const rest = glide.back ?? glide.to
    const end = this.clamp(rest)
    if (end === rest) return
    const speed = this.fingerSpeed * Math.sign(end - this.at)
    this.glide = null
    this.startFling(end, speed, null)
  }

  /** Returns whether it has moved. */
  step(dt: number): boolean {
    const glide = this.glide
    if (!glide) return false
    const before = this.at
    glide.elapsed += dt
    if (glide.aim) glide.to = glide.aim()
    const left = Math.max(0, 1 - glide.elapsed / glide.seconds)
    const at = glide.to - (glide.to - glide.from) * left ** 3
    this.at = this.roundLength > 0 ? this.clamp(at) : at
    if (left === 0) {
      this.glide = null
      if (glide.back !== null) this.startFling(glide.back, 0, null)
    }
    return this.at !== before
  }

  /** Where a fling ends, which is before the first position that `limit` doesn't allow. */
  private flingTarget(speed: number): number {
    const way = speed * GLIDE_SECONDS
    if (way === 0 || !this.limit || this.roundLength === 0) return this.at + way
    for (let i = 1; i <= LIMIT_STEPS; i++) {
      const at = this.clamp(this.at + (way * i) / LIMIT_STEPS)
      if (this.limit(at) !== at) return this.at + (way * (i - 1)) / LIMIT_STEPS
    }
    return this.at + way
  }

  /** Moves to `to`, beginning at the given speed and slowing down evenly. */
  private startFling(to: number, speed: number, back: number | null): void {
    const way = to - this.at
    if (way === 0 && back === null) return
    const seconds = way * speed > 0 ? Math.min(3 * GLIDE_SECONDS, Math.max(0.1, (3 * way) / speed)) : SETTLE_SECONDS
    this.glide = { from: this.at, to, seconds, elapsed: 0, aim: null, back }
  }
}
