import { MathUtil } from '#common/MathUtil'
import { view } from '#platform/engine/view'
import type { Vec2 } from '#platform/util/geometry'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'
import type { Segment } from './Line2D'
import { Line2D } from './Line2D'
import type { PolyDefault } from './PolyDefault'
import type { Shape } from './PolyQuadTree'
import { RayCaster, rayDistance } from './RayCaster'
import { SightPolygon } from './SightPolygon'
import type { SightSegments } from './SightSegments'
import { Vector2 } from './Vector2'

export interface SightScene {
  combatScene: { localToGlobal(x: number, y: number, out: Vec2): unknown }
}

class ClippedPoint extends Vector2 {
  edge: Line2D | undefined = undefined
  isVertex = false
}

const caster = new RayCaster()
const corners = [new Vector2(), new Vector2(), new Vector2(), new Vector2()]
const crossing = new Vector2()
/** Points of the occluder that is being clipped; the first `clippedCount` are in use. */
const clipped: ClippedPoint[] = []
let clippedCount = 0

/**
 * The geometry of sight, and the conversion from scene to screen. For each computation, set the view rectangle, add its sides and the obstacles within it,
 * and cast the rays. There is only one rectangle, so finish one computation before the next. Code that runs in every frame passes `out` and allocates
 * nothing.
 */
export class SightTool {
  /** The scene point at the screen's top-left corner; the camera writes it. */
  static screenPoint: Vec2 = new Vector2()
  static scene: SightScene | null = null
  /** Clockwise from the top-left corner. */
  static readonly viewRect: readonly Vec2[] = corners
  /** The same, for queries of a quad tree. */
  static readonly viewShape: Shape = { pointList: corners }

  static calcViewRect({ x, y }: Vec2, halfWidth: number, halfHeight = halfWidth): void {
    corners[0].set(x - halfWidth, y - halfHeight)
    corners[1].set(x + halfWidth, y - halfHeight)
    corners[2].set(x + halfWidth, y + halfHeight)
    corners[3].set(x - halfWidth, y + halfHeight)
  }

  static calcViewRectByScreen(center: Vec2): void {
    SightTool.calcViewRect(center, view.size.width / 2, view.size.height / 2)
  }

  /** Starts the list anew with the four sides of the view rectangle. */
  static getBaseViewRect(out: SightSegments): void {
    out.clear()
    for (let side = 0; side < 4; side++) out.add(corners[side].x, corners[side].y, corners[(side + 1) % 4].x, corners[(side + 1) % 4].y)
  }

  static isInViewRect({ x, y }: Vec2): boolean {
    return x >= corners[0].x && x <= corners[2].x && y >= corners[0].y && y <= corners[2].y
  }

  /** The corners of the occluder's part within the view rectangle, as new points. Each has the `edge` that leaves it. */
  static getPolyPointInViewScope({ edges }: PolyDefault): (Vector2 & { edge?: Line2D })[] {
    clip(edges)
    return clipped.splice(0, clippedCount)
  }

  /** Appends the same part as a closed chain, without allocating anything. */
  static addPolyInViewScope({ edges, lTop, rBottom }: PolyDefault, out: SightSegments): void {
    if (SightTool.isInViewRect(lTop) && SightTool.isInViewRect(rBottom)) {
      for (const edge of edges) out.add(edge.pointA.x, edge.pointA.y, edge.pointB.x, edge.pointB.y, edge)
      return
    }
    clip(edges)
    for (let i = 0; i < clippedCount; i++) {
      const from = clipped[i]
      const to = clipped[(i + 1) % clippedCount]
      out.add(from.x, from.y, to.x, to.y, from.edge)
    }
  }

  /** The hit in whole pixels; `param` is its distance in lengths of the ray. */
  static getIntersection(ray: Segment, { pointA, pointB }: Segment): (Vec2 & { param: number }) | undefined {
    const { x, y } = ray.pointA
    const direction = Vector2.substract(ray.pointB, ray.pointA)
    const param = rayDistance(direction.x, direction.y, pointA.x - x, pointA.y - y, pointB.x - x, pointB.y - y)
    return param < 0 ? undefined : { x: Math.round(x + direction.x * param), y: Math.round(y + direction.y * param), param }
  }

  /** What a flashlight sees. Both angles are degrees. */
  static testSight(direction: number, halfAngle: number, origin: Vec2, segments: SightSegments, out = new SightPolygon()): SightPolygon {
    caster.castFan(origin, MathUtil.deg2Rad(direction - halfAngle), MathUtil.deg2Rad(2 * halfAngle), segments, out)
    return out
  }

  static testPointLight(segments: SightSegments, origin: Vec2, out = new SightPolygon()): SightPolygon {
    caster.castAround(origin, segments, out)
    return out
  }

  /** Stores the scene's place until `releaseScene`, because a light pass converts hundreds of points. */
  static holdScene(): void {
    const scene = SightTool.scene?.combatScene
    if (!scene || !isZoomed()) return
    scene.localToGlobal(0, 0, heldOrigin)
    scene.localToGlobal(1, 1, heldUnit)
    heldUnit.set(heldUnit.x - heldOrigin.x, heldUnit.y - heldOrigin.y)
    isSceneHeld = true
  }

  static releaseScene(): void {
    isSceneHeld = false
  }

  /** Whole pixels unless the scene is zoomed. */
  static getScreenPosByPoint({ x, y }: Vec2, out = new Vector2()): Vector2 {
    return toScreen(x, y, out)
  }

  /** Like `getScreenPosByPoint`, but rounded to four decimals, so that equal points stay equal. */
  static getScreenPosByXY(x: number, y: number, out = new Vector2()): Vector2 {
    toScreen(x, y, out)
    return out.set(Math.round(out.x * 10000) / 10000, Math.round(out.y * 10000) / 10000)
  }

  static getScreenPosByPointList(points: readonly Vec2[]): Vector2[] {
    return points.map(({ x, y }) => SightTool.getScreenPosByXY(x, y))
  }

  static getScreenPosByEdges(segments: readonly Segment[]): Line2D[] {
    return segments.map(({ pointA, pointB }) => new Line2D(...SightTool.getScreenPosByPointList([pointA, pointB])))
  }

  /** In place, and without regard to the zoom. */
  static changeToScreenPos(points: readonly Vec2[]): void {
    for (const point of points) {
      point.x -= SightTool.screenPoint.x
      point.y -= SightTool.screenPoint.y
    }
  }
}

let isSceneHeld = false
/** The scene's origin on the screen, and the length of a scene unit there. */
const heldOrigin = new Vector2()
const heldUnit = new Vector2()

function isZoomed(): boolean {
  return SceneViewPortMgr.inst.getSceneScale() !== 1
}

function toScreen(x: number, y: number, out: Vector2): Vector2 {
  const { scene, screenPoint } = SightTool
  if (!scene || !isZoomed()) return out.set(Math.round(x - screenPoint.x), Math.round(y - screenPoint.y))
  if (isSceneHeld) return out.set(heldOrigin.x + x * heldUnit.x, heldOrigin.y + y * heldUnit.y)
  scene.combatScene.localToGlobal(x, y, out)
  return out
}

function clip(edges: readonly Line2D[]): void {
  clippedCount = 0
  for (let i = 0; i < edges.length; i++) clipEdge(edges[i])
}

function clipEdge(edge: Line2D): void {
  const { pointA, pointB } = edge
  const startsInside = SightTool.isInViewRect(pointA)
  const endsInside = SightTool.isInViewRect(pointB)
  if (startsInside) {
    keepVertex(pointA)
    clipped[clippedCount - 1].edge = edge
  }
  for (let side = 0; side < 4 && !(startsInside && endsInside); side++) {
    // Only a side that has one end of the edge beyond it and the other not can be crossed.
    if (isBeyond(side, pointA) === isBeyond(side, pointB)) continue
    if (Line2D.segmentsIntr(pointA, pointB, corners[side], corners[(side + 1) % 4], crossing)) keep(crossing).edge = edge
  }
  if (endsInside) keepVertex(pointB)
}

/** The sides are top, right, bottom, left. */
function isBeyond(side: number, { x, y }: Vec2): boolean {
  if (side % 2 === 0) return side === 0 ? y < corners[0].y : y > corners[2].y
  return side === 1 ? x > corners[2].x : x < corners[0].x
}

function keepVertex(vertex: Vec2): void {
  for (let i = clippedCount - 1; i >= 0; i--) if (clipped[i].isVertex && Vector2.equals(clipped[i], vertex)) return
  keep(vertex).isVertex = true
}

function keep({ x, y }: Vec2): ClippedPoint {
  if (clippedCount === clipped.length) clipped.push(new ClippedPoint())
  const point = clipped[clippedCount++].set(x, y)
  point.edge = undefined
  point.isVertex = false
  return point
}
