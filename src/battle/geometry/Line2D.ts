import type { Vec2 } from '#platform/util/geometry'
import { SegmentUtil, squaredDistanceToSegment } from './SegmentUtil'
import { Vector2 } from './Vector2'

export enum PointClassification {
  ON_LINE,
  LEFT_SIDE,
  RIGHT_SIDE,
}

export enum LineClassification {
  COLLINEAR,
  LINES_INTERSECT,
  SEGMENTS_INTERSECT,
  A_BISECTS_B,
  B_BISECTS_A,
  PARALELL,
}

export interface Segment {
  readonly pointA: Vec2
  readonly pointB: Vec2
}

let nextId = 0

/** A segment with a direction. Its end points are copies of the given points. */
export class Line2D implements Segment {
  readonly id = nextId++
  /** Colours the edge in the debug drawing. */
  hitFlag = false
  private readonly a: Vector2
  private readonly b: Vector2
  private storedNormal: Vector2 | undefined = undefined

  constructor(a?: Vec2, b?: Vec2) {
    this.a = new Vector2(a?.x, a?.y)
    this.b = new Vector2(b?.x, b?.y)
  }

  get pointA(): Vector2 {
    return this.a
  }

  set pointA(point: Vec2) {
    this.a.set(point.x, point.y)
    this.storedNormal = undefined
  }

  get pointB(): Vector2 {
    return this.b
  }

  set pointB(point: Vec2) {
    this.b.set(point.x, point.y)
    this.storedNormal = undefined
  }

  getDirection(): Vector2 {
    return Vector2.substract(this.b, this.a).normalize
  }

  /** The direction turned a quarter turn clockwise on the map. */
  get normal(): Vector2 {
    if (!this.storedNormal) {
      const direction = this.getDirection()
      this.storedNormal = direction.set(-direction.y, direction.x)
    }
    return this.storedNormal
  }

  /** Positive on the right of the line. */
  signedDistance(point: Vec2): number {
    const { normal, a } = this
    return (point.x - a.x) * normal.x + (point.y - a.y) * normal.y
  }

  classifyPoint(point: Vec2, tolerance = 0.0001): PointClassification {
    const distance = this.signedDistance(point)
    if (distance > tolerance) return PointClassification.RIGHT_SIDE
    return distance < -tolerance ? PointClassification.LEFT_SIDE : PointClassification.ON_LINE
  }

  pointToSegmentDist(point: Vec2): number {
    const { a, b } = this
    return Math.sqrt(squaredDistanceToSegment(point.x, point.y, a.x, a.y, b.x, b.y))
  }

  /** The signed distance of a point within the segment's span of x or y; undefined for other points. */
  getDistance(point: Vec2): number | undefined {
    const { a, b } = this
    return isInSpan(point.x, a.x, b.x) || isInSpan(point.y, a.y, b.y) ? this.signedDistance(point) : undefined
  }

  /** Like `getDistance`. For points outside the segment's span, the distance to the nearer end. */
  pointDistance(point: Vec2): number {
    return this.getDistance(point) ?? Math.min(Vector2.distance(point, this.a), Vector2.distance(point, this.b))
  }

  /** End points belong to the segments. If the lines aren't parallel, their intersection is written into `out`. */
  static intersection(first: Segment, second: Segment, out?: Vec2): LineClassification {
    const start = first.pointA
    const firstX = first.pointB.x - start.x
    const firstY = first.pointB.y - start.y
    const secondX = second.pointB.x - second.pointA.x
    const secondY = second.pointB.y - second.pointA.y
    const gapX = second.pointA.x - start.x
    const gapY = second.pointA.y - start.y
    const divisor = firstX * secondY - firstY * secondX
    const firstShare = gapX * secondY - gapY * secondX
    const secondShare = gapX * firstY - gapY * firstX
    if (divisor === 0) return firstShare === 0 && secondShare === 0 ? LineClassification.COLLINEAR : LineClassification.PARALELL

    const alongFirst = firstShare / divisor
    const alongSecond = secondShare / divisor
    if (out) {
      out.x = start.x + alongFirst * firstX
      out.y = start.y + alongFirst * firstY
    }
    const withinFirst = alongFirst >= 0 && alongFirst <= 1
    if (alongSecond >= 0 && alongSecond <= 1) return withinFirst ? LineClassification.SEGMENTS_INTERSECT : LineClassification.A_BISECTS_B
    return withinFirst ? LineClassification.B_BISECTS_A : LineClassification.LINES_INTERSECT
  }

  static readonly lineIntersectSide = SegmentUtil.lineIntersectSide

  /** Whether AB and CD meet, touching included. */
  static intersection2(a: Vec2, b: Vec2, c: Vec2, d: Vec2): boolean {
    return SegmentUtil.lineIntersectSide(a, b, c, d) && SegmentUtil.lineIntersectSide(c, d, a, b)
  }

  /** The point in which AB and CD properly cross; undefined when they only touch or overlap. */
  static segmentsIntr(a: Vec2, b: Vec2, c: Vec2, d: Vec2, out?: Vector2): Vector2 | undefined {
    const sideOfC = Vector2.multiply(a, b, c)
    const sideOfD = Vector2.multiply(a, b, d)
    if (sideOfC * sideOfD >= 0) return undefined
    const sideOfA = Vector2.multiply(c, d, a)
    if (sideOfA * (sideOfA + sideOfC - sideOfD) >= 0) return undefined
    const along = sideOfA / (sideOfD - sideOfC)
    return (out ?? new Vector2()).set(a.x + along * (b.x - a.x), a.y + along * (b.y - a.y))
  }
}

function isInSpan(value: number, from: number, to: number): boolean {
  return from !== to && value >= Math.min(from, to) && value <= Math.max(from, to)
}
