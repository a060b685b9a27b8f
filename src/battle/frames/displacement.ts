/** The arithmetic of one frame's step. The server rounds in the same way, so that both arrive at the same place. */
import { Config } from '#common/Config'
import type { Vec2 } from '#platform/util/geometry'

/** A sine or cosine below this is a rounding error, and the direction runs along an axis. */
const AXIS_TOLERANCE = 1e-5
/** Whoever is closer to his target than 2 units has arrived. */
const ARRIVAL_RADIUS_SQUARED = 4

/** Radians in [0, 2π), from the x axis toward the y axis; 0 for no distance. */
export function directionOf(dx: number, dy: number): number {
  const length = Math.sqrt(dx * dx + dy * dy)
  if (length === 0) return 0
  const angle = Math.acos(dx / length)
  return dy < 0 ? 2 * Math.PI - angle : angle
}

/** Rounds a tiny sine or cosine to 0, so that a walk along an axis doesn't leave it. */
export function snapToAxis(sineOrCosine: number): number {
  return Math.abs(sineOrCosine) < AXIS_TOLERANCE ? 0 : sineOrCosine
}

export function pointAlong(from: Readonly<Vec2>, direction: number, distance: number): Vec2 {
  return { x: from.x + snapToAxis(Math.cos(direction)) * distance, y: from.y + snapToAxis(Math.sin(direction)) * distance }
}

/** The way that somebody walks in one frame at `speed` units a second, unrounded. */
export function frameStep(direction: number, speed: number, out: Vec2): Vec2 {
  const perMs = 0.001 * speed
  out.x = snapToAxis(Math.cos(direction)) * perMs * Config.syncFrameTime
  out.y = snapToAxis(Math.sin(direction)) * perMs * Config.syncFrameTime
  return out
}

/**
 * Moves `place` by one step, but not beyond the target. Returns whether the walk is over. Real and predicted steps both use this, so that they agree.
 * A hero can only be beyond his target if the server has put him there: then he stands still until it sends another move.
 */
export function advance(place: Vec2, dx: number, dy: number, target: Readonly<Vec2>): boolean {
  const stepsLeft = ((target.x - place.x) * dx + (target.y - place.y) * dy) / (dx * dx + dy * dy)
  if (stepsLeft > 0) {
    place.x += Math.min(1, stepsLeft) * dx
    place.y += Math.min(1, stepsLeft) * dy
  }
  if ((target.x - place.x) ** 2 + (target.y - place.y) ** 2 >= ARRIVAL_RADIUS_SQUARED) return stepsLeft <= 1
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
