import { Texture } from 'pixi.js'
import { PAGE, PageSource } from '#platform/browser/draw/PageSource'
import type { Room } from '#platform/browser/draw/Shelves'
import { Shelves } from '#platform/browser/draw/Shelves'

/** Pixels all around a text that belong to its place: what has stood beside it before would show at its edges. */
export const GAP = 1

interface Page {
  source: PageSource
  texture: Texture
  shelves: Shelves
}

export interface Place extends Room {
  readonly page: Page
}

/** Large shared textures in which texts have their places; the places are given back one by one. */
export class TextPages {
  private pages: Page[] = []

  take(width: number, height: number): Place {
    const [w, h] = [width + 2 * GAP, height + 2 * GAP].map((length) => Math.min(length, PAGE))
    for (const page of this.pages) {
      const room = page.shelves.take(w, h)
      if (room) return { ...room, page }
    }
    const source = new PageSource()
    const page = { source, texture: new Texture({ source }), shelves: new Shelves(PAGE) }
    this.pages.push(page)
    return { ...(page.shelves.take(w, h) as Room), page }
  }

  give(place: Place): void {
    place.page.shelves.give(place)
  }

  /** Empty pages are kept for the next texts until this is called. */
  freeEmpty(): void {
    for (const page of this.pages) if (page.shelves.isEmpty) page.texture.destroy(true)
    this.pages = this.pages.filter((page) => !page.shelves.isEmpty)
  }
}
