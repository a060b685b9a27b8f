import { MathUtil } from '#common/MathUtil'
import type { Vec2 } from '#platform/util/geometry'
import { Vector2 } from './Vector2'

/** How the segments AB and CD meet. */
export enum SegmentPair {
  LINE_UN_INTERSECT,
  LINE_INTERSECT,
  PA_IN_LINE_CD,
  PB_IN_LINE_CD,
  PC_IN_LINE_AB,
  PD_IN_LINE_AB,
}

const COLLINEAR_TOLERANCE = Math.exp(-6)

/** Tests on segments that are given by their ends. Boxes, slopes and angles are in `MathUtil`. */
export const SegmentUtil = {
  calcColinearity(a: Vec2, b: Vec2, c: Vec2): boolean {
    return Math.abs(Vector2.multiply(b, c, a)) <= COLLINEAR_TOLERANCE
  },

  lineLength: Vector2.distance,

  /** Whether `c` and `d` lie on opposite sides of the line through `a` and `b`, or on it. */
  lineIntersectSide(a: Vec2, b: Vec2, c: Vec2, d: Vec2): boolean {
    return Vector2.multiply(b, c, a) * Vector2.multiply(b, d, a) <= 0
  },

  /** A segment that lies wholly within AB does not count as meeting it. */
  sideIntersectSideAbsolute(a: Vec2, b: Vec2, c: Vec2, d: Vec2): SegmentPair {
    if (!SegmentUtil.lineIntersectSide(a, b, c, d) || !SegmentUtil.lineIntersectSide(c, d, a, b)) return SegmentPair.LINE_UN_INTERSECT
    if (Vector2.equals(a, c) || Vector2.equals(a, d)) return SegmentPair.PA_IN_LINE_CD
    if (Vector2.equals(b, c) || Vector2.equals(b, d)) return SegmentPair.PB_IN_LINE_CD
    const placeOfA = placeOnLine(a, c, d)
    const placeOfB = placeOnLine(b, c, d)
    if (placeOfA < 0) return SegmentPair.PA_IN_LINE_CD
    if (placeOfB < 0) return SegmentPair.PB_IN_LINE_CD
    if (placeOfA > 0 && placeOfB > 0) return SegmentPair.LINE_UN_INTERSECT
    if (placeOnLine(c, a, b) < 0) return SegmentPair.PC_IN_LINE_AB
    if (placeOnLine(d, a, b) < 0) return SegmentPair.PD_IN_LINE_AB
    return SegmentPair.LINE_INTERSECT
  },

  /** A segment without length never meets a circle. */
  IsCircleIntersectLineSeg(center: Vec2, radius: number, a: Vec2, b: Vec2): boolean {
    return !Vector2.equals(a, b) && squaredDistanceToSegment(center.x, center.y, a.x, a.y, b.x, b.y) <= radius * radius
  },

  /** The point in which the endless lines AB and CD cross; undefined for parallel ones. */
  segmentsIntr(a: Vec2, b: Vec2, c: Vec2, d: Vec2): Vec2 | undefined {
    const divisor = (b.x - a.x) * (d.y - c.y) - (b.y - a.y) * (d.x - c.x)
    if (divisor === 0) return undefined
    const along = Vector2.multiply(c, d, a) / divisor
    return { x: a.x + along * (b.x - a.x), y: a.y + along * (b.y - a.y) }
  },
}

export function squaredDistanceToSegment(x: number, y: number, ax: number, ay: number, bx: number, by: number): number {
  const dx = bx - ax
  const dy = by - ay
  const along = (x - ax) * dx + (y - ay) * dy
  if (along <= 0) return (x - ax) ** 2 + (y - ay) ** 2
  const squaredLength = dx * dx + dy * dy
  if (along >= squaredLength) return (x - bx) ** 2 + (y - by) ** 2
  // By the cross product, a point on a slanted edge gives exactly 0.
  return ((x - ax) * dy - (y - ay) * dx) ** 2 / squaredLength
}

/** Negative when the point lies between `a` and `b`, positive when it lies on their line beyond them, 0 off that line. */
function placeOnLine(point: Vec2, a: Vec2, b: Vec2): number {
  const { x, y } = point
  if (MathUtil.calcStraightSlope(x, y, a.x, a.y) !== MathUtil.calcStraightSlope(x, y, b.x, b.y)) return 0
  return (a.x - x) * (b.x - x) + (a.y - y) * (b.y - y)
}
