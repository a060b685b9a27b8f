import { Walker } from '#server/battle/bots/Walker'
import { areaAt } from '#server/battle/Ground'
import type { Match } from '#server/battle/Match'
import type { HeroOperation } from '#server/battle/operations'
import type { Point } from '#server/battle/points'
import { angleBetween, distance, heading, least, nearest } from '#server/battle/points'
import { hearsHeartbeat, isDisguised, isHidden, isHuman, isStanding, isUnder } from '#server/battle/rules/conditions'
import type { Hero, Seat } from '#server/battle/state'
import { BOTS } from '#server/battle/tuning'
import type { Request } from '#server/requests'

/** What a bot does in a certain situation. Returns false if the situation isn't given, and then the bot tries the next one. */
export type Behavior = (bot: Bot) => boolean

export interface Sighting {
  hero: Hero
  /** Where the enemy was seen last. */
  pos: Point
  firstSeen: number
  lastSeen: number
}

/**
 * A computer player: what it sees and remembers, and the requests that it sends. It always knows where things and downed heroes are, but
 * standing enemies only while it sees them.
 */
export class Bot {
  readonly level: number
  readonly walker: Walker
  /** The place at which the bot's side has last reported an enemy. */
  reportedPos: Point | null = null
  /** Where the bot goes when no other behavior applies. */
  roamGoal: Point | null = null
  /** Where the bot flees to. */
  fleeGoal: Point | null = null
  /** The hero whom the bot hunts, and when the hunt began or last hit. */
  chase: { target: Hero; since: number; hp: number } | null = null
  /** When the bot begins to fight in the battleground. It differs, so that they don't all begin at once. */
  readonly peaceUntil = BOTS.peace * (1 + this.match.random.next())
  private sighting: Sighting | null = null
  /** Goals and enemies that the bot leaves alone, and until when. */
  private readonly avoidedUntil = new WeakMap<object, number>()

  constructor(
    readonly match: Match,
    readonly seat: Seat,
  ) {
    this.level = Math.min(seat.botLevel || BOTS.usualLevel, BOTS.reaction.length)
    this.walker = new Walker(match, seat, this)
  }

  get hero(): Hero {
    return this.seat.hero
  }

  /** The enemy that the bot sees or remembers, once its reaction time is over. */
  get enemy(): Sighting | null {
    const sighting = this.sighting
    return sighting && this.match.time - sighting.firstSeen >= BOTS.reaction[this.level - 1] ? sighting : null
  }

  seesNow({ lastSeen }: Sighting): boolean {
    return lastSeen === this.match.time
  }

  /** Looks for an enemy. The known one stays the target unless another is much nearer. */
  look(): void {
    const { time, heroes } = this.match
    const known = this.sighting
    const seen = heroes
      .enemiesOf(this.hero)
      .filter((enemy) => !this.avoids(enemy) && (this.sees(enemy) || (!isHuman(enemy) && hearsHeartbeat(this.hero, enemy, BOTS.heartbeat))))
    const hero = least(seen, (enemy) => distance(this.hero.pos, enemy.pos) / (enemy === known?.hero ? 2 : 1))
    if (hero) this.sighting = { hero, pos: hero.pos, firstSeen: known?.firstSeen ?? time, lastSeen: time }
    else if (known && (time - known.lastSeen > BOTS.memory || !isStanding(known.hero) || this.avoids(known.hero))) this.sighting = null
  }

  avoid(thing: object, time = BOTS.avoidTime): void {
    this.avoidedUntil.set(thing, this.match.time + time)
  }

  avoids(thing: object): boolean {
    return (this.avoidedUntil.get(thing) ?? 0) > this.match.time
  }

  /** The nearest of those that the bot doesn't avoid. */
  choose<T extends { pos: Point }>(things: readonly T[]): T | undefined {
    const open = things.filter(({ pos }) => !this.avoids(pos))
    return nearest(this.hero.pos, open)
  }

  /** The direction to the point, with an error that depends on the level. */
  aimAt(point: Point): number {
    return heading(this.hero.pos, point) + (2 * this.match.random.next() - 1) * BOTS.aimError[this.level - 1]
  }

  /** Whether the bot does it this time, with the chance for its level. */
  dares(chances: readonly number[]): boolean {
    return this.match.random.next() < chances[this.level - 1]
  }

  /** Returns false if the match refuses the operation. */
  perform(operation: HeroOperation, request: Request = {}): boolean {
    return !this.match.perform(this.seat, operation, request)
  }

  goTo(goal: Point): boolean {
    const getsOn = this.walker.goTo(goal)
    if (!getsOn) this.avoid(goal)
    return getsOn
  }

  isAt(goal: Point, reach: number = BOTS.reach): boolean {
    return distance(this.hero.pos, goal) <= reach && this.match.lines.isOpen(this.hero.pos, goal)
  }

  /** Goes there and sends the request. A place where it is refused is left alone for a while. */
  workAt(goal: Point, operation: HeroOperation, request: Request): boolean {
    if (!this.isAt(goal)) return this.goTo(goal)
    this.walker.stop()
    const isDone = this.perform(operation, request)
    if (!isDone) this.avoid(goal)
    return isDone
  }

  private sees(enemy: Hero): boolean {
    const { pos, dir, role, attribs } = this.hero
    if (!isStanding(enemy) || isHidden(enemy) || isUnder(this.hero, 'STATUS_TYPE_VIEW')) return false
    const gap = distance(pos, enemy.pos)
    const isAhead = gap <= attribs.fanScope && angleBetween(dir, heading(pos, enemy.pos)) <= ((role.viewRangeAngle ?? 0) * Math.PI) / 360
    if (gap > (role.centerScope ?? 0) && !isAhead) return false
    // A disguised enemy isn't recognised while he stands still.
    const isCovered = (isDisguised(enemy) && !enemy.move) || isUnder(enemy, 'STATUS_TYPE_DIVE') || areaAt(this.match.ground.grass, enemy.pos)
    return (!isCovered || gap <= BOTS.grassSight) && this.match.lines.isInSight(pos, enemy.pos)
  }
}
