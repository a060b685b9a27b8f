import { MathUtil } from '#common/MathUtil'
import type { Vec2 } from '#platform/util/geometry'
import type { QuadTreeType } from './HinderType'
import { Line2D, LineClassification } from './Line2D'
import type { MeshMap } from './MeshMap'
import type { PolyDefault } from './PolyDefault'
import { SegmentPair, SegmentUtil } from './SegmentUtil'
import { Vector2 } from './Vector2'

export enum Direction {
  UP,
  DOWN,
  LEFT,
  RIGHT,
  LEFT_UP,
  RIGHT_UP,
  LEFT_DOWN,
  RIGHT_DOWN,
}

/** For each `Direction`, its step and the directions that lead straight back. */
const DIRECTIONS: readonly (Vec2 & { back: Direction[] })[] = [
  { x: 0, y: -1, back: [Direction.DOWN, Direction.LEFT_DOWN, Direction.RIGHT_DOWN] },
  { x: 0, y: 1, back: [Direction.UP, Direction.LEFT_UP, Direction.RIGHT_UP] },
  { x: -1, y: 0, back: [Direction.RIGHT, Direction.RIGHT_UP, Direction.RIGHT_DOWN] },
  { x: 1, y: 0, back: [Direction.LEFT, Direction.LEFT_DOWN, Direction.LEFT_UP] },
  { x: -1, y: -1, back: [] },
  { x: 1, y: -1, back: [] },
  { x: -1, y: 1, back: [] },
  { x: 1, y: 1, back: [] },
]
/** A point at this distance lies outside all obstacles. */
const OUTSIDE_DISTANCE = 10000
/** A coordinate outside all map areas. */
const OUTSIDE_MAP = 9999999
const START_WEIGHT = 100
const WEIGHT_STEP = 5

/** Tests of points, circles and segments against polygons, and the search for a free place. */
export class ColliderTest {
  /** The map's size in pixels. */
  static boundsRight = 0
  static boundsDown = 0

  static vertsInPoly(points: readonly Vec2[], poly: PolyDefault): boolean {
    return points.some((point) => ColliderTest.pointInPoly(point, poly))
  }

  static polyIntersect(a: PolyDefault, b: PolyDefault): boolean {
    if (ColliderTest.vertsInPoly(a.pointList, b) || ColliderTest.vertsInPoly(b.pointList, a)) return true
    return a.edges.some((edge) => countCrossings(edge, b) > 0)
  }

  /** Whether a corner of the rectangle lies in the polygon. */
  static rectInPoly({ x, y }: Vec2, width: number, height: number, poly: PolyDefault): boolean {
    const corners = MathUtil.getPathAreaPoly({ x, y }, { x: x + width, y: y + height }).pointList
    return corners.some((corner) => countCrossings(new Line2D(corner, { x: corner.x - OUTSIDE_DISTANCE, y: corner.y }), poly) % 2 === 1)
  }

  /** Only the edges count: a circle wholly inside meets none. */
  static circIntersectPoly(center: Vec2, radius: number, poly: PolyDefault): boolean {
    for (const edge of poly.edges) if (SegmentUtil.IsCircleIntersectLineSeg(center, radius, edge.pointA, edge.pointB)) return true
    return false
  }

  static pointOnHinderEdges(point: Vec2, poly: PolyDefault): boolean {
    for (const edge of poly.edges) if (edge.pointDistance(point) === 0) return true
    return false
  }

  static pointInHinder(point: Vec2, poly: PolyDefault): boolean {
    return poly.isHole && ColliderTest.pointInPoly(point, poly)
  }

  static pointInPoly(point: Vec2, poly: PolyDefault): boolean {
    return poly.pointInAABB(point) && (poly.isPointInside(point.x, point.y) || ColliderTest.pointOnHinderEdges(point, poly))
  }

  /** The first polygon that blocks a body of that radius at the point. */
  static pointInPolyList(point: Vec2, polys: readonly PolyDefault[], radius: number): PolyDefault | undefined {
    return polys.find((poly) => poly.crossRange <= radius && ((poly.isHole && poly.isPointInside(point.x, point.y)) || poly.isPointInEdge(point)))
  }

  /** The polygons that the segment meets, touching included; nothing rather than an empty list. */
  static testCollider(from: Vec2, to: Vec2, radius: number, polys: readonly PolyDefault[]): PolyDefault[] | undefined {
    let met: PolyDefault[] | undefined
    for (const poly of polys) {
      if (poly.crossRange > radius || !meetsSegment(poly, from, to)) continue
      met ??= []
      met.push(poly)
    }
    return met
  }

  /**
   * A free place near the point. If the point is outside the map area, it is moved into that first. The way out of one obstacle may lead into another.
   * So each obstacle has a weight for every direction, which gets smaller with each try, and the search always ends.
   */
  static nearestPolyEdge(point: Vec2, radius: number, polys: readonly PolyDefault[], meshMap: MeshMap, trees: readonly QuadTreeType[]): Vec2 | undefined {
    meshMap.preventOutOfBounds(point, radius)
    const weightsByPoly = new Map<number, number[]>()
    let place = point
    let previous: Direction | undefined
    let blocker = ColliderTest.pointInPolyList(place, polys, radius)
    while (blocker) {
      const weights = weightsByPoly.get(blocker.id) ?? DIRECTIONS.map(() => START_WEIGHT)
      weightsByPoly.set(blocker.id, weights)
      if (previous !== undefined) for (const direction of DIRECTIONS[previous].back) weights[direction] -= WEIGHT_STEP
      const exit = ColliderTest.eightDirTest(place, radius, blocker, meshMap, weights, previous === undefined)
      if (!exit) return undefined
      weights[exit.direction] -= WEIGHT_STEP
      place = exit.position
      previous = exit.direction
      const near: PolyDefault[] = []
      meshMap.retrieve(MathUtil.getPathAreaPoly(place, place, 2 * radius), near, trees)
      blocker = ColliderTest.pointInPolyList(place, near, radius)
    }
    return place
  }

  /** The nearest exit among the directions of the greatest weight. A direction that leaves the map area loses all its weight. */
  static eightDirTest(point: Vec2, radius: number, poly: PolyDefault, meshMap: MeshMap, weights: number[], firstPass: boolean) {
    const exits = DIRECTIONS.map((step, direction: Direction) => {
      const position = ColliderTest.oneDirTest(point, Vector2.add(point, Vector2.scale(step, OUTSIDE_DISTANCE)), poly, radius, firstPass)
      if (meshMap.outOfBounds(position)) weights[direction] = 0
      return { position, direction, distance: Vector2.distance(point, position) }
    })
    const greatest = Math.max(...weights)
    if (greatest <= 0) return undefined
    const open = exits.filter(({ direction, distance }) => weights[direction] === greatest && !Number.isNaN(distance))
    return open.sort((a, b) => a.distance - b.distance).at(0)
  }

  /** The first place on the way to `far` at which a body doesn't touch the polygon any more. */
  static oneDirTest(point: Vec2, far: Vec2, poly: PolyDefault, radius: number, firstPass: boolean): Vector2 {
    const exit = findExit(point, far, poly, firstPass)
    return exit ? Vector2.add(exit, Vector2.scale(Vector2.substract(exit, point).normalize, radius)) : new Vector2(OUTSIDE_MAP, OUTSIDE_MAP)
  }
}

function findExit(point: Vec2, far: Vec2, poly: PolyDefault, firstPass: boolean): Vec2 | undefined {
  let nearest: Line2D | undefined
  for (const edge of poly.edges) {
    const meeting = SegmentUtil.sideIntersectSideAbsolute(point, far, edge.pointA, edge.pointB)
    if (firstPass && meeting === SegmentPair.PA_IN_LINE_CD) {
      const beside = Vector2.add(point, edge.normal)
      return ColliderTest.pointInHinder(beside, poly) ? Vector2.substract(point, edge.normal) : beside
    }
    if (meeting === SegmentPair.LINE_INTERSECT && (!nearest || edge.pointDistance(point) < nearest.pointDistance(point))) nearest = edge
  }
  return nearest && SegmentUtil.segmentsIntr(point, far, nearest.pointA, nearest.pointB)
}

function meetsSegment(poly: PolyDefault, from: Vec2, to: Vec2): boolean {
  for (const edge of poly.edges) if (SegmentUtil.sideIntersectSideAbsolute(from, to, edge.pointA, edge.pointB) !== SegmentPair.LINE_UN_INTERSECT) return true
  return false
}

function countCrossings(line: Line2D, poly: PolyDefault): number {
  return poly.edges.filter((edge) => Line2D.intersection(line, edge) === LineClassification.SEGMENTS_INTERSECT).length
}
