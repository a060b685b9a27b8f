import { MathUtil } from '#common/MathUtil'
import type { Vec2 } from '#platform/util/geometry'
import { Line2D, LineClassification } from './Line2D'
import type { PolyDefault } from './PolyDefault'
import { Vector2 } from './Vector2'

/** A straight path: its centre line and, for a body of some width, a line on each side. */
export interface Path {
  center: Line2D
  radius: number
  /** Whether the outline of the map area stops it too. */
  stopsAtOutline: boolean
  /** The point in which the edge stops one of the side lines. */
  sideCrossing?: (edge: Line2D, polygon: PolyDefault) => Vector2 | undefined
  /** The unit direction in which the body was sliding. It doesn't turn back to corners behind it. */
  heading?: Vec2
}

export interface PathCrossing {
  point: Vector2
  line: Line2D
  polygon: PolyDefault
  /** Whether the centre line crosses this edge, and not only a side line. */
  collideCenter: boolean
}

export interface CornerCrossing extends PathCrossing {
  /** The end of the edge that turns least from the path, or the nearer one if the path leads straight onto the edge. */
  cornerPoint: Vector2
}

/** A little more than a right angle, in radians. */
const MAX_TURN_FROM_HEADING = 1.58
/** Two turns that differ by less are the same. */
const SAME_TURN = 1e-9

/** The edge crossings that lie nearest to the start of the path: several where edges meet. */
export function nearestCrossings(path: Path, candidates: readonly PolyDefault[]): PathCrossing[] {
  const { center, radius } = path
  const [lTop, , rBottom] = MathUtil.getPathAreaPoly(center.pointA, center.pointB, radius).pointList
  const nearest: PathCrossing[] = []
  let least = Infinity
  const consider = (crossing: PathCrossing) => {
    const distance = Vector2.distance(center.pointA, crossing.point)
    if (distance > least) return
    if (distance < least) nearest.length = 0
    least = distance
    nearest.push(crossing)
  }
  for (const polygon of candidates) {
    if (!(polygon.isHole || path.stopsAtOutline) || polygon.crossRange > radius || polygon.aabbOutAABB(lTop, rBottom)) continue
    for (const line of polygon.edges) {
      const atCenter = crossingOf(center, line)
      const atSide = path.sideCrossing?.(line, polygon)
      if (atCenter) consider({ point: atCenter, line, polygon, collideCenter: true })
      if (atSide) consider({ point: atSide, line, polygon, collideCenter: !!atCenter })
    }
  }
  return nearest
}

/** The crossing whose edge has the end that turns least from the path; among equals the nearest end, and then the first. */
export function chooseCorner({ center, heading }: Path, crossings: readonly PathCrossing[]): CornerCrossing | undefined {
  const direction = center.getDirection()
  let chosen: CornerCrossing | undefined
  let least = Infinity
  let nearest = Infinity
  for (const crossing of crossings) {
    for (const cornerPoint of [crossing.line.pointA, crossing.line.pointB]) {
      const isAtCorner = Vector2.equals(cornerPoint, crossing.point)
      const toCorner = Vector2.substract(cornerPoint, crossing.point)
      if (!isAtCorner && heading && Vector2.smallestAngleBetween(toCorner, heading) > MAX_TURN_FROM_HEADING) continue
      const angle = isAtCorner ? 0 : Vector2.smallestAngleBetween(toCorner, direction)
      const distance = Vector2.distance(cornerPoint, crossing.point)
      if (angle > least + SAME_TURN || (angle > least - SAME_TURN && distance >= nearest)) continue
      least = angle
      nearest = distance
      chosen = { ...crossing, cornerPoint }
    }
  }
  return chosen
}

const scratch = new Vector2()

export function crossingOf(line: Line2D, edge: Line2D): Vector2 | undefined {
  return Line2D.intersection(line, edge, scratch) === LineClassification.SEGMENTS_INTERSECT ? scratch.clone() : undefined
}
