/** A rectangle on a page, in pixels. */
export interface Room {
  readonly x: number
  readonly y: number
  readonly width: number
  readonly height: number
}

interface Shelf {
  y: number
  height: number
  /** The free parts, from left to right. */
  gaps: { x: number; width: number }[]
}

/** Shelf heights are rounded up to this, so that texts of similar height share a shelf. */
const HEIGHT_STEP = 8
/** A thing may be put on a shelf that is higher than needed by up to this factor. */
const MAX_WASTE = 1.5

/** Packs rectangles into a square page. They are placed on shelves, side by side, and can be removed again. */
export class Shelves {
  private readonly shelves: Shelf[] = []

  constructor(private readonly size: number) {}

  get isEmpty(): boolean {
    return this.shelves.length === 0
  }

  /** null if the page is full. */
  take(width: number, height: number): Room | null {
    const shelf = this.shelfFor(width, height)
    const gap = shelf?.gaps.find((one) => one.width >= width)
    if (!shelf || !gap) return null
    const room = { x: gap.x, y: shelf.y, width, height }
    gap.x += width
    gap.width -= width
    if (gap.width === 0) shelf.gaps.splice(shelf.gaps.indexOf(gap), 1)
    return room
  }

  give({ x, y, width }: Room): void {
    const { gaps } = this.shelves.find((shelf) => shelf.y === y) as Shelf
    const next = gaps.findIndex((gap) => gap.x > x)
    const at = next < 0 ? gaps.length : next
    gaps.splice(at, 0, { x, width })
    for (const i of [at, at - 1]) {
      if (!gaps[i] || gaps[i].x + gaps[i].width !== gaps[i + 1]?.x) continue
      gaps[i].width += gaps[i + 1].width
      gaps.splice(i + 1, 1)
    }
    // Removes empty shelves at the end, so that their room can be used for other heights.
    while (this.shelves.at(-1)?.gaps[0]?.width === this.size) this.shelves.pop()
  }

  /** The lowest shelf with enough room, unless a new one would waste much less. */
  private shelfFor(width: number, height: number): Shelf | null {
    let best: Shelf | null = null
    for (const shelf of this.shelves) {
      if (shelf.height < height || (best && shelf.height >= best.height)) continue
      if (shelf.gaps.some((gap) => gap.width >= width)) best = shelf
    }
    const wanted = Math.ceil(height / HEIGHT_STEP) * HEIGHT_STEP
    if (best && best.height <= wanted * MAX_WASTE) return best
    const last = this.shelves.at(-1)
    const y = last ? last.y + last.height : 0
    if (width > this.size || y + wanted > this.size) return best
    const added = { y, height: wanted, gaps: [{ x: 0, width: this.size }] }
    this.shelves.push(added)
    return added
  }
}
