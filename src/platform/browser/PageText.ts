import { cssFont, USUAL_FONT } from '#platform/browser/cssFont'
import type { BundleIndex, BundleList, FontSlices } from '#platform/engine/assets/format'
import { guard } from '#platform/engine/current'
import type { TextStyle } from '#platform/engine/render/text'
import { lineOfType } from '#platform/engine/render/text'
import type { AssetPort, TextPort } from '#platform/ports'

/** Texts are measured at one size: widths grow with it, and one entry serves all sizes that are tried. */
const SIZE = 100
const MOST_WIDTHS = 5000
/** ms in which slices that arrive together count as one arrival. */
const GATHER = 30

interface Slice {
  family: string
  file: string
  range: string
  asked: boolean
}

/** "U+4e00-4e2d,U+5b57" */
function charactersIn(range: string): number[] {
  return range.split(',').flatMap((span) => {
    const [from, to = from] = span.trim().slice(2).split('-')
    const first = Number.parseInt(from, 16)
    return Array.from({ length: Number.parseInt(to, 16) - first + 1 }, (_, i) => first + i)
  })
}

/**
 * Measures with the page's fonts. Those come in slices: the characters of our own texts before the first scene,
 * the others when a text needs them.
 */
export class PageText implements TextPort {
  private readonly _context = document.createElement('canvas').getContext('2d') as CanvasRenderingContext2D
  private readonly _widths = new Map<string, number>()
  private readonly _listeners: (() => void)[] = []
  private _slices: FontSlices = {}
  /** By family: character to the slice that still has to be fetched for it, null for one that is there. */
  private readonly _missing = new Map<string, Map<number, Slice | null>>()
  private _arrived = false

  constructor(private readonly _assets: AssetPort) {}

  /** Before the first scene. Without its fonts the game still runs, in those of the device. */
  async load(): Promise<void> {
    try {
      this._slices = await this._readSlices()
    } catch (error) {
      console.warn('the fonts cannot be loaded', error)
      return
    }
    this._missing.clear()
    const cut = Object.keys(this._slices).filter((family) => !family.endsWith('*'))
    await Promise.all(cut.flatMap((family) => this._slices[family].map(([file, range]) => this._fetch({ family, file, range, asked: true }))))
    this._widths.clear()
  }

  measure(text: string, style: TextStyle): number {
    const { font, size, bold } = style
    if (typeof font !== 'string') return font.measure(text, size)
    const key = `${bold ? '*' : ''}${font}\n${text}`
    let width = this._widths.get(key)
    if (width === undefined) {
      this._askFor(text, font)
      if (this._widths.size >= MOST_WIDTHS) this._widths.clear()
      this._context.font = cssFont({ ...style, size: SIZE })
      width = this._context.measureText(text).width
      this._widths.set(key, width)
    }
    return (width * size) / SIZE
  }

  metrics({ font, size }: TextStyle): { ascent: number; descent: number; lineHeight: number } {
    return typeof font === 'string' ? lineOfType(size) : font.metrics(size)
  }

  onFonts(fn: () => void): void {
    this._listeners.push(fn)
  }

  private async _readSlices(): Promise<FontSlices> {
    const port = this._assets
    const read = async (address: string) => JSON.parse(await port.readText(address))
    const versions: BundleList = await read(port.address('', 'bundles.json'))
    const index: BundleIndex = await read(port.address('fonts', 'index.json', versions.fonts))
    const row = index.assets.find(([path]) => path === 'slices')
    return row ? read(port.address('fonts', row[2])) : {}
  }

  private _askFor(text: string, font: string): void {
    for (const char of text) {
      const code = char.codePointAt(0) as number
      const named = this._missingIn(font)
      const slice = named.has(code) ? named.get(code) : this._missingIn(USUAL_FONT).get(code)
      if (!slice || slice.asked) continue
      slice.asked = true
      this._fetch(slice).then((isThere) => {
        if (isThere) this._tell()
        else slice.asked = false
      })
    }
  }

  private _missingIn(family: string): Map<number, Slice | null> {
    let missing = this._missing.get(family)
    if (!missing) {
      missing = new Map()
      this._missing.set(family, missing)
      for (const [file, range] of this._slices[`${family}*`] ?? []) {
        const slice = { family, file, range, asked: false }
        for (const code of charactersIn(range)) missing.set(code, slice)
      }
      for (const [, range] of this._slices[family] ?? []) for (const code of charactersIn(range)) missing.set(code, null)
    }
    return missing
  }

  private async _fetch({ family, file, range }: Slice): Promise<boolean> {
    try {
      const bytes = await this._assets.readBytes(this._assets.address('fonts', file))
      document.fonts.add(await new FontFace(family, bytes as BufferSource, { unicodeRange: range }).load())
      return true
    } catch (error) {
      console.warn(`${family} lacks some characters`, error)
      return false
    }
  }

  private _tell(): void {
    if (this._arrived) return
    this._arrived = true
    setTimeout(() => {
      this._arrived = false
      this._widths.clear()
      for (const fn of this._listeners) guard(fn)
    }, GATHER)
  }
}
