import type { Blocks, Obstacle } from '#server/battle/Ground'
import { clearance } from '#server/battle/Ground'
import type { Point } from '#server/battle/points'
import { distance, towards } from '#server/battle/points'
import { isUnder } from '#server/battle/rules/conditions'
import { Rule } from '#server/battle/rules/Rule'
import type { Hero } from '#server/battle/state'
import { REACH } from '#server/battle/tuning'
import { constant } from '#server/tables'

/** Checks whether there are obstacles between two points. Only closed doors count. */
export class Lines extends Rule {
  /** The table has the squares. */
  readonly pickReach = Math.sqrt(constant('pickDistance'))
  readonly rescueReach = Math.sqrt(constant('rescueDistance'))

  private readonly stopsHands = (obstacle: Obstacle) => obstacle.group === 'wall' || this.match.doors.isClosed(obstacle)
  private readonly stopsLight = (obstacle: Obstacle) => obstacle.group === 'lightBarrier' || this.stopsHands(obstacle)

  /** No wall and no closed door. */
  isOpen(from: Point, to: Point): boolean {
    return this.match.ground.freeShare(from, to, this.stopsHands) === 1
  }

  isInSight(from: Point, to: Point): boolean {
    return this.match.ground.freeShare(from, to, this.stopsLight) === 1
  }

  /** `reach`: the distance that the client allows. */
  isNear(hero: Hero, point: Point, reach: number): boolean {
    return this.match.isDirected || (distance(hero.pos, point) <= reach + REACH.lag && this.isOpen(hero.pos, point))
  }

  /** `target` itself when the hero can walk all the way, else where he stops before the first obstacle. */
  endOfWalk(hero: Hero, target: Point): Point {
    const share = this.match.ground.freeShare(hero.pos, target, this.stopsFeetOf(hero))
    return share === 1 ? target : towards(hero.pos, target, Math.max(0, share * distance(hero.pos, target) - hero.radius))
  }

  /** `target` itself when the hero can stand there, else the last place before it where he can. Nothing on the way stops him. */
  endOfJump(hero: Hero, target: Point): Point {
    const { width, height, obstacles } = this.match.ground
    const solid = obstacles.filter(this.stopsFeetOf(hero))
    const isFree = (place: Point) =>
      place.x > 0 && place.y > 0 && place.x < width && place.y < height && solid.every((obstacle) => clearance(obstacle, place) >= hero.radius)
    for (let length = distance(hero.pos, target); length > 0; length -= hero.radius) {
      const place = towards(hero.pos, target, length)
      if (isFree(place)) return place
    }
    return hero.pos
  }

  private stopsFeetOf(hero: Hero): Blocks {
    const passesDoors = isUnder(hero, 'STATUS_TYPE_CORSS_DOOR')
    return (obstacle) => {
      if (obstacle.group === 'door') return !passesDoors && this.match.doors.isClosed(obstacle)
      if (obstacle.group === 'table_sp') return Number(obstacle.props.crossRange) <= hero.radius
      return obstacle.group !== 'lightBarrier'
    }
  }
}
