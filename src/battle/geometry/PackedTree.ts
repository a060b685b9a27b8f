import type { PolyQuadTree, QuadTreeItem } from './PolyQuadTree'

export interface Box {
  left: number
  top: number
  right: number
  bottom: number
}

/**
 * A quad tree in flat lists, for queries in every tick. Items and nodes are rows in depth-first order, each with the bounding box of its content. If a
 * query misses a node's box, it skips the rows below that node. If it covers the box, it takes all of them.
 */
export class PackedTree<Item extends QuadTreeItem> {
  private readonly items: Item[] = []
  /** Four numbers for each row. */
  private readonly boxes: number[] = []
  /** For each row: the first row that is not below it, and the first of its items. */
  private readonly nextRow: number[] = []
  private readonly firstItem: number[] = []

  constructor(
    tree: PolyQuadTree<Item>,
    readonly revision: number,
  ) {
    this.addNode(tree)
    this.firstItem.push(this.items.length)
  }

  /** Overwrites `out` from its start and gives the count. */
  search({ left, top, right, bottom }: Box, out: Item[]): number {
    const { items, boxes, nextRow, firstItem } = this
    let count = 0
    for (let row = 0; row < nextRow.length; ) {
      const at = row * 4
      const next = nextRow[row]
      if (boxes[at] > right || boxes[at + 2] < left || boxes[at + 1] > bottom || boxes[at + 3] < top) row = next
      else if (next === row + 1 || (boxes[at] >= left && boxes[at + 2] <= right && boxes[at + 1] >= top && boxes[at + 3] <= bottom)) {
        for (let i = firstItem[row]; i < firstItem[next]; i++) out[count++] = items[i]
        row = next
      } else row++
    }
    return count
  }

  private addNode({ objList, quadTreeNodes = [] }: PolyQuadTree<Item>): void {
    if (objList.length === 0 && quadTreeNodes.length === 0) return
    this.addRow(() => {
      for (const child of quadTreeNodes) this.addNode(child)
      for (const item of objList) this.addRow(() => this.items.push(item))
    })
  }

  private addRow(addContent: () => void): void {
    const row = this.nextRow.push(0) - 1
    this.firstItem.push(this.items.length)
    this.boxes.push(0, 0, 0, 0)
    addContent()
    this.nextRow[row] = this.nextRow.length
    const points = this.items.slice(this.firstItem[row]).flatMap((item) => item.pointList)
    const xs = points.map(({ x }) => x)
    const ys = points.map(({ y }) => y)
    this.boxes.splice(row * 4, 4, Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys))
  }
}
