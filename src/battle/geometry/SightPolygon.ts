import type { Vec2 } from '#platform/util/geometry'
import type { Line2D } from './Line2D'
import { isInsideOutline } from './PolyDefault'
import { SegmentUtil, squaredDistanceToSegment } from './SegmentUtil'
import { Vector2 } from './Vector2'

/** The area that a light reaches, and the edges of obstacles around it. It can be filled again without allocating memory. */
export class SightPolygon {
  vertexCount = 0
  edgeCount = 0
  /** Only the first `vertexCount` and `edgeCount` entries are in use. */
  private readonly points: Vector2[] = []
  private readonly hitEdges: Line2D[] = []
  /** Slope of the run that ends at the last vertex; NaN before the first run. */
  private lastSlope = Number.NaN

  /** A copy; per-frame code uses the tests below. */
  get verts(): Vec2[] {
    return this.points.slice(0, this.vertexCount).map(({ x, y }) => ({ x, y }))
  }

  /** A copy, in the order in which rays hit them; per-frame code uses `edgeAt`. */
  get edges(): Line2D[] {
    return this.hitEdges.slice(0, this.edgeCount)
  }

  edgeAt(index: number): Line2D {
    return this.hitEdges[index]
  }

  clear(): void {
    this.vertexCount = 0
    this.edgeCount = 0
    this.lastSlope = Number.NaN
  }

  /** Appends a vertex. One that continues a straight run replaces the run's end; being a pixel off the level or upright still counts as straight. */
  addVertex(x: number, y: number): void {
    if (this.vertexCount > 0) {
      const last = this.points[this.vertexCount - 1]
      const dx = x - last.x
      const dy = y - last.y
      if (dx === 0 && dy === 0) return
      const slope = dx === 0 || Math.abs(dx) === 1 ? Infinity : Math.abs(dy) === 1 ? 0 : dy / dx
      if (slope === this.lastSlope) this.vertexCount--
      this.lastSlope = slope
    }
    if (this.vertexCount === this.points.length) this.points.push(new Vector2())
    this.points[this.vertexCount++].set(x, y)
  }

  addEdge(edge: Line2D): void {
    for (let i = this.edgeCount - 1; i >= 0; i--) if (this.hitEdges[i] === edge) return
    this.hitEdges[this.edgeCount++] = edge
  }

  /** The outline counts as inside. */
  contains(x: number, y: number): boolean {
    return this.meetsCircle(x, y, 0)
  }

  meetsCircle(x: number, y: number, radius: number): boolean {
    const { points, vertexCount } = this
    if (isInsideOutline(x, y, points, vertexCount)) return true
    for (let i = 0, j = vertexCount - 1; i < vertexCount; j = i++) {
      if (squaredDistanceToSegment(x, y, points[j].x, points[j].y, points[i].x, points[i].y) <= radius * radius) return true
    }
    return false
  }

  meetsPolygon(corners: readonly Vec2[]): boolean {
    const { points, vertexCount } = this
    if (vertexCount === 0) return false
    // If the outlines don't meet, one polygon lies inside the other or outside it. One vertex of each shows which.
    if (this.contains(corners[0].x, corners[0].y) || isInsideOutline(points[0].x, points[0].y, corners, corners.length)) return true
    for (let i = 0, j = vertexCount - 1; i < vertexCount; j = i++) {
      for (let k = 0, l = corners.length - 1; k < corners.length; l = k++) if (segmentsMeet(points[j], points[i], corners[l], corners[k])) return true
    }
    return false
  }
}

function segmentsMeet(a: Vec2, b: Vec2, c: Vec2, d: Vec2): boolean {
  const areParallel = (b.x - a.x) * (d.y - c.y) === (b.y - a.y) * (d.x - c.x)
  return !areParallel && SegmentUtil.lineIntersectSide(a, b, c, d) && SegmentUtil.lineIntersectSide(c, d, a, b)
}
