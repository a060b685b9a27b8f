import type { Vec2 } from '#platform/util/geometry'
import { Rect } from '#platform/util/geometry'
import { ALL_HINDERS } from './HinderType'
import { PackedTree } from './PackedTree'
import { Vector2 } from './Vector2'

export interface Shape {
  readonly pointList: readonly Vec2[]
}

export interface QuadTreeItem extends Shape {
  /** The node that holds the item; written by the tree. */
  treeNode?: QuadTreeNode
  hinderType?: number
}

export type QuadTreeNode = PolyQuadTree<QuadTreeItem>

export class QuadTreeBounds extends Rect {}

// One bit for each child, in the order of `quadTreeNodes`.
const TOP_RIGHT = 1
const TOP_LEFT = 2
const BOTTOM_LEFT = 4
const BOTTOM_RIGHT = 8

/** The bounding box of the shape last measured, so that a query measures once and allocates nothing. */
const box = { left: 0.5, top: 0.5, right: 0.5, bottom: 0.5 }

/** A node of a quad tree. A tree is represented by its root. Items that overlap several quadrants of a node stay in that node. */
export class PolyQuadTree<Item extends QuadTreeItem = QuadTreeItem> {
  static readonly MAX_OBJS = 2
  static readonly MAX_LEVELS = 10
  /** The id of the next root. */
  static id = 1

  objList: Item[] = []
  quadTreeNodes: PolyQuadTree<Item>[] | undefined = undefined
  /** Only used in a root: rises with every change, so that results can be kept until then. */
  revision = 0
  private packed: PackedTree<Item> | undefined = undefined
  private readonly centerX: number
  private readonly centerY: number

  constructor(
    readonly curLevel: number,
    readonly bounds: QuadTreeBounds,
    readonly id = PolyQuadTree.id++,
  ) {
    this.centerX = bounds.x + bounds.width / 2
    this.centerY = bounds.y + bounds.height / 2
  }

  insert(item: Item): void {
    this.revision++
    if (this.passDown(item)) return
    this.objList.push(item)
    item.treeNode = this
    if (this.objList.length <= PolyQuadTree.MAX_OBJS || this.curLevel >= PolyQuadTree.MAX_LEVELS || this.quadTreeNodes) return
    this.split4()
    this.objList = this.objList.filter((held) => !this.passDown(held))
  }

  /** Appends candidates: every item of the nodes that the shape's box reaches, near or not, the deepest first. */
  retrieve(query: Shape, out: Item[], mask = ALL_HINDERS): void {
    measure(query)
    this.collect(out, mask)
  }

  /** For code that runs in every frame: only the items whose boxes meet the shape's. Overwrites `out` from its start and returns the count. */
  retrieveInto(query: Shape, out: Item[]): number {
    if (this.packed?.revision !== this.revision) this.packed = new PackedTree(this, this.revision)
    measure(query)
    return this.packed.search(box, out)
  }

  remove(item: Item): void {
    const list = item.treeNode?.objList
    if (!list) return
    this.revision++
    const index = list.indexOf(item)
    if (index >= 0) list.splice(index, 1)
    item.treeNode = undefined
  }

  clear(): void {
    this.revision++
    this.objList = []
    for (const child of this.quadTreeNodes ?? []) child.clear()
    this.quadTreeNodes = undefined
  }

  split4(): void {
    const { x, y, width, height } = this.bounds
    const child = (left: number, top: number) => new PolyQuadTree<Item>(this.curLevel + 1, new QuadTreeBounds(left, top, width / 2, height / 2), this.id)
    this.quadTreeNodes = [child(this.centerX, y), child(x, y), child(x, this.centerY), child(this.centerX, this.centerY)]
  }

  /** The children that the shape reaches: 0 top right, 1 top left, 2 bottom left, 3 bottom right. */
  getIndexs(shape: Shape): number[] {
    measure(shape)
    const quadrants = this.reachedQuadrants()
    return [0, 1, 2, 3].filter((index) => quadrants & (1 << index))
  }

  getFarthestPointInFourDirection(points: readonly Vec2[]) {
    return {
      farthestUpPos: this.getFarthestPointInDirection(points, Vector2.UP),
      farthestBottomPos: this.getFarthestPointInDirection(points, Vector2.DOWN),
      farthestLeftPos: this.getFarthestPointInDirection(points, Vector2.LEFT),
      farthestRightPos: this.getFarthestPointInDirection(points, Vector2.RIGHT),
    }
  }

  getFarthestPointInDirection(points: readonly Vec2[], direction: Vec2): Vec2 {
    return points.reduce((best, point) => (Vector2.dot(point, direction) > Vector2.dot(best, direction) ? point : best))
  }

  private passDown(item: Item): boolean {
    if (!this.quadTreeNodes) return false
    const indices = this.getIndexs(item)
    if (indices.length === 1) this.quadTreeNodes[indices[0]].insert(item)
    return indices.length === 1
  }

  private collect(out: Item[], mask: number): void {
    const { quadTreeNodes } = this
    if (quadTreeNodes) {
      const quadrants = this.reachedQuadrants()
      for (let i = 0; i < 4; i++) if (quadrants & (1 << i)) quadTreeNodes[i].collect(out, mask)
    }
    for (const item of this.objList) if (mask < 0 || passesMask(item, mask)) out.push(item)
  }

  /** A box that touches a centre line from above or from the left stays on that side. */
  private reachedQuadrants(): number {
    const columns = halvesReached(box.left, box.right, this.centerX, TOP_LEFT | BOTTOM_LEFT, TOP_RIGHT | BOTTOM_RIGHT)
    return columns & halvesReached(box.top, box.bottom, this.centerY, TOP_LEFT | TOP_RIGHT, BOTTOM_LEFT | BOTTOM_RIGHT)
  }
}

function halvesReached(least: number, greatest: number, center: number, before: number, after: number): number {
  if (greatest <= center) return before
  if (least >= center) return after
  // Zero only if the coordinates are NaN.
  return least < center ? before | after : 0
}

function passesMask({ hinderType }: QuadTreeItem, mask: number): boolean {
  return hinderType === undefined || hinderType < 0 || (mask & (1 << hinderType)) !== 0
}

function measure({ pointList }: Shape): void {
  box.left = box.top = Infinity
  box.right = box.bottom = -Infinity
  for (let i = 0; i < pointList.length; i++) {
    const { x, y } = pointList[i]
    box.left = Math.min(box.left, x)
    box.right = Math.max(box.right, x)
    box.top = Math.min(box.top, y)
    box.bottom = Math.max(box.bottom, y)
  }
}
