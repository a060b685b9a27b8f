/** UI packages: each file of this folder declares one. */

import { glyphAssets } from '#content/build/glyphs'
import { hash } from '#content/build/hash'
import type { ContentKind, Made, NewAsset, Unit, Words } from '#content/build/kinds'
import { layOut } from '#content/build/pack'
import { encodePng } from '#content/build/png'
import { rasterise } from '#content/build/raster'
import { clipAsset } from '#content/sounds/content'
import type { ComponentData, FrameRect, ItemData, PackageData } from '#platform/ui/format'
import type { Book, FontDraft, Movie, Picture } from './kit/Book'
import { ContentError } from './kit/ContentError'
import type { PackageSource } from './kit/uiPackage'
import { packages, writePackage } from './kit/uiPackage'

const files = import.meta.glob(['./*.ts', '!./content.ts', '!./*.test.ts'], { eager: true })

function units(): Unit[] {
  for (const file of Object.keys(files)) {
    const name = file.slice(2, -3)
    if (!packages.has(name)) throw new ContentError(`content/ui/${name}.ts: declares no package of its own name`)
  }
  return [...packages.values()].map((source) => {
    const book = writePackage(source)
    return {
      name: `ui/${source.name}`,
      bundle: source.bundle,
      inputs: [source.folder, ...book.items],
      make: () => make(source, book),
    }
  })
}

/** Large pictures, pictures and soft light are kept apart: each page has one density. */
const GROUPS: [density: number, fits: (picture: Picture) => boolean][] = [
  [2, ({ density = 2 }) => density === 2],
  [1, ({ density }) => density === 1],
  [0.5, ({ density }) => density === 0.5],
]

async function make({ name, folder }: PackageSource, book: Book): Promise<Made> {
  const assets: NewAsset[] = []
  const pages: string[] = []
  const frames = new Map<Picture, FrameRect>()
  const pictures = [...book.items.values()].flatMap((item) => (item.kind === 'picture' ? [item] : item.kind === 'movie' ? item.frames : []))
  for (const [density, fits] of GROUPS) {
    const group = pictures.filter(fits)
    if (group.length === 0) continue
    const layout = layOut(await Promise.all(group.map(({ svg }) => rasterise(svg, density))))
    group.forEach((picture, i) => {
      const { page, x, y } = layout.spots[i]
      frames.set(picture, [pages.length + page, x / density, y / density, picture.w, picture.h])
    })
    for (const page of layout.pages) {
      const path = `${name}_atlas${pages.length}`
      const extra = { size: [page.width, page.height], scale: density }
      assets.push({ path: `${folder}/${path}`, kind: 'image', bytes: await encodePng(page), extra })
      pages.push(path)
    }
  }

  const items: Record<string, ItemData> = {}
  for (const [item, draft] of book.items) {
    if (draft.kind === 'picture') items[item] = pictureData(draft, frames)
    else if (draft.kind === 'movie') items[item] = movieData(draft, frames)
    else if (draft.kind === 'component') items[item] = draft
    else {
      const kind = draft.kind === 'clip' ? 'sound' : 'font'
      items[item] = { kind, file: item }
      assets.push(...(await (draft.kind === 'clip' ? [clipAsset(draft.clip, `${folder}/${item}`)] : fontAssets(draft, `${folder}/${item}`))))
    }
  }
  const data: PackageData = { format: 1, id: `p${hash(name).slice(0, 7)}`, name, pages, items }
  assets.unshift({ path: `${folder}/${name}`, kind: 'buffer', bytes: JSON.stringify(data), ending: 'json' })
  return { assets, words: wordsOf(book) }
}

function fontAssets({ family, glyphs }: FontDraft, path: string): NewAsset[] | Promise<NewAsset[]> {
  return glyphs ? glyphAssets(path, { ...glyphs, family }) : [{ path, kind: 'font', extra: { family } }]
}

function frameOf(picture: Picture, frames: Map<Picture, FrameRect>): FrameRect {
  return frames.get(picture) as FrameRect
}

function pictureData(picture: Picture, frames: Map<Picture, FrameRect>): ItemData {
  const { w, h, slice, tile } = picture
  return { kind: 'image', size: [w, h], frame: frameOf(picture, frames), ...(slice && { slice }), ...(tile && { tile }) }
}

function movieData({ frames: pictures, interval }: Movie, frames: Map<Picture, FrameRect>): ItemData {
  return { kind: 'movieClip', size: [pictures[0].w, pictures[0].h], interval, frames: pictures.map((picture) => frameOf(picture, frames)) }
}

/** Everything that may be read, by the font it is written in. */
function wordsOf(book: Book): Words {
  const words = { body: '', title: '' }
  for (const item of book.items.values()) {
    if (item.kind !== 'component') continue
    for (const child of (item as ComponentData).children) {
      const { text, promptText, title, font } = (child.set ?? {}) as Record<string, unknown>
      const gears = Object.values(child.gears?.text?.pages ?? {})
      words[font === 'Noto Serif SC' ? 'title' : 'body'] += [text, promptText, ...gears].filter(Boolean).join('')
      // The title of a nested component is written in a font that only its own item knows.
      words.title += title ?? ''
      words.body += title ?? ''
      if (child.name === '$windowFrame') words.title += child.data ?? ''
    }
  }
  return words
}

export default { units } satisfies ContentKind
