/** Lays pictures out on pages: the highest first, in shelves. */
import type { Bitmap } from './image'

export interface Spot {
  page: number
  x: number
  y: number
}

/** Edges are drawn out by one pixel, so that stretched and scaled pictures take nothing from their neighbours. */
const BORDER = 2
const LARGEST = 2048

export interface Layout {
  spots: Spot[]
  pages: Bitmap[]
}

interface Shelf {
  page: number
  y: number
  height: number
  end: number
}

export function layOut(pictures: readonly Bitmap[], largest = LARGEST): Layout {
  const order = pictures.map((_, i) => i).sort((a, b) => pictures[b].height - pictures[a].height || pictures[b].width - pictures[a].width)
  const needed = pictures.reduce((sum, { width, height }) => sum + even(width) * even(height), 0)
  const widest = Math.max(0, ...pictures.map(({ width }) => even(width)))
  const pageWidth = Math.min(Math.max(largest, widest), Math.max(widest, 64 * Math.ceil(Math.sqrt(needed * 1.08) / 64)))
  const shelves: Shelf[] = []
  const ends: number[] = []
  const spots: Spot[] = []
  for (const i of order) {
    const [width, height] = [even(pictures[i].width), even(pictures[i].height)]
    let shelf = shelves.find((one) => one.height >= height && one.end + width <= pageWidth)
    if (!shelf) {
      let page = ends.findIndex((end) => end + height <= largest)
      if (page < 0) page = ends.push(0) - 1
      shelf = { page, y: ends[page], height, end: 0 }
      ends[page] += height
      shelves.push(shelf)
    }
    spots[i] = { page: shelf.page, x: shelf.end + BORDER, y: shelf.y + BORDER }
    shelf.end += width
  }
  const pages = ends.map((height): Bitmap => ({ width: pageWidth, height, data: new Uint8Array(pageWidth * height * 4) }))
  for (const [i, picture] of pictures.entries()) copy(picture, pages[spots[i].page], spots[i])
  return { spots, pages }
}

/** Room of a picture with its border; even, so that places are whole design units. */
function even(size: number): number {
  return 2 * Math.ceil(size / 2) + 2 * BORDER
}

function copy(from: Bitmap, to: Bitmap, { x, y }: Spot): void {
  const pixels = new Uint32Array(from.data.buffer, from.data.byteOffset, from.width * from.height)
  const target = new Uint32Array(to.data.buffer)
  for (let row = -1; row <= from.height; row++) {
    const source = Math.min(Math.max(row, 0), from.height - 1) * from.width
    const start = (y + row) * to.width + x
    target.set(pixels.subarray(source, source + from.width), start)
    target[start - 1] = pixels[source]
    target[start + from.width] = pixels[source + from.width - 1]
  }
}
