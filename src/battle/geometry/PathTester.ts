import { MathUtil } from '#common/MathUtil'
import type { Vec2 } from '#platform/util/geometry'
import { ColliderTest } from './ColliderTest'
import type { QuadTreeType } from './HinderType'
import { isDoor } from './HinderType'
import { Line2D } from './Line2D'
import type { MeshMap } from './MeshMap'
import type { CornerCrossing, Path, PathCrossing } from './PathCrossing'
import { chooseCorner, crossingOf, nearestCrossings } from './PathCrossing'
import type { PolyDefault } from './PolyDefault'
import { Vector2 } from './Vector2'

/** The place to which a body moves now, and how it continues from there. */
export interface HinderResult extends Vec2 {
  /** The corner to which it moves after (x, y). */
  cx?: number
  cy?: number
  /** (x, y) is itself the corner of `poly`: the body walks along the wall to it. */
  moveToCorner?: boolean
  walkByWall?: boolean
  poly?: PolyDefault
}

// In radii of the body.
/** Only the inner part of a body collides, so that bodies fit through narrow gaps. */
const COLLIDING_PART = 0.33
/** The distance from a corner along its bisector. It leaves one radius to both walls of a right angle. */
const CORNER_CLEARANCE = 1.41
/** A body that is nearer to a wall than this slides along it at once. */
const AT_WALL = 1.25

/** Pixels. */
const AT_CORNER = 4
/** So that a right angle doesn't count as an obtuse one after rounding. */
const COSINE_TOLERANCE = 1e-9

/** Decides where a straight move, an aiming line or a thrown object stops. With a free path, the caller's target is moved into the map area. */
export class PathTester {
  constructor(private readonly meshMap: MeshMap) {}

  /**
   * For a walking body. `candidates` are the obstacles near the path; `treeTypes` and `mask` serve the further queries near the stop and the corner.
   * `lastDirection` is the angle at which the body is sliding to a corner, if it is.
   */
  testHinder(
    start: Vec2,
    target: Vec2,
    radius: number,
    treeTypes: readonly QuadTreeType[],
    withSideLines = true,
    candidates: readonly PolyDefault[] = [],
    lastDirection?: number,
    mask?: number,
    checkStop = true,
  ): HinderResult {
    const center = new Line2D(start, target)
    const heading = lastDirection === undefined ? undefined : new Vector2(Math.cos(lastDirection), Math.sin(lastDirection))
    const sideCrossing = withSideLines ? walkingSides(center, COLLIDING_PART * radius, heading) : undefined
    const crossing = this.findCrossing({ center, radius, stopsAtOutline: false, sideCrossing, heading }, target, candidates)
    if (!crossing) return rounded(target)

    const { polygon, line, collideCenter } = crossing
    const stop = stepBack(crossing, radius)
    const nearStop = this.gather(start, stop, radius, treeTypes, mask)
    this.meshMap.preventOutOfBounds(stop, radius)
    if (checkStop && !this.isFree(stop, radius, nearStop)) stop.set(start.x, start.y)

    // At a door, a body stops instead of sliding along it.
    const facesDoor = collideCenter && isDoor(polygon.hinderType)
    if (facesDoor && ColliderTest.circIntersectPoly(start, radius, polygon)) return rounded(start)
    const maySlide = withSideLines && !(facesDoor && ColliderTest.circIntersectPoly(stop, radius, polygon))
    const corner = maySlide ? this.findCorner(crossing, center, stop, radius, treeTypes, mask) : undefined
    if (!corner) return { x: stop.x, y: stop.y }

    const slidesNow = Vector2.distance(start, corner) < AT_CORNER || line.pointToSegmentDist(start) < AT_WALL * radius
    return slidesNow ? { ...corner, moveToCorner: true, walkByWall: true, poly: polygon } : { x: stop.x, y: stop.y, cx: corner.x, cy: corner.y }
  }

  /** An aiming line ends a pixel before the first obstacle or the border. */
  indicatorTester(start: Vec2, target: Vec2, radius: number, candidates: readonly PolyDefault[] = []): Vec2 {
    return this.stopShort({ center: new Line2D(start, target), radius, stopsAtOutline: true }, target, candidates, 1)
  }

  flyingObjectTest(start: Vec2, target: Vec2, radius: number, candidates: readonly PolyDefault[] = []): Vec2 {
    const center = new Line2D(start, target)
    const right = sideLine(center, radius)
    const left = sideLine(center, -radius)
    const sideCrossing = (edge: Line2D) => crossingOf(right, edge) ?? crossingOf(left, edge)
    return this.stopShort({ center, radius, stopsAtOutline: true, sideCrossing }, target, candidates, radius)
  }

  private stopShort(path: Path, target: Vec2, candidates: readonly PolyDefault[], gap: number): Vec2 {
    const crossing = this.findCrossing(path, target, candidates)
    if (!crossing) return rounded(target)
    const stop = stepBack(crossing, gap)
    this.meshMap.preventOutOfBounds(stop, gap)
    return { x: stop.x, y: stop.y }
  }

  private findCrossing(path: Path, target: Vec2, candidates: readonly PolyDefault[]): CornerCrossing | undefined {
    const crossings = nearestCrossings(path, candidates)
    if (crossings.length === 0) this.meshMap.preventOutOfBounds(target, path.radius)
    return chooseCorner(path, crossings)
  }

  /** The place that the body reaches on its way round the corner. undefined if that would lead backwards or isn't free. */
  private findCorner(
    crossing: CornerCrossing,
    center: Line2D,
    stop: Vec2,
    radius: number,
    treeTypes: readonly QuadTreeType[],
    mask?: number,
  ): Vec2 | undefined {
    const { polygon, cornerPoint, point } = crossing
    if (leadsAway(Vector2.substract(cornerPoint, point), center.getDirection())) return undefined
    const [before, after] = polygon.getRelateLines(cornerPoint)!
    const bisector = Vector2.add(polygon.getLineOutwardNormal(before), polygon.getLineOutwardNormal(after)).normalize
    const beside = Vector2.add(cornerPoint, Vector2.scale(bisector, CORNER_CLEARANCE * radius))
    // An outline that repeats a vertex has an edge without a normal.
    if (Number.isNaN(beside.x)) return undefined
    const nearCorner = this.gather(stop, beside, radius, treeTypes, mask)
    const corner = rounded(this.testHinder(stop, beside, radius, treeTypes, false, nearCorner))
    this.meshMap.preventOutOfBounds(corner, radius)
    return this.isFree(corner, radius, nearCorner) ? corner : undefined
  }

  private gather(from: Vec2, to: Vec2, radius: number, treeTypes: readonly QuadTreeType[], mask?: number): PolyDefault[] {
    const found: PolyDefault[] = []
    this.meshMap.retrieve(MathUtil.getPathAreaPoly(from, to, radius), found, treeTypes, mask)
    return found
  }

  private isFree({ x, y }: Vec2, radius: number, polys: readonly PolyDefault[]): boolean {
    return this.meshMap.isReachableCirc(x, y, COLLIDING_PART * radius, radius, polys)
  }
}

/** A side counts unless its line starts inside the obstacle or the body has been moving away from it. */
function walkingSides(center: Line2D, offset: number, heading?: Vec2): Path['sideCrossing'] {
  const right = sideLine(center, offset)
  const left = sideLine(center, -offset)
  const skipsRight = !!heading && leadsAway(heading, center.normal)
  const skipsLeft = !!heading && leadsAway(heading, Vector2.scale(center.normal, -1))
  return (edge, polygon) => {
    const atRight = crossingOf(right, edge)
    if (atRight && !polygon.isPointInside(right.pointA.x, right.pointA.y)) return skipsRight ? undefined : atRight
    const atLeft = skipsLeft ? undefined : crossingOf(left, edge)
    return atLeft && !polygon.isPointInside(left.pointA.x, left.pointA.y) ? (atRight ?? atLeft) : undefined
  }
}

/** The parallel line at that distance; a positive offset lies to the right of the centre line. */
function sideLine(center: Line2D, offset: number): Line2D {
  const shift = Vector2.scale(center.normal, offset)
  return new Line2D(Vector2.add(center.pointA, shift), Vector2.add(center.pointB, shift))
}

function leadsAway(a: Vec2, b: Vec2): boolean {
  return Vector2.dot(a, b, true) < -COSINE_TOLERANCE
}

/** From the crossing to the free side of its edge, by whole pixels. */
function stepBack({ point, line, polygon }: PathCrossing, distance: number): Vector2 {
  return Vector2.add(point, rounded(Vector2.scale(polygon.getLineOutwardNormal(line), polygon.isHole ? distance : -distance)))
}

function rounded({ x, y }: Vec2): Vec2 {
  return { x: Math.round(x), y: Math.round(y) }
}
