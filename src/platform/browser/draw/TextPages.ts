import { Texture } from 'pixi.js'
import { PAGE_SIZE, PageSource } from '#platform/browser/draw/PageSource'
import type { Room } from '#platform/browser/draw/Shelves'
import { Shelves } from '#platform/browser/draw/Shelves'

/** Empty pixels around each text, because parts of its neighbours would show at its edges. */
export const GAP = 1

interface Page {
  source: PageSource
  texture: Texture
  shelves: Shelves
}

export interface Place extends Room {
  readonly page: Page
}

/** Large textures that hold many texts. The place of each text can be freed separately. */
export class TextPages {
  private pages: Page[] = []

  take(width: number, height: number): Place {
    const [w, h] = [width + 2 * GAP, height + 2 * GAP].map((length) => Math.min(length, PAGE_SIZE))
    for (const page of this.pages) {
      const room = page.shelves.take(w, h)
      if (room) return { ...room, page }
    }
    const source = new PageSource()
    const page = { source, texture: new Texture({ source }), shelves: new Shelves(PAGE_SIZE) }
    this.pages.push(page)
    return { ...(page.shelves.take(w, h) as Room), page }
  }

  give(place: Place): void {
    place.page.shelves.give(place)
  }

  /** Destroys empty pages, which otherwise are kept for new texts. */
  freeEmpty(): void {
    for (const page of this.pages) if (page.shelves.isEmpty) page.texture.destroy(true)
    this.pages = this.pages.filter((page) => !page.shelves.isEmpty)
  }
}
