/*
 * Keeps track of which doors are open and which are locked for one camp. Requests to open or close
 * pass through `findReachable` and can be refused, while `lock` comes from an effect and shuts the
 * door even on heroes who stand in it. A lock is the door's `ban`; it ends by its own timer or
 * when the camp that set it opens the door. After a door shuts, the walks that it now blocks are
 * cut.
 */
import type { Obstacle } from '#server/battle/Ground'
import { clearance } from '#server/battle/Ground'
import { distance, least } from '#server/battle/points'
import type { Refusal } from '#server/battle/refusals'
import { NO_SUCH, NOT_NOW, TOO_FAR } from '#server/battle/refusals'
import { isFree, isUnder } from '#server/battle/rules/conditions'
import { Rule } from '#server/battle/rules/Rule'
import { doorEntry } from '#server/battle/snapshot'
import type { Door, Hero, Use } from '#server/battle/state'
import { REACH } from '#server/battle/tuning'
import type { Request } from '#server/requests'

/** All are closed when a match begins. */
export class Doors extends Rule {
  /**
   * Set up while the rule is constructed, so the match must have its ground by then. A `doorId` of
   * 3 becomes `door_3`, the form in which requests name it.
   */
  readonly all: readonly Door[] = this.match.ground.obstacles
    .filter(({ group }) => group === 'door')
    .map((shape) => ({ id: `door_${shape.props.doorId}`, shape, isOpen: false }))

  isClosed(obstacle: Obstacle): boolean {
    // Compared by identity, because each door keeps the ground's own obstacle as its `shape`.
    return obstacle.group === 'door' && this.all.some(({ shape, isOpen }) => shape === obstacle && !isOpen)
  }

  open(hero: Hero, { doorId }: Request): Refusal {
    const door = this.findReachable(hero, doorId)
    if (typeof door === 'string') return door
    if (door.isOpen) return NOT_NOW
    if (door.ban && door.ban.camp !== hero.seat.camp) return '门被封住了'
    // When the locking camp opens its door, the lock ends for everybody, not only for this
    // passage.
    this.unlock(door)
    door.isOpen = true
    this.match.push('BATTLE_BOR_OPEN_DOOR_FINISH', { doorId: door.id })
  }

  close(hero: Hero, { doorId }: Request): Refusal {
    const door = this.findReachable(hero, doorId)
    if (typeof door === 'string') return door
    if (!door.isOpen) return NOT_NOW
    if (this.standingIn(door).length > 0) return '有人挡住了门'
    door.isOpen = false
    this.match.push('BATTLE_BRO_CLOSE_DOOR_FINISH', { doorId: door.id })
    this.match.moves.cutBlockedWalks()
  }

  /** Closes the named or else the nearest door against the other camps. */
  lock({ caster, doorId }: Use, time: number): void {
    const gap = (door: Door) => distance(caster.pos, door.shape.middle)
    // A named door counts only within twice the usual reach. Otherwise the nearest one is taken,
    // however far away it is.
    const door = this.all.find((one) => one.id === doorId && gap(one) <= 2 * REACH.door) ?? least(this.all, gap)
    if (!door) return
    const startTime = this.match.time
    // Otherwise the old timer would end the new lock too early: with locks of 5 s set at 0 s and 3
    // s, it would unlock at 5 s instead of 8 s.
    door.ban?.timer.cancel()
    door.ban = { camp: caster.seat.camp, startTime, endTime: startTime + time, timer: this.match.after(time, () => this.unlock(door)) }
    door.isOpen = false
    for (const hero of this.standingIn(door)) this.pushOut(hero, door)
    this.match.push('BATTLE_EFFECT_OPEN_DOOR_BAN', { doorId: door.id, ...doorEntry(this.match, door).doorBan! })
    this.match.moves.cutBlockedWalks()
  }

  /** Nobody can walk out of a closed door, so who passed through it and no longer can is put beside it. */
  release(hero: Hero): void {
    // With this status the hero may stay inside a closed door.
    if (isUnder(hero, 'STATUS_TYPE_CORSS_DOOR')) return
    const door = this.all.find(({ shape, isOpen }) => !isOpen && clearance(shape, hero.pos) <= 0)
    if (door) this.pushOut(hero, door)
  }

  /** The door, or the reason why the hero can't use it. */
  private findReachable(hero: Hero, doorId: string | undefined): Door | string {
    const door = this.all.find(({ id }) => id === doorId)
    if (!door) return NO_SUCH
    if (!isFree(hero, 'STATUS_TYPE_NO_OPEN_DOOR')) return NOT_NOW
    // Callers tell a refusal from a door by its being a string. In a directed match the distance
    // doesn't count.
    return !this.match.isDirected && distance(hero.pos, door.shape.middle) > REACH.door ? TOO_FAR : door
  }

  private standingIn(door: Door): Hero[] {
    // The margin of 1 keeps a hero who just touches the door, as after `pushOut`, from counting as
    // in the way.
    return this.match.heroes.all.filter((hero) => hero.seat.overTime === null && clearance(door.shape, hero.pos) < hero.radius - 1)
  }

  private pushOut(hero: Hero, { shape: { bounds, middle } }: Door): void {
    const { x, y } = hero.pos
    // The longer side shows how the door lies, and the hero leaves across the shorter one, on his
    // side of the middle. If a wide door has its top at 40 and its middle at 50, a hero with
    // radius 15 at y 45 goes to 40 - 15 = 25.
    const isAcross = bounds.right - bounds.left > bounds.bottom - bounds.top
    if (isAcross) this.match.moves.teleport(hero, { x, y: y < middle.y ? bounds.top - hero.radius : bounds.bottom + hero.radius })
    else this.match.moves.teleport(hero, { x: x < middle.x ? bounds.left - hero.radius : bounds.right + hero.radius, y })
  }

  private unlock(door: Door): void {
    // Without a ban nothing is sent, so `open` can call this for any door.
    if (!door.ban) return
    door.ban.timer.cancel()
    door.ban = undefined
    this.match.push('BATTLE_EFFECT_CLEAR_DOOR_BAN', { doorId: door.id })
  }
}
