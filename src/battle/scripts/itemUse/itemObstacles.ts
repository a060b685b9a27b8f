/** Obstacles in the way of an aimed item. */
import { CombatApi } from '#battle/context/CombatApi'
import { pointAlong } from '#battle/frames/displacement'
import { ColliderTest } from '#battle/geometry/ColliderTest'
import { ALL_HINDERS } from '#battle/geometry/HinderType'
import { AIM_TREES, obstaclesBetween } from '#battle/scripts/aimTargets'
import type { Vec2 } from '#platform/util/geometry'

/** The length of the steps in which a beam is tested, and its smallest distance from obstacles. */
const CLEARANCE = 20

export function isBlocked(from: Vec2, to: Vec2, mask: number): boolean {
  return ColliderTest.testCollider(to, from, 0, obstaclesBetween(from, to, mask)) !== undefined
}

/** The distance to the first obstacle on the centre line. */
export function reachByOutlines(from: Vec2, to: Vec2, radius: number, mask = ALL_HINDERS): number {
  const stop = CombatApi.meshMap.pathTester.testHinder(from, { ...to }, radius, AIM_TREES, false, obstaclesBetween(from, to, mask))
  return Math.hypot(stop.x - from.x, stop.y - from.y)
}

/** The distance that a beam reaches before it comes too near to an obstacle. `field` knows the distance of each place from the nearest obstacle. */
export function reachByField(from: Vec2, radian: number, length: number, field: { samplerSDF(x: number, y: number): number | undefined }): number {
  const steps = length / CLEARANCE
  const count = Math.ceil(steps)
  for (let i = 1; i <= count; i++) {
    const reach = (Math.min(i, steps) * length) / count
    const { x, y } = pointAlong(from, radian, reach)
    if ((field.samplerSDF(x, y) ?? CLEARANCE) < CLEARANCE) return reach
  }
  return length
}
