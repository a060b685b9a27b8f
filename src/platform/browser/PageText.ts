import { cssFont, USUAL_FONT } from '#platform/browser/cssFont'
import type { FontSlice } from '#platform/browser/SliceList'
import { SliceList } from '#platform/browser/SliceList'
import type { BundleIndex, BundleList, FontSlices } from '#platform/engine/assets/format'
import { readIndex } from '#platform/engine/assets/readIndex'
import { guard } from '#platform/engine/current'
import type { TextStyle } from '#platform/engine/render/text'
import { lineOfType } from '#platform/engine/render/text'
import type { AssetPort, TextPort } from '#platform/ports'

/** Texts are measured at this font size and scaled, so that one result serves all sizes. */
const MEASURED_SIZE = 100
const MOST_WIDTHS = 5000
/** ms to wait after a part of a font has arrived, so that several are reported together. */
const REPORT_DELAY_MS = 30
/** Control characters, such as line breaks, are in no font. */
const FIRST_VISIBLE = 0x20

/** Lists of font files, in the order in which they are searched for a character. */
const LISTS = ['first', 'usual', 'whole'] as const
type ListName = (typeof LISTS)[number]

/**
 * Measures texts with the page's fonts. Fonts are loaded in parts: the characters of the first screens before the first
 * scene, those of the game's other texts from the player's first touch on, and all others when a text needs them.
 */
export class PageText implements TextPort {
  private readonly context = document.createElement('canvas').getContext('2d') as CanvasRenderingContext2D
  private readonly widths = new Map<string, number>()
  private readonly listeners: (() => void)[] = []
  private index: BundleIndex | null = null
  private readonly lists = new Map<ListName, Promise<SliceList>>()
  private arrived = false

  constructor(private readonly assets: AssetPort) {}

  /** Called before the first scene. If the fonts can't be loaded, the device's own fonts are used. */
  async load(): Promise<void> {
    try {
      const versions = await this.readJson<BundleList>('', 'bundles.json')
      this.index = await readIndex(this.assets, 'fonts', versions.fonts)
    } catch (error) {
      console.warn('the fonts cannot be loaded', error)
      return
    }
    await this.fetchAll('first')
    this.widths.clear()
    // The first touch comes early enough: the login takes longer than loading these characters.
    addEventListener('pointerdown', () => this.fetchAll('usual'), { once: true, capture: true })
  }

  measure(text: string, style: TextStyle): number {
    const { font, size, bold } = style
    if (typeof font !== 'string') return font.measure(text, size)
    const key = `${bold ? '*' : ''}${font}\n${text}`
    let width = this.widths.get(key)
    if (width === undefined) {
      this.askFor(text, font)
      if (this.widths.size >= MOST_WIDTHS) this.widths.clear()
      this.context.font = cssFont({ ...style, size: MEASURED_SIZE })
      width = this.context.measureText(text).width
      this.widths.set(key, width)
    }
    return (width * size) / MEASURED_SIZE
  }

  metrics({ font, size }: TextStyle): { ascent: number; descent: number; lineHeight: number } {
    return typeof font === 'string' ? lineOfType(size) : font.metrics(size)
  }

  onFonts(fn: () => void): void {
    this.listeners.push(fn)
  }

  /** Gives the page's fonts to a frame, which has none of its own. Has to be called again whenever more characters have been loaded. */
  lendTo(frame: Document): void {
    this.askFor(frame.body?.textContent ?? '', USUAL_FONT)
    for (const face of document.fonts) frame.fonts.add(face)
  }

  private async readJson<T>(bundle: string, file: string): Promise<T> {
    return JSON.parse(await this.assets.readText(this.assets.address(bundle, file)))
  }

  /** A list that can't be loaded counts as empty, and is tried again for the next text. */
  private list(name: ListName): Promise<SliceList> {
    let list = this.lists.get(name)
    if (list) return list
    const row = this.index?.assets.find(([path]) => path === name)
    if (!row) return Promise.resolve(new SliceList({}))
    const [, , file, extra] = row
    // A short list is stored in the index itself.
    const families = typeof extra?.text === 'string' ? Promise.resolve<FontSlices>(JSON.parse(extra.text)) : this.readJson<FontSlices>('fonts', file)
    list = families.then(
      (found) => new SliceList(found),
      (error) => {
        console.warn('the fonts lack some characters', error)
        this.lists.delete(name)
        return new SliceList({})
      },
    )
    this.lists.set(name, list)
    return list
  }

  private async fetchAll(name: ListName): Promise<void> {
    const { slices } = await this.list(name)
    await Promise.all(slices.map((slice) => this.fetch(slice)))
  }

  /** Loads the missing characters of a text. A list is only loaded if the earlier ones lack a character. */
  private async askFor(text: string, font: string): Promise<void> {
    const family = (await this.list('first')).knows(font) ? font : USUAL_FONT
    let open = [...text].map((char) => char.codePointAt(0) as number).filter((code) => code >= FIRST_VISIBLE)
    for (const name of LISTS) {
      if (open.length === 0) return
      const list = await this.list(name)
      open = open.filter((code) => {
        const slice = list.find(family, code)
        if (slice) this.fetch(slice)
        return !slice
      })
    }
  }

  private async fetch(slice: FontSlice): Promise<void> {
    if (slice.asked) return
    slice.asked = true
    const { family, file, range } = slice
    try {
      const bytes = await this.assets.readBytes(this.assets.address('fonts', file))
      document.fonts.add(await new FontFace(family, bytes as BufferSource, { unicodeRange: range }).load())
      this.tell()
    } catch (error) {
      console.warn(`${family} lacks some characters`, error)
      slice.asked = false
    }
  }

  private tell(): void {
    if (this.arrived) return
    this.arrived = true
    setTimeout(() => {
      this.arrived = false
      this.widths.clear()
      for (const fn of this.listeners) guard(fn)
    }, REPORT_DELAY_MS)
  }
}
