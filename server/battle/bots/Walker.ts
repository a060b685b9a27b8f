import type { Bot } from '#server/battle/bots/Bot'
import { Paths } from '#server/battle/bots/Paths'
import { shareBefore } from '#server/battle/Ground'
import type { Match } from '#server/battle/Match'
import type { Point } from '#server/battle/points'
import { angleBetween, distance, heading } from '#server/battle/points'
import type { Seat } from '#server/battle/state'
import { BOTS, REACH } from '#server/battle/tuning'

/** A leg is kept while the better one turns off by less than this, and it has some way to go. */
const SAME_HEADING = 0.2
const WORTH_KEEPING = 60
const ARRIVED = 4

/** Takes a bot to its goal, leg by leg, with the requests that a person would send. */
export class Walker {
  readonly paths: Paths
  goal: Point | null = null
  private progress = { pos: { x: 0, y: 0 } as Point, time: 0 }

  constructor(
    private readonly match: Match,
    private readonly seat: Seat,
    private readonly hands: Pick<Bot, 'play'>,
  ) {
    this.paths = Paths.of(match.ground)
  }

  /** false when the way is barred, or the bot gets no further. */
  goTo(goal: Point): boolean {
    const { time } = this.match
    const { pos, isHeld } = this.seat.hero
    if (!this.goal || isHeld || distance(pos, this.progress.pos) > BOTS.leastProgress) this.progress = { pos, time }
    this.goal = goal
    if (isHeld || (time - this.progress.time < BOTS.stuckAfter && this.takeLeg(goal))) return true
    this.stop()
    return false
  }

  stop(): void {
    this.goal = null
    if (this.seat.hero.move) this.hands.play('stopMove')
  }

  /** In every frame, so that the bot doesn't stand at a corner until it thinks again. */
  step(): void {
    const { move, pos, isHeld } = this.seat.hero
    if (this.goal && !isHeld && move && pos === move.target && !this.takeLeg(this.goal)) this.stop()
  }

  private takeLeg(goal: Point): boolean {
    const { move, pos } = this.seat.hero
    const target = this.paths.nextLeg(pos, goal)
    const door = this.match.doors.all.find(({ isOpen, shape }) => !isOpen && shareBefore(shape, pos, target) < 1)
    if (door && distance(pos, door.shape.middle) <= REACH.door && !this.hands.play('openDoor', { doorId: door.id })) return false
    if (distance(pos, target) < ARRIVED) return false
    const rad = heading(pos, target)
    const keepsLeg = move && distance(pos, move.target) > WORTH_KEEPING && angleBetween(rad, heading(pos, move.target)) < SAME_HEADING
    if (!keepsLeg) this.hands.play('startMove', { target, rad })
    return true
  }
}
