import type { Bot } from '#server/battle/bots/Bot'
import { Paths } from '#server/battle/bots/Paths'
import { shareBefore } from '#server/battle/Ground'
import type { Match } from '#server/battle/Match'
import type { Point } from '#server/battle/points'
import { angleBetween, distance, heading } from '#server/battle/points'
import type { Seat } from '#server/battle/state'
import { BOTS, REACH } from '#server/battle/tuning'

/** A bot stays on its present leg while the new one differs by less than this angle, and at least `MIN_REST` is left of it. */
const MAX_TURN = 0.2
const MIN_REST = 60
const ARRIVAL_DISTANCE = 4

/** Takes a bot to its goal, leg by leg, with the requests that a person would send. */
export class Walker {
  readonly paths: Paths
  goal: Point | null = null
  private progress = { pos: { x: 0, y: 0 } as Point, time: 0 }

  constructor(
    private readonly match: Match,
    private readonly seat: Seat,
    private readonly bot: Pick<Bot, 'perform'>,
  ) {
    this.paths = Paths.of(match.ground)
  }

  /** Returns false if the way is blocked, or the bot gets no further. */
  goTo(goal: Point): boolean {
    const { time } = this.match
    const { pos, isHeld } = this.seat.hero
    if (!this.goal || isHeld || distance(pos, this.progress.pos) > BOTS.minProgress) this.progress = { pos, time }
    this.goal = goal
    if (isHeld || (time - this.progress.time < BOTS.stuckAfter && this.takeLeg(goal))) return true
    this.stop()
    return false
  }

  stop(): void {
    this.goal = null
    if (this.seat.hero.move) this.bot.perform('stopMove')
  }

  /** In every frame, so that the bot doesn't stand at a corner until it thinks again. */
  step(): void {
    const { move, pos, isHeld } = this.seat.hero
    if (this.goal && !isHeld && move && pos === move.target && !this.takeLeg(this.goal)) this.stop()
  }

  private takeLeg(goal: Point): boolean {
    const { move, pos } = this.seat.hero
    const target = this.paths.nextLeg(pos, goal)
    const door = this.match.doors.all.find(({ isOpen, shape }) => !isOpen && distance(pos, shape.middle) <= REACH.door && shareBefore(shape, pos, target) < 1)
    if (door && !this.bot.perform('openDoor', { doorId: door.id })) return false
    if (distance(pos, target) < ARRIVAL_DISTANCE) return false
    const rad = heading(pos, target)
    const keepsLeg = move && distance(pos, move.target) > MIN_REST && angleBetween(rad, heading(pos, move.target)) < MAX_TURN
    if (!keepsLeg) this.bot.perform('startMove', { target, rad })
    return true
  }
}
