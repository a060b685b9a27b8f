/** Seconds. After the finger has left, the content glides as far as it would go in this time at the finger's speed. */
const GLIDE_SECONDS = 0.4
/** A finger that rested this long (ms) before it left throws nothing. */
const STILL_MS = 100
/** Units per second; slower is no throw. */
const MIN_FLING_SPEED = 60
const MOST_SPEED = 6000
/** Beyond an end, the content follows the finger by this share. */
const PULL_SHARE = 1 / 3
const LIMIT_STEPS = 20
const SETTLE_SECONDS = 0.3
const SCROLL_SECONDS = 0.5

interface Glide {
  from: number
  to: number
  seconds: number
  elapsed: number
  /** Asked each frame for `to`, because rows that are measured on the way move what lies behind them. null: a throw. */
  aim: (() => number) | null
  /** The place to which the content returns from beyond an end. */
  back: number | null
}

export function modulo(value: number, round: number): number {
  const rest = value % round
  // A value just below 0 rounds up to a full round.
  return rest < 0 && rest + round < round ? rest + round : Math.max(0, rest)
}

/** One direction of a scroll pane: where its content stands, and how it moves. */
export class ScrollAxis {
  /** Whether the pane scrolls this way at all. */
  on = false
  view = 0
  content = 0
  /** Length of one round of a strip without ends; 0: it has ends. */
  roundLength = 0
  /** The content's place; outside the ends while it is pulled there. */
  at = 0
  /** Limits of a short strip, for fingers and throws. */
  limit: ((at: number) => number) | null = null

  private finger = 0
  /** The place that the content would have without resistance. */
  private unlimitedAt = 0
  private fingerSpeed = 0
  private measuredAt = 0
  private travel = 0
  private glide: Glide | null = null

  /** How much of the content is out of sight. */
  get overlap(): number {
    return this.on ? Math.max(0, Math.ceil(this.content - this.view)) : 0
  }

  get movable(): boolean {
    return this.on && (this.roundLength > 0 || this.overlap > 0)
  }

  get isGliding(): boolean {
    return this.glide !== null
  }

  /** Units per second at which it glides. */
  get glideSpeed(): number {
    const glide = this.glide
    if (!glide) return 0
    const left = Math.max(0, 1 - glide.elapsed / glide.seconds)
    return (3 * Math.abs(glide.to - glide.from) * left ** 2) / glide.seconds
  }

  /** The nearest place between the ends, or the same place within the round. */
  clamp(at: number): number {
    if (this.roundLength > 0 && this.on) return modulo(at, this.roundLength)
    return Math.min(Math.max(0, at), this.overlap)
  }

  /** Everything that moves moves along: sizes before the view have changed. */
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

  /** The speed at which the finger leaves. */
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

  /** Goes on at that speed, over an end and back, and comes to rest where `settle` says. */
  release(speed: number, bounceBack: boolean, settle: (at: number) => number): void {
    const free = this.flingTarget(speed)
    const end = this.roundLength > 0 ? free : this.clamp(free)
    const rest = settle(end)
    const beyond = free - end
    if (bounceBack && speed !== 0 && beyond !== 0 && this.at === this.clamp(this.at)) {
      this.startFling(end + Math.sign(beyond) * Math.min(Math.abs(beyond) * PULL_SHARE, this.view / 6), speed, rest)
    } else this.startFling(rest, speed, null)
  }

  /** An animated scroll; in a ring the short way. */
  glideTo(place: () => number): void {
    const turns = this.roundLength > 0 ? Math.round((this.at - place()) / this.roundLength) * this.roundLength : 0
    const aim = () => (this.roundLength > 0 ? place() + turns : this.clamp(place()))
    if (aim() !== this.at) this.glide = { from: this.at, to: 0, seconds: SCROLL_SECONDS, elapsed: 0, aim, back: null }
  }

  stop(): void {
    this.glide = null
  }

  /**
   * The content or the view has another length while the content moves or is held. In a ring its place is one of the new round; a throw that would
   * come to rest beyond the new end stops there.
   */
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

  /** Whether it moved. */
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

  /** How far a throw gets: up to the first place that its limits don't allow. */
  private flingTarget(speed: number): number {
    const way = speed * GLIDE_SECONDS
    if (way === 0 || !this.limit || this.roundLength === 0) return this.at + way
    for (let i = 1; i <= LIMIT_STEPS; i++) {
      const at = this.clamp(this.at + (way * i) / LIMIT_STEPS)
      if (this.limit(at) !== at) return this.at + (way * (i - 1)) / LIMIT_STEPS
    }
    return this.at + way
  }

  /** The way begins at the given speed and slows down evenly. */
  private startFling(to: number, speed: number, back: number | null): void {
    const way = to - this.at
    if (way === 0 && back === null) return
    const seconds = way * speed > 0 ? Math.min(3 * GLIDE_SECONDS, Math.max(0.1, (3 * way) / speed)) : SETTLE_SECONDS
    this.glide = { from: this.at, to, seconds, elapsed: 0, aim: null, back }
  }
}
