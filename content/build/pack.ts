/** Arranges pictures on pages, in rows ("shelves"), the highest pictures first. */
import type { Size } from './image'

export interface PagePosition {
  page: number
  x: number
  y: number
}

/** Pixels around each picture, so that a scaled picture doesn't show its neighbours. It is even, so that positions are whole design units. */
const BORDER = 2
const MAX_PAGE_SIZE = 2048

export interface Layout {
  positions: PagePosition[]
  pages: Size[]
}

interface Shelf {
  page: number
  y: number
  height: number
  end: number
}

/**
 * Each picture goes on the first shelf with room. As the highest come first, the picture that
 * opens a shelf sets its height. Positions are in the order of the input, and without pictures
 * there are no pages.
 */
export function layOut(pictures: readonly Size[], largest = MAX_PAGE_SIZE, border = BORDER): Layout {
  // With an even border this keeps all positions even: 5 pixels take 6 + 4 = 10.
  const paddedSize = (size: number) => 2 * Math.ceil(size / 2) + 2 * border
  const order = pictures.map((_, i) => i).sort((a, b) => pictures[b].height - pictures[a].height || pictures[b].width - pictures[a].width)
  const needed = pictures.reduce((sum, { width, height }) => sum + paddedSize(width) * paddedSize(height), 0)
  const widest = Math.max(0, ...pictures.map(({ width }) => paddedSize(width)))
  // Aims at a square with 8 % to spare, in steps of 64. A needed area of 3056 gives 64, but a
  // widest picture of 84 makes it 84, even where that exceeds `largest`.
  const pageWidth = Math.min(Math.max(largest, widest), Math.max(widest, 64 * Math.ceil(Math.sqrt(needed * 1.08) / 64)))
  const shelves: Shelf[] = []
  const ends: number[] = []
  const positions: PagePosition[] = []
  for (const i of order) {
    const [width, height] = [paddedSize(pictures[i].width), paddedSize(pictures[i].height)]
    let shelf = shelves.find((one) => one.height >= height && one.end + width <= pageWidth)
    if (!shelf) {
      let page = ends.findIndex((end) => end + height <= largest)
      // A picture higher than `largest` fits no page, so it gets a new one that grows beyond the
      // limit.
      if (page < 0) page = ends.push(0) - 1
      shelf = { page, y: ends[page], height, end: 0 }
      ends[page] += height
      shelves.push(shelf)
    }
    positions[i] = { page: shelf.page, x: shelf.end + border, y: shelf.y + border }
    shelf.end += width
  }
  return { positions, pages: ends.map((height) => ({ width: pageWidth, height })) }
}
