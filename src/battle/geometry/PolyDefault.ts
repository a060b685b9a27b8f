import type { Vec2 } from '#platform/util/geometry'
import { HinderType } from './HinderType'
import { Line2D } from './Line2D'
import type { QuadTreeItem, QuadTreeNode } from './PolyQuadTree'
import { Vector2 } from './Vector2'

let nextId = 0

/** An obstacle, an occluder or the outline of a map area. */
export class PolyDefault implements QuadTreeItem {
  readonly id = nextId++
  /** True when the inside is blocked, false for an outline that bodies stay within. */
  isHole = false
  /** Bodies of a smaller radius pass through. */
  crossRange = 0
  hinderType = HinderType.WALL
  treeNode: QuadTreeNode | undefined = undefined
  pointList: Vector2[] = []
  /** The corners of the bounding box, as of the last `calcAABB`. */
  readonly lTop = new Vector2()
  readonly rBottom = new Vector2()
  private storedEdges: Line2D[] | undefined = undefined
  private outwardNormals: Map<number, Vector2> | undefined = undefined

  static vertexsToPolygon(points: readonly Vec2[], withBox = true): PolyDefault {
    const poly = new PolyDefault()
    for (const { x, y } of points) poly.addPointXY(x, y)
    if (withBox) poly.calcAABB()
    return poly
  }

  /** Edge k starts at vertex k. They are made once: vertices changed later don't reach them. */
  get edges(): readonly Line2D[] {
    return this.storedEdges ?? this.makeEdges()
  }

  addPointXY(x: number, y: number): void {
    this.pointList.push(new Vector2(x, y))
  }

  calcAABB(): void {
    const xs = this.pointList.map((point) => point.x)
    const ys = this.pointList.map((point) => point.y)
    this.lTop.set(Math.min(...xs), Math.min(...ys))
    this.rBottom.set(Math.max(...xs), Math.max(...ys))
  }

  pointInAABB(point: Vec2): boolean {
    return !this.aabbOutAABB(point, point)
  }

  /** Boxes that touch are not apart. */
  aabbOutAABB(lTop: Vec2, rBottom: Vec2): boolean {
    return rBottom.x < this.lTop.x || lTop.x > this.rBottom.x || rBottom.y < this.lTop.y || lTop.y > this.rBottom.y
  }

  circleOutAABB(x: number, y: number, radius: number): boolean {
    return x + radius < this.lTop.x || x - radius > this.rBottom.x || y + radius < this.lTop.y || y - radius > this.rBottom.y
  }

  /** Clockwise as seen on the map, judged at the topmost vertex, which is always convex. */
  get isCW(): boolean {
    if (this.pointList.length === 0) return false
    const top = this.pointList.reduce((best, point) => (point.y < best.y || (point.y === best.y && point.x < best.x) ? point : best))
    const [previous, next] = this.getBesidePoint(top)
    return Vector2.multiply(previous, next, top) < 0
  }

  cw(): void {
    if (!this.isCW) this.pointList.reverse()
  }

  /** By the even-odd rule; points on an edge fall either way. */
  isPointInside(x: number, y: number): boolean {
    return isInsideOutline(x, y, this.pointList, this.pointList.length)
  }

  isPointInEdge(point: Vec2): boolean {
    for (const edge of this.edges) if (edge.pointToSegmentDist(point) === 0) return true
    return false
  }

  /** A copy of the edge's unit normal that points out of the polygon. */
  getLineOutwardNormal(edge: Line2D): Vector2 {
    this.outwardNormals ??= new Map()
    let outward = this.outwardNormals.get(edge.id)
    if (!outward) {
      const { pointA, pointB, normal } = edge
      const pointsInward = this.isPointInside((pointA.x + pointB.x) / 2 + normal.x, (pointA.y + pointB.y) / 2 + normal.y)
      outward = Vector2.scale(normal, pointsInward ? -1 : 1)
      this.outwardNormals.set(edge.id, outward)
    }
    return outward.clone()
  }

  /** The edge that ends at the vertex and the one that starts there. */
  getRelateLines(vertex: Vec2): [Line2D, Line2D] | undefined {
    const index = this.indexOf(vertex)
    return index < 0 ? undefined : [this.edges.at(index - 1)!, this.edges[index]]
  }

  /** The vertices before and after the given one. */
  getBesidePoint(vertex: Vec2): Vector2[] {
    const points = this.pointList
    const index = this.indexOf(vertex)
    return index < 0 ? [] : [points.at(index - 1)!, points[(index + 1) % points.length]]
  }

  /** Distance to the nearest edge; negative inside. */
  getDistace(point: Vec2): number {
    let least = Infinity
    for (const edge of this.edges) least = Math.min(least, edge.pointToSegmentDist(point))
    return this.isPointInside(point.x, point.y) ? -least : least
  }

  private indexOf(vertex: Vec2): number {
    return this.pointList.findIndex((point) => Vector2.equals(point, vertex))
  }

  private makeEdges(): Line2D[] {
    const points = this.pointList
    if (!points) throw new Error('polyDefault has not points')
    this.storedEdges = points.map((point, index) => new Line2D(point, points[(index + 1) % points.length]))
    return this.storedEdges
  }
}

/** The even-odd rule over the first `count` points. */
export function isInsideOutline(x: number, y: number, points: readonly Vec2[], count: number): boolean {
  let inside = false
  for (let i = 0, j = count - 1; i < count; j = i++) {
    const a = points[i]
    const b = points[j]
    if (a.y < y !== b.y < y && a.x + ((y - a.y) / (b.y - a.y)) * (b.x - a.x) < x) inside = !inside
  }
  return inside
}
