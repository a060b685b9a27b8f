/** Seconds. After the finger has left, the content glides as far as it would go in this time at the finger's speed. */
const GLIDE = 0.4
/** A finger that rested this long (ms) before it left throws nothing. */
const HELD_STILL = 100
/** Units per second; slower is no throw. */
const LEAST_SPEED = 60
const MOST_SPEED = 6000
/** Beyond an end, the content follows the finger by this share. */
const PULL = 1 / 3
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
  ring = 0
  /** The content's place; outside the ends while it is pulled there. */
  at = 0
  /** Limits of a short strip, for fingers and throws. */
  limit: ((at: number) => number) | null = null

  private finger = 0
  /** The place that the content would have without resistance. */
  private free = 0
  private speed = 0
  private measuredAt = 0
  private travel = 0
  private glide: Glide | null = null

  /** How much of the content is out of sight. */
  get overlap(): number {
    return this.on ? Math.max(0, Math.ceil(this.content - this.view)) : 0
  }

  get movable(): boolean {
    return this.on && (this.ring > 0 || this.overlap > 0)
  }

  get isGliding(): boolean {
    return this.glide !== null
  }

  /** Units per second at which it glides. */
  get pace(): number {
    const glide = this.glide
    if (!glide) return 0
    const left = Math.max(0, 1 - glide.elapsed / glide.seconds)
    return (3 * Math.abs(glide.to - glide.from) * left ** 2) / glide.seconds
  }

  /** The nearest place between the ends, or the same place within the round. */
  hold(at: number): number {
    if (this.ring > 0 && this.on) return modulo(at, this.ring)
    return Math.min(Math.max(0, at), this.overlap)
  }

  /** Everything that moves moves along: sizes before the view have changed. */
  shift(by: number): void {
    this.at = this.ring > 0 ? this.hold(this.at + by) : this.at + by
    this.free += by
    if (!this.glide) return
    this.glide.from += by
    this.glide.to += by
    if (this.glide.back !== null) this.glide.back += by
  }

  jump(to: number): void {
    this.glide = null
    this.at = this.hold(to)
    this.free = this.at
  }

  // --- by finger

  grab(finger: number, time: number): void {
    this.glide = null
    this.finger = finger
    const beyond = this.ring > 0 ? 0 : this.at - this.hold(this.at)
    this.free = this.at - beyond + beyond / PULL
    this.speed = 0
    this.travel = 0
    this.measuredAt = time
  }

  drag(finger: number, time: number, bounceBack: boolean): void {
    const way = this.finger - finger
    this.finger = finger
    this.free += way
    this.measure(way, time)
    const held = this.hold(this.free)
    if (this.ring > 0) {
      this.at = this.limit ? this.limit(held) : held
      this.free = this.at
    } else {
      this.at = held + (bounceBack ? (this.free - held) * PULL : 0)
    }
  }

  get isPulledBeyondEnd(): boolean {
    return this.ring === 0 && this.free > this.overlap
  }

  /** The speed at which the finger leaves. */
  speedAt(time: number): number {
    return time - this.measuredAt < HELD_STILL && Math.abs(this.speed) >= LEAST_SPEED ? this.speed : 0
  }

  private measure(way: number, time: number): void {
    this.travel += way
    const ms = time - this.measuredAt
    if (ms < 1) return
    const speed = (this.travel / ms) * 1000
    const weight = Math.min(1, ms / 40)
    this.speed = Math.min(MOST_SPEED, Math.max(-MOST_SPEED, this.speed + (speed - this.speed) * weight))
    this.travel = 0
    this.measuredAt = time
  }

  // --- by itself

  /** Goes on at that speed, over an end and back, and comes to rest where `settle` says. */
  release(speed: number, bounceBack: boolean, settle: (at: number) => number): void {
    const free = this.thrownTo(speed)
    const end = this.ring > 0 ? free : this.hold(free)
    const rest = settle(end)
    const beyond = free - end
    if (bounceBack && speed !== 0 && beyond !== 0 && this.at === this.hold(this.at)) {
      this.throw(end + Math.sign(beyond) * Math.min(Math.abs(beyond) * PULL, this.view / 6), speed, rest)
    } else this.throw(rest, speed, null)
  }

  /** An animated scroll; in a ring the short way. */
  glideTo(place: () => number): void {
    const turns = this.ring > 0 ? Math.round((this.at - place()) / this.ring) * this.ring : 0
    const aim = () => (this.ring > 0 ? place() + turns : this.hold(place()))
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
    if (this.ring > 0) this.at = this.hold(this.at)
    if (this.ring > 0 || !glide || glide.aim) return
    const rest = glide.back ?? glide.to
    const end = this.hold(rest)
    if (end === rest) return
    const speed = this.pace * Math.sign(end - this.at)
    this.glide = null
    this.throw(end, speed, null)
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
    this.at = this.ring > 0 ? this.hold(at) : at
    if (left === 0) {
      this.glide = null
      if (glide.back !== null) this.throw(glide.back, 0, null)
    }
    return this.at !== before
  }

  /** How far a throw gets: up to the first place that its limits don't allow. */
  private thrownTo(speed: number): number {
    const way = speed * GLIDE
    if (way === 0 || !this.limit || this.ring === 0) return this.at + way
    for (let i = 1; i <= LIMIT_STEPS; i++) {
      const at = this.hold(this.at + (way * i) / LIMIT_STEPS)
      if (this.limit(at) !== at) return this.at + (way * (i - 1)) / LIMIT_STEPS
    }
    return this.at + way
  }

  /** The way begins at the given speed and slows down evenly. */
  private throw(to: number, speed: number, back: number | null): void {
    const way = to - this.at
    if (way === 0 && back === null) return
    const seconds = way * speed > 0 ? Math.min(3 * GLIDE, Math.max(0.1, (3 * way) / speed)) : SETTLE_SECONDS
    this.glide = { from: this.at, to, seconds, elapsed: 0, aim: null, back }
  }
}
