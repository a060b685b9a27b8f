import type { BitmapFont } from '#platform/engine/assets/BitmapFont'

export interface TextStyle {
  /** A bitmap font, or the name of a font of the page. */
  font: string | BitmapFont
  size: number
  /** 0xrrggbb */
  color: number
  bold?: boolean
  /** Width of the outline. */
  stroke?: number
  strokeColor?: number
}

/** Characters of one style in one line; y down from the block's top. */
export interface TextRun {
  text: string
  x: number
  y: number
  style: TextStyle
}

/** A text that has been laid out. */
export interface TextBlock {
  width: number
  height: number
  runs: TextRun[]
}

/** The same line height for all fonts of the page, whatever their files say, so that layouts are equal with every font and without a browser. */
export function lineOfType(size: number): { ascent: number; descent: number; lineHeight: number } {
  return { ascent: size, descent: size * 0.25, lineHeight: size * 1.25 }
}
