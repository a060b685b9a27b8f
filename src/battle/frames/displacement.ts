/** The arithmetic of one frame's step. The server rounds in the same way, so that both arrive at the same place. */
import { Config } from '#common/Config'
import type { Vec2 } from '#platform/util/geometry'

/** A sine or cosine below this is a rounding error of a direction along an axis. */
const ON_AXIS = 1e-5
/** Closer than 2 units is there. */
const ARRIVED_SQUARED = 4

/** Radians in [0, 2π), from the x axis toward the y axis; 0 for no distance. */
export function directionOf(dx: number, dy: number): number {
  const length = Math.sqrt(dx * dx + dy * dy)
  if (length === 0) return 0
  const angle = Math.acos(dx / length)
  return dy < 0 ? 2 * Math.PI - angle : angle
}

/** A sine or cosine, without the rounding error that would lead a direction along an axis off it. */
export function onAxis(share: number): number {
  return Math.abs(share) < ON_AXIS ? 0 : share
}

export function pointAlong(from: Readonly<Vec2>, direction: number, distance: number): Vec2 {
  return { x: from.x + onAxis(Math.cos(direction)) * distance, y: from.y + onAxis(Math.sin(direction)) * distance }
}

/** How far a frame carries somebody at `speed` units a second, unrounded. */
export function frameStep(direction: number, speed: number, out: Vec2): Vec2 {
  const perMs = 0.001 * speed
  out.x = onAxis(Math.cos(direction)) * perMs * Config.syncFrameTime
  out.y = onAxis(Math.sin(direction)) * perMs * Config.syncFrameTime
  return out
}

/**
 * Moves `place` by a step, but not beyond the target, and answers whether the walk ends there. Whoever moves or predicts a hero asks here, so that
 * all agree. A hero who is beyond his target has been put there: he stands until the server says more.
 */
export function advance(place: Vec2, dx: number, dy: number, target: Readonly<Vec2>): boolean {
  const stepsLeft = ((target.x - place.x) * dx + (target.y - place.y) * dy) / (dx * dx + dy * dy)
  if (stepsLeft > 0) {
    place.x += Math.min(1, stepsLeft) * dx
    place.y += Math.min(1, stepsLeft) * dy
  }
  if ((target.x - place.x) ** 2 + (target.y - place.y) ** 2 >= ARRIVED_SQUARED) return stepsLeft <= 1
  place.x = target.x
  place.y = target.y
  return true
}

/** Steps are walked in hundredths of a unit, rounded down. */
export function inHundredths(step: number): number {
  return Math.floor(step * 100) / 100
}

/** The display angle of a heading, in whole degrees. */
export function angleOfHeading(rad: number): number {
  return -(Math.trunc((rad / Math.PI) * 180) + 90) % 360
}
