import type { Vec2 } from '#platform/util/geometry'
import { AngleOrder } from './AngleOrder'
import type { SightPolygon } from './SightPolygon'
import type { SightSegments } from './SightSegments'

const FULL_TURN = 2 * Math.PI
/** The angle, in radians, between a corner and the rays on both sides of it, which find what lies behind the corner. */
const BESIDE = 0.00001
const COS_BESIDE = Math.cos(BESIDE)
const SIN_BESIDE = Math.sin(BESIDE)
/** Keeps rounding from letting a ray pass through the corner that two segments share. */
const TOLERANCE = 1e-9

/** Where the ray from the origin meets the segment from A to B, in lengths of its direction; -1 when it doesn't. */
export function rayDistance(directionX: number, directionY: number, ax: number, ay: number, bx: number, by: number): number {
  const divisor = (bx - ax) * directionY - (by - ay) * directionX
  if (divisor === 0) return -1
  const along = (directionX * ay - directionY * ax) / divisor
  return along < -TOLERANCE || along > 1 + TOLERANCE ? -1 : (bx * ay - by * ax) / divisor
}

/**
 * Casts three rays at every segment end. The rays are sorted by angle, so each segment is only tested with the rays between its own ends. So the cost
 * depends on the number of walls behind one another, and not on the number of rays times the number of segments.
 */
export class RayCaster {
  /** Every angle lies within one turn from this one. */
  private firstAngle = 0
  private rayCount = 0
  // Two for each segment: the angle of an end, and about where its rays are.
  private endAngles = new Float64Array(0)
  private endRays = new Int32Array(0)
  private readonly corners = new AngleOrder()
  // One for each ray.
  private angles = new Float64Array(0)
  private directionsX = new Float64Array(0)
  private directionsY = new Float64Array(0)
  private distances = new Float64Array(0)
  private hitSegments = new Int32Array(0)

  /** From the angle `start` clockwise over `sweep` radians; the origin is the polygon's first vertex. */
  castFan(origin: Vec2, start: number, sweep: number, segments: SightSegments, out: SightPolygon): void {
    const first = start - FULL_TURN * Math.floor(start / FULL_TURN)
    const last = first + sweep
    this.findCorners(origin, segments, first, last)
    this.addRay(first, Math.cos(first), Math.sin(first))
    this.aimAtCorners(origin, segments)
    this.addRay(last, Math.cos(last), Math.sin(last))
    out.clear()
    out.addVertex(origin.x, origin.y)
    this.cast(origin, segments, out)
  }

  castAround(origin: Vec2, segments: SightSegments, out: SightPolygon): void {
    this.findCorners(origin, segments, -Math.PI, Infinity)
    this.aimAtCorners(origin, segments)
    out.clear()
    this.cast(origin, segments, out)
  }

  /** Starts a computation: fills `endAngles`, and sorts the ends strictly between the two angles into `corners`. */
  private findCorners(origin: Vec2, { ends, count }: SightSegments, first: number, last: number): void {
    this.reserve(count)
    this.firstAngle = first
    this.rayCount = 0
    const { endAngles } = this
    for (let i = 0; i < count * 2; i++) {
      const x = ends[i * 2]
      const y = ends[i * 2 + 1]
      // Most segments start where the one before them ended.
      if (i > 0 && x === ends[i * 2 - 2] && y === ends[i * 2 - 1]) {
        endAngles[i] = endAngles[i - 1]
        continue
      }
      const angle = Math.atan2(y - origin.y, x - origin.x)
      endAngles[i] = angle + FULL_TURN * (Math.floor((first - angle) / FULL_TURN) + 1)
    }
    this.corners.sort(endAngles, count * 2, first, last)
  }

  private aimAtCorners(origin: Vec2, { ends, count }: SightSegments): void {
    const { endAngles, endRays, corners } = this
    let previous = Number.NaN
    for (let i = 0; i < corners.count; i++) {
      const end = corners.indices[i]
      const angle = endAngles[end]
      if (angle !== previous) this.aimAt(angle, ends[end * 2] - origin.x, ends[end * 2 + 1] - origin.y)
      previous = angle
      endRays[end] = this.rayCount - 2
    }
    if (corners.count === count * 2) return
    for (let end = 0; end < count * 2; end++) if (!(endAngles[end] <= previous)) endRays[end] = this.rayCount
  }

  private aimAt(angle: number, dx: number, dy: number): void {
    const length = Math.sqrt(dx * dx + dy * dy)
    const cos = length > 0 ? dx / length : 1
    const sin = length > 0 ? dy / length : 0
    this.addRay(angle - BESIDE, cos * COS_BESIDE + sin * SIN_BESIDE, sin * COS_BESIDE - cos * SIN_BESIDE)
    this.addRay(angle, cos, sin)
    this.addRay(angle + BESIDE, cos * COS_BESIDE - sin * SIN_BESIDE, sin * COS_BESIDE + cos * SIN_BESIDE)
  }

  /** The rays come sorted, except for those of corners closer together than `BESIDE`. */
  private addRay(angle: number, directionX: number, directionY: number): void {
    const { angles, directionsX, directionsY } = this
    let at = this.rayCount++
    for (; at > 0 && angles[at - 1] > angle; at--) {
      angles[at] = angles[at - 1]
      directionsX[at] = directionsX[at - 1]
      directionsY[at] = directionsY[at - 1]
    }
    angles[at] = angle
    directionsX[at] = directionX
    directionsY[at] = directionY
  }

  private cast(origin: Vec2, segments: SightSegments, out: SightPolygon): void {
    const { rayCount, distances, hitSegments, directionsX, directionsY } = this
    distances.fill(Infinity, 0, rayCount)
    for (let index = 0; index < segments.count; index++) this.castAtSegment(origin, segments, index)
    let lastHit = -1
    for (let ray = 0; ray < rayCount; ray++) {
      const distance = distances[ray]
      if (distance === Infinity) continue
      const edge = segments.edges[hitSegments[ray]]
      if (edge && hitSegments[ray] !== lastHit) out.addEdge(edge)
      lastHit = hitSegments[ray]
      // Rounded to whole pixels; unlike `Math.round` this gives no -0.
      out.addVertex(Math.floor(origin.x + directionsX[ray] * distance + 0.5), Math.floor(origin.y + directionsY[ray] * distance + 0.5))
    }
  }

  private castAtSegment(origin: Vec2, { ends }: SightSegments, index: number): void {
    const { endAngles, rayCount, distances, hitSegments, directionsX, directionsY } = this
    const ax = ends[index * 4] - origin.x
    const ay = ends[index * 4 + 1] - origin.y
    const bx = ends[index * 4 + 2] - origin.x
    const by = ends[index * 4 + 3] - origin.y
    const lowEnd = endAngles[index * 2] <= endAngles[index * 2 + 1] ? index * 2 : index * 2 + 1
    const highEnd = lowEnd ^ 1
    const low = endAngles[lowEnd]
    const high = endAngles[highEnd]
    const cross = bx * ay - by * ax
    // If the segment crosses the first angle or lies in line with the origin, its ends don't show which rays meet it. Then all are tested.
    const touchesSeam = low < this.firstAngle + 2 * BESIDE || high > this.firstAngle + FULL_TURN - 2 * BESIDE
    const takesAll = touchesSeam || Math.abs(cross) < 1
    const crossesSeam = high - low > Math.PI

    let first = 0
    let last = rayCount
    if (!takesAll) {
      first = this.raysBefore(crossesSeam ? highEnd : lowEnd, -TOLERANCE)
      last = crossesSeam ? rayCount + this.raysBefore(lowEnd, TOLERANCE) : this.raysBefore(highEnd, TOLERANCE)
    }
    for (let i = first; i < last; i++) {
      const ray = i < rayCount ? i : i - rayCount
      const distance = takesAll
        ? rayDistance(directionsX[ray], directionsY[ray], ax, ay, bx, by)
        : cross / ((bx - ax) * directionsY[ray] - (by - ay) * directionsX[ray])
      // Of two segments at the same distance the later one counts.
      if (!(distance >= 0 && distance <= distances[ray])) continue
      distances[ray] = distance
      hitSegments[ray] = index
    }
  }

  /** How many rays have a smaller angle than the end's plus `shift`. */
  private raysBefore(end: number, shift: number): number {
    const { angles, rayCount } = this
    const limit = this.endAngles[end] + shift
    let ray = this.endRays[end]
    while (ray > 0 && angles[ray - 1] >= limit) ray--
    while (ray < rayCount && angles[ray] < limit) ray++
    return ray
  }

  private reserve(segmentCount: number): void {
    if (this.endAngles.length > segmentCount * 2) return
    const endCount = segmentCount * 4 + 2
    const rayCount = endCount * 3
    this.endAngles = new Float64Array(endCount)
    this.endRays = new Int32Array(endCount)
    this.angles = new Float64Array(rayCount)
    this.directionsX = new Float64Array(rayCount)
    this.directionsY = new Float64Array(rayCount)
    this.distances = new Float64Array(rayCount)
    this.hitSegments = new Int32Array(rayCount)
  }
}
