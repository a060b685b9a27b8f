import { PolyDefault } from '#battle/geometry/PolyDefault'
import type { QuadTreeItem, QuadTreeNode } from '#battle/geometry/PolyQuadTree'
import type { Vec2 } from '#platform/util/geometry'

const RADIANS = Math.PI / 180
/** A corner this far from the facing, just behind the shoulder, may still shadow a fan. */
const WIDEST_COSINE = Math.cos(92 * RADIANS)

/** Something that blocks sight: a wall, a tree, a closed door. */
export class BattleShaderInfo implements QuadTreeItem {
  /** Only of one that is a rectangle. */
  x = 0
  y = 0
  width = 0
  height = 0
  poly!: PolyDefault
  treeNode: QuadTreeNode | undefined = undefined

  constructor(
    /** Id of the map's object. */
    readonly id: number,
    outline: readonly Vec2[],
  ) {
    this.list = outline
  }

  /** The outline is copied. */
  set list(outline: readonly Vec2[]) {
    this.poly = PolyDefault.vertexsToPolygon(outline)
  }

  get pointList(): readonly Vec2[] {
    return this.poly.pointList
  }

  /** Whether the two boxes are apart. Touching boxes aren't. */
  aabbOutAABB(topLeft: Vec2, bottomRight: Vec2): boolean {
    return this.poly.aabbOutAABB(topLeft, bottomRight)
  }

  /** Whether it reaches into the view's rectangle and, for a fan, not wholly behind the viewer. `facing` is in degrees. */
  isInViewPort(topLeft: Vec2, bottomRight: Vec2, viewer?: Vec2, facing = 0, fanAngle = 0): boolean {
    if (this.aabbOutAABB(topLeft, bottomRight)) return false
    if (!viewer || !fanAngle) return true
    const aheadX = Math.cos(facing * RADIANS)
    const aheadY = Math.sin(facing * RADIANS)
    const points = this.poly.pointList
    for (let i = 0; i < points.length; i++) {
      const dx = points[i].x - viewer.x
      const dy = points[i].y - viewer.y
      if (dx * aheadX + dy * aheadY >= WIDEST_COSINE * Math.sqrt(dx * dx + dy * dy)) return true
    }
    return false
  }
}
