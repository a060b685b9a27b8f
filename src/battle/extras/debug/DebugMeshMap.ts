/*
 * Draws outlines, paths and points of the battle's geometry into named layers, each with its own
 * `Graphics`, so that one kind can be cleared without the others. Most methods get their layer
 * through `switched`, which yields nothing while `DEBUG` is false, and the drawing helpers then
 * return early. A layer's node is made at its first use and kept until `dispose`. Battle
 * coordinates have y downward, so y is negated on drawing. Unless a method clears first, its
 * drawings add up.
 */
import { CombatApi } from '#battle/context/CombatApi'
import type { Line2D } from '#battle/geometry/Line2D'
import type { PolyDefault } from '#battle/geometry/PolyDefault'
import type { QuadTreeNode } from '#battle/geometry/PolyQuadTree'
import { Vector2 } from '#battle/geometry/Vector2'
import { Graphics } from '#platform/engine/render/Graphics'
import { SceneNode } from '#platform/engine/SceneNode'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { Color } from '#platform/util/Color'
import type { Vec2 } from '#platform/util/geometry'

const WHITE = new Color()
const RED = new Color(255, 0, 0)
const GREEN = new Color(0, 255, 0)
const CYAN = new Color(0, 255, 255)
const MAGENTA = new Color(255, 0, 255)

/** Drawings that are cleared separately. All but the two of the overlay move with the map. */
type Layer = 'mapNode' | 'pathNode' | 'mapGraph' | 'tree' | 'corner' | 'target' | 'mapPoint' | 'role' | 'touch' | 'overlay' | 'sight'

/** Draws the battle's geometry for developers. All drawings are removed at the end of the battle. */
export class DebugMeshMap {
  /** While false, only `drawSight` and `drawMapGraph` draw. The value and the recorded paths stay from battle to battle. */
  static DEBUG = false
  static DEBUG_PATH = false
  /**
   * Points are collected here by other code while recording is on. `debugPath` draws the first
   * list in green and the second in red.
   */
  static DEBUG_LINE1: Vec2[] = []
  static DEBUG_LINE2: Vec2[] = []

  private readonly layers = new Map<Layer, Graphics>()

  /** A new recording starts with empty paths. */
  static recordPaths(isOn: boolean): void {
    DebugMeshMap.DEBUG_PATH = isOn
    // Switching off keeps the paths, so they can still be drawn afterwards.
    if (!isOn) return
    DebugMeshMap.DEBUG_LINE1 = []
    DebugMeshMap.DEBUG_LINE2 = []
  }

  // --- outlines

  drawTree({ bounds, quadTreeNodes }: QuadTreeNode): void {
    const graphics = this.switched('tree')
    if (!graphics) return
    graphics.strokeColor = CYAN
    // The rectangle starts at its lower edge, which after the negation is y plus height. Bounds
    // with y 100 and height 50 reach from -150 to -100.
    graphics.rect(bounds.x, -bounds.y - bounds.height, bounds.width, bounds.height)
    graphics.stroke()
    // A node without children has no list, which ends the recursion.
    for (const child of quadTreeNodes ?? []) this.drawTree(child)
  }

  /**
   * Draws regardless of `DEBUG` and on top of earlier outlines, so call `clearSight` first to
   * replace one.
   */
  drawSight(points: readonly Vec2[]): void {
    strokeThrough(this.layer('sight'), closed(points), WHITE)
  }

  drawMapGraph(points: readonly Vec2[]): void {
    strokeThrough(this.layer('mapGraph'), closed(points), WHITE)
  }

  drawEdges(edges: readonly Line2D[]): void {
    strokeEdges(this.switched('mapNode'), edges)
  }

  drawLines(lines: readonly Line2D[]): void {
    this.drawEdges(lines)
  }

  drawPoly(polys: readonly PolyDefault[]): void {
    for (const { edges } of polys) this.drawEdges(edges)
  }

  drawPolyOnRoot(polys: readonly PolyDefault[]): void {
    // These polygons use the root's layer, so they stay in place when the map moves.
    for (const { edges } of polys) strokeEdges(this.switched('overlay'), edges)
  }

  drawRectLine(points: readonly Vec2[], offset: Vec2 = new Vector2()): void {
    // The points are shifted into new vectors, which leaves the caller's list as it was.
    strokeThrough(this.switched('mapNode'), closed(points.map((point) => Vector2.add(point, offset))), GREEN, 2)
  }

  /**
   * The two lines share a layer and do not clear it themselves, so it is cleared once before both.
   */
  debugPath(): void {
    this.clear('pathNode')
    this.drawLine1()
    this.drawLine2()
  }

  drawLine1(): void {
    strokeThrough(this.switched('pathNode'), DebugMeshMap.DEBUG_LINE1, GREEN)
  }

  drawLine2(): void {
    strokeThrough(this.switched('pathNode'), DebugMeshMap.DEBUG_LINE2, RED)
  }

  // --- points

  drawCircleOnRoot({ x, y }: Vec2, radius: number): void {
    this.dot('overlay', x, y, radius, WHITE)
  }

  drawPointOnRoot(x: number, y: number): void {
    this.dot('overlay', x, y, 3, RED)
  }

  /**
   * Clears first, so just the latest corner is visible. `drawRole` and `drawTouch` work the same
   * way.
   */
  drawCornerPoint(x: number, y: number): void {
    this.dot('corner', x, y, 2, CYAN, true)
  }

  drawTargetPoint(x: number, y: number, clearsFirst = false): void {
    this.dot('target', x, y, 4, GREEN, clearsFirst)
  }

  drawTargetPointaa(x: number, y: number, clearsFirst = false): void {
    this.dot('target', x, y, 4, CYAN, clearsFirst)
  }

  drawTargetPointbb(x: number, y: number, clearsFirst = false): void {
    this.dot('target', x, y, 4, WHITE, clearsFirst)
  }

  /**
   * These points add up until `dispose`, as no method clears their layer.
   */
  drawMapint(x: number, y: number): void {
    this.dot('mapPoint', x, y, 4, RED)
  }

  drawRole(x: number, y: number, radius: number): void {
    this.dot('role', x, y, radius, RED, true)
  }

  drawTouch(x: number, y: number): void {
    this.dot('touch', x, y, 4, MAGENTA, true)
  }

  // --- clearing

  clearPoly(): void {
    this.clear('mapNode')
  }

  clearSight(): void {
    this.clear('sight')
  }

  clearMapGraph(): void {
    this.clear('mapGraph')
  }

  /**
   * Empties both layers that hang on the root, so an outline from `drawSight` goes too.
   */
  clearPolyOnRoot(): void {
    this.clear('overlay')
    this.clear('sight')
  }

  dispose(): void {
    for (const graphics of this.layers.values()) graphics.node?.destroy()
    // Forgetting the layers lets the next drawing make new nodes instead of using destroyed ones.
    this.layers.clear()
  }

  /**
   * Does not depend on `DEBUG`, so old drawings can be removed after switching it off. A layer
   * that was not used yet is not created for this.
   */
  private clear(name: Layer): void {
    this.layers.get(name)?.clear()
  }

  private dot(name: Layer, x: number, y: number, radius: number, color: Color, clearsFirst = false): void {
    const graphics = this.switched(name)
    if (!graphics) return
    // Comes after the check of the switch, so while `DEBUG` is false the previous dot stays.
    if (clearsFirst) graphics.clear()
    graphics.fillColor = color
    graphics.circle(x, -y, radius)
    graphics.fill()
  }

  private switched(name: Layer): Graphics | undefined {
    return DebugMeshMap.DEBUG ? this.layer(name) : undefined
  }

  /** Returns undefined while there is no scene. */
  private layer(name: Layer): Graphics | undefined {
    // The overlay layers hang on the UI root and the others on the battle's scene, which is how
    // the latter move with the map.
    const host = name === 'overlay' || name === 'sight' ? FuiRoot.inst : CombatApi.sceneMain?.sceneComp?.combatScene
    if (host && !this.layers.has(name)) {
      const node = new SceneNode(`ceshixian ${name}`)
      host.node.addChild(node)
      this.layers.set(name, node.addComponent(Graphics))
    }
    return this.layers.get(name)
  }
}

/**
 * Repeats the first point at the end, so a, b, c becomes a, b, c, a. Using `slice` keeps an empty
 * list empty, where `points[0]` would add undefined.
 */
function closed(points: readonly Vec2[]): Vec2[] {
  return [...points, ...points.slice(0, 1)]
}

function strokeEdges(graphics: Graphics | undefined, edges: readonly Line2D[]): void {
  // Each edge is stroked separately because its colour depends on its own `hitFlag`.
  for (const { pointA, pointB, hitFlag } of edges) strokeThrough(graphics, [pointA, pointB], hitFlag ? MAGENTA : GREEN)
}

/** Nodes have y upward. */
function strokeThrough(graphics: Graphics | undefined, points: readonly Vec2[], color: Color, width = 1): void {
  // A line needs two points. This also covers a recorded path that is still empty.
  if (!graphics || points.length < 2) return
  graphics.strokeColor = color
  // Set on each call, because the layer is shared and may still have the width of 2 from
  // `drawRectLine`.
  graphics.lineWidth = width
  graphics.moveTo(points[0].x, -points[0].y)
  for (const { x, y } of points.slice(1)) graphics.lineTo(x, -y)
  graphics.stroke()
}
