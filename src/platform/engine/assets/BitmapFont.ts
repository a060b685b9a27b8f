import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'
import type { Texture } from '#platform/engine/render/Texture'

/** Place in the page and on the line; lengths are design units, y down from the line's top. */
export interface Glyph {
  x: number
  y: number
  width: number
  height: number
  dx: number
  dy: number
  advance: number
}

/** A font whose glyphs are pictures; any character may stand for any glyph. */
export class BitmapFont extends Asset {
  /** Takes the text's colour. */
  tint = false
  /** Follows the text's font size. */
  scaleWithSize = false
  readonly texture: Texture
  /** Font size at which the glyphs have been drawn. */
  readonly size: number
  readonly lineHeight: number
  readonly glyphs: ReadonlyMap<string, Glyph>

  constructor(texture: Texture, size: number, lineHeight: number, glyphs: ReadonlyMap<string, Glyph>) {
    super()
    this.texture = texture
    this.size = size
    this.lineHeight = lineHeight
    this.glyphs = glyphs
  }

  /** The factor by which glyphs are scaled for that font size. */
  scaleAt(fontSize: number): number {
    return this.scaleWithSize && this.size > 0 ? fontSize / this.size : 1
  }

  /** Characters without a glyph are skipped. */
  measure(text: string, fontSize: number): number {
    let width = 0
    for (const char of text) width += this.glyphs.get(char)?.advance ?? 0
    return width * this.scaleAt(fontSize)
  }

  metrics(fontSize: number): { ascent: number; descent: number; lineHeight: number } {
    const lineHeight = this.lineHeight * this.scaleAt(fontSize)
    return { ascent: lineHeight, descent: 0, lineHeight }
  }
}

/** All glyphs have one size and follow each other in the order of their character codes. */
export class LabelAtlas extends BitmapFont {}

/** The two forms of a font's file: a table of glyphs, or a page cut into equal cells. */
type FontData =
  | {
      page: string
      size: number
      lineHeight: number
      chars: Record<string, [x: number, y: number, w: number, h: number, dx: number, dy: number, advance: number]>
    }
  | { page: string; cell: [width: number, height: number]; first: string }

function readFont(data: FontData, texture: Texture): BitmapFont {
  const glyphs = new Map<string, Glyph>()
  if ('chars' in data) {
    for (const [char, [x, y, width, height, dx, dy, advance]] of Object.entries(data.chars)) glyphs.set(char, { x, y, width, height, dx, dy, advance })
    return new BitmapFont(texture, data.size, data.lineHeight, glyphs)
  }
  const [width, height] = data.cell
  const first = data.first.codePointAt(0) as number
  const columns = Math.floor(texture.width / width)
  for (let i = 0; i < columns * Math.floor(texture.height / height); i++) {
    const place = { x: (i % columns) * width, y: Math.floor(i / columns) * height }
    glyphs.set(String.fromCodePoint(first + i), { ...place, width, height, dx: 0, dy: 0, advance: width })
  }
  return new LabelAtlas(texture, height, height, glyphs)
}

registerLoader('font', {
  type: BitmapFont,
  fits: (extra) => !('family' in extra),
  async load({ json, needPicture }) {
    const data: FontData = await json()
    return readFont(data, await needPicture(data.page))
  },
})
