/** UI packages: each file of this folder declares the one of its name, or all the small ones of the bundle of its name. */

import { BundleDefine } from '#common/define/Enums'
import { glyphAssets } from '#content/build/glyphs'
import { hash } from '#content/build/hash'
import type { ContentKind, Made, NewAsset, Unit, Words } from '#content/build/kinds'
import type { Pages } from '#content/build/raster'
import { drawPages } from '#content/build/raster'
import { clipAsset } from '#content/sounds/content'
import type { FrameRect, ItemData, PackageData } from '#platform/ui/format'
import type { Book, Draft, FontDraft, Picture } from './kit/Book'
import { ContentError } from './kit/ContentError'
import type { PackageSource } from './kit/uiPackage'
import { packages, writePackage } from './kit/uiPackage'

/**
 * Loading eagerly matters for its side effect: the modules register their packages while they are
 * evaluated, and units() reads that registry. Only files directly in this folder count; helpers in
 * subfolders are not matched.
 */
const files = import.meta.glob(['./*.ts', '!./content.ts', '!./*.test.ts'], { eager: true })

/**
 * Checks the files first, then yields one unit for each package and folder. Names, inputs and
 * words are ready at once, but pictures are drawn only when a unit's make is called.
 */
function units(): Unit[] {
  for (const file of Object.keys(files)) {
    const name = file.slice(2, -3)
    // "./guide.ts" becomes "guide" and matches a package name. frameUi.ts passes by the other
    // test, since its packages are called "HeadBrass" and the like but share the bundle "frameUi".
    if (![...packages.values()].some((source) => source.name === name || source.bundle === name))
      throw new ContentError(`content/ui/${name}.ts: declares no package of its own name`)
  }
  return [...packages.values()].flatMap((source) => {
    const book = writePackage(source)
    // One book serves all folders of a package. The first folder gives the plain name, such as
    // "ui/guide", and a further one is appended, as in "ui/guide/fui1", to keep unit names
    // distinct.
    return [source.folder, ...source.alsoIn].map((folder, i) => ({
      name: i === 0 ? `ui/${source.name}` : `ui/${source.name}/${folder}`,
      bundle: source.bundle,
      inputs: [folder, ...book.items],
      words: wordsOf(book),
      // The folder is replaced in the copy of the source, because make takes its output paths from
      // there. It is also among the inputs, as it changes the result.
      make: () => make({ ...source, folder }, book),
    }))
  })
}

/** Pictures, large ones and soft light are kept apart, and paintings from surfaces: a page has one density and one encoding. */
const GROUPS = [2, 1, 0.5].flatMap((density) => [false, true].map((painted) => ({ density, painted })))

/** The place of each picture on its page. */
type Frames = Map<Picture, FrameRect>

/**
 * Draws the groups side by side, then joins their pages into one list and notes where each picture
 * went. The frames are keyed by the Picture object itself, so itemData must look them up with the
 * same objects from the book.
 */
async function drawPictures(book: Book, shrinks: boolean): Promise<{ images: Pages['images']; frames: Frames }> {
  const frames: Frames = new Map()
  const images: Pages['images'] = []
  const pictures = [...book.items.values()].flatMap((item) => (item.kind === 'picture' ? [item] : item.kind === 'movie' ? item.frames : []))
  const groups = GROUPS.map(async ({ density, painted }) => {
    // A missing density counts as 2. Any other value has to be one of those in GROUPS, or the
    // picture falls into no group and is not drawn.
    const group = pictures.filter((one) => (one.density ?? 2) === density && Boolean(one.painted) === painted)
    const drawings = group.map(({ svg }) => svg)
    return { group, ...(await drawPages(drawings, density, painted ? 'painting' : 'image', shrinks)) }
  })
  // Promise.all returns the groups in the order of GROUPS, whichever is finished first, so page
  // numbers stay the same from run to run.
  for (const { group, places, images: pages } of await Promise.all(groups)) {
    group.forEach((picture, i) => {
      const { page, x, y } = places[i]
      // A group counts its pages from 0, so the pages already collected are added: after a group
      // with two pages, page 0 of the next becomes 2. The group's own pages may be pushed only
      // after this loop, or the offset would be wrong.
      frames.set(picture, [images.length + page, x, y, picture.w, picture.h])
    })
    images.push(...pages)
  }
  return { images, frames }
}

async function make({ name, folder, bundle }: PackageSource, book: Book): Promise<Made> {
  const inFolder = (file: string) => (folder ? `${folder}/${file}` : file)
  // Some battles begin with a flight over the whole map.
  const { images, frames } = await drawPictures(book, bundle === BundleDefine.MAP)
  // The index ties three things together: the page number in a frame, the name in this list and
  // the image asset. The names in the data carry no folder; only the asset paths do.
  const pages = images.map((_, i) => `${name}_atlas${i}`)
  const assets = images.map((image, i): NewAsset => ({ path: inFolder(pages[i]), kind: 'image', ...image }))
  for (const [item, draft] of book.items) {
    if (draft.kind === 'clip') assets.push(clipAsset(draft.clip, inFolder(item)))
    // Waiting inside the loop keeps the assets in the order of the book's items.
    if (draft.kind === 'letters') assets.push(...(await fontAssets(draft, inFolder(item))))
  }
  const data = packageData(book, pages, frames)
  // The package's description goes first, although it can be written only after drawing has
  // settled the frames.
  assets.unshift({ path: inFolder(name), kind: 'buffer', bytes: JSON.stringify(data), ending: 'json' })
  return { assets }
}

/**
 * Without pages and frames it still describes every item, so the data can be had without drawing
 * anything. The id comes from the name alone and is thus equal in all folders.
 */
export function packageData(book: Book, pages: string[] = [], frames: Frames = new Map()): PackageData {
  const items = Object.fromEntries([...book.items].map(([name, draft]) => [name, itemData(name, draft, frames)]))
  return { format: 1, id: `p${hash(book.name).slice(0, 7)}`, name: book.name, pages, items }
}

function itemData(name: string, draft: Draft, frames: Frames): ItemData {
  // A picture that was not drawn gets a frame on page 0 with its true size.
  const frameOf = (picture: Picture): FrameRect => frames.get(picture) ?? [0, 0, 0, picture.w, picture.h]
  switch (draft.kind) {
    case 'component':
      return draft
    case 'picture': {
      const { w, h, slice, tile } = draft
      return { kind: 'image', size: [w, h], frame: frameOf(draft), ...(slice && { slice }), ...(tile && { tile }) }
    }
    case 'movie': {
      // The first frame gives the size of the whole clip, so a movie needs at least one frame.
      const [{ w, h }] = draft.frames
      return { kind: 'movieClip', size: [w, h], interval: draft.interval, frames: draft.frames.map(frameOf) }
    }
    case 'clip':
      return { kind: 'sound', file: name }
    case 'letters':
      return { kind: 'font', file: name }
  }
}

/**
 * Without glyphs the font is named by its family only. With them the result may be a promise,
 * which is why make awaits it.
 */
function fontAssets({ family, glyphs }: FontDraft, path: string): NewAsset[] | Promise<NewAsset[]> {
  return glyphs ? glyphAssets(path, { ...glyphs, family }) : [{ path, kind: 'font', extra: { family } }]
}

/** All words that players may read, by the font in which they are written. */
function wordsOf(book: Book): Words {
  // Texts are simply appended, including those that a controller page swaps in, so repeated
  // characters remain.
  const words = { body: '', title: '' }
  for (const item of book.items.values()) {
    if (item.kind !== 'component') continue
    for (const child of item.children) {
      const { text, promptText, title, font } = child.set ?? {}
      const gears = Object.values(child.gears?.text?.pages ?? {})
      words[font === 'Noto Serif SC' ? 'title' : 'body'] += [text, promptText, ...gears].filter(Boolean).join('')
      // Counted for both fonts: only the nested component's own item knows the font of its title.
      const titles = [title, ...Object.values(child.rows ?? {})].filter(Boolean).join('')
      words.title += titles
      words.body += titles
      // The data of a window's frame child is counted as title words, because it is written in the
      // heading font.
      if (child.name === '$windowFrame') words.title += child.data ?? ''
    }
  }
  return words
}

export default { units } satisfies ContentKind
