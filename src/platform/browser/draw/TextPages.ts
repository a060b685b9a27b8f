import { Texture } from 'pixi.js'
import { PAGE, PageSource } from '#platform/browser/draw/PageSource'

/** Pixels between neighbours, so that none shows at the other's edge; part of each place. */
export const GAP = 1

/** A rectangle of a page, in pixels. */
export interface Place {
  readonly page: Page
  readonly x: number
  readonly y: number
  readonly width: number
  readonly height: number
}

interface Span {
  x: number
  width: number
}

interface Shelf {
  y: number
  height: number
  /** Left to right. */
  free: Span[]
}

export interface Page {
  source: PageSource
  texture: Texture
  shelves: Shelf[]
}

/** Large shared textures in which texts have their places; the places are given back one by one. */
export class TextPages {
  private readonly _pages: Page[] = []

  take(width: number, height: number): Place {
    const room = { width: Math.min(width + GAP, PAGE), height: Math.min(height + GAP, PAGE) }
    for (const page of this._pages) {
      const place = takeFrom(page, room)
      if (place) return place
    }
    const source = new PageSource()
    const page: Page = { source, texture: new Texture({ source }), shelves: [] }
    this._pages.push(page)
    return takeFrom(page, room) as Place
  }

  give({ page, x, y, width }: Place): void {
    const shelf = page.shelves.find((one) => one.y === y) as Shelf
    const { free } = shelf
    const at = free.findIndex((span) => span.x > x)
    free.splice(at < 0 ? free.length : at, 0, { x, width })
    for (let i = free.length - 1; i > 0; i--) {
      if (free[i - 1].x + free[i - 1].width < free[i].x) continue
      free[i - 1].width += free[i].width
      free.splice(i, 1)
    }
    while (page.shelves.at(-1)?.free[0]?.width === PAGE) page.shelves.pop()
  }
}

/** The lowest shelf that is high enough, unless a new one wastes less. */
function takeFrom(page: Page, { width, height }: { width: number; height: number }): Place | null {
  let best: Shelf | null = null
  for (const shelf of page.shelves) {
    if (shelf.height >= height && (!best || shelf.height < best.height) && shelf.free.some((span) => span.width >= width)) best = shelf
  }
  const last = page.shelves.at(-1)
  const top = last ? last.y + last.height : 0
  const step = Math.ceil(height / 8) * 8
  if ((!best || best.height > step * 1.5) && top + step <= PAGE) {
    best = { y: top, height: step, free: [{ x: 0, width: PAGE }] }
    page.shelves.push(best)
  }
  const span = best?.free.find((one) => one.width >= width)
  if (!best || !span) return null
  const place = { page, x: span.x, y: best.y, width, height }
  span.x += width
  span.width -= width
  if (span.width === 0) best.free.splice(best.free.indexOf(span), 1)
  return place
}
