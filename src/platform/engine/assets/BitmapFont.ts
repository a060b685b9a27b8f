import { Asset } from '#platform/engine/assets/Asset'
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

  /** Factor from the glyphs as drawn to a text of that font size. */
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
