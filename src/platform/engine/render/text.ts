import type { BitmapFont } from '#platform/engine/assets/BitmapFont'

export interface TextStyle {
  /** Name of a font of the page, or a font whose glyphs are pictures. */
  font: string | BitmapFont
  size: number
  /** 0xrrggbb */
  color: number
  bold?: boolean
  /** Width of the outline. */
  stroke?: number
  strokeColor?: number
}

/** Words of one style on one line; y down from the block's top. */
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

/** Fonts of the page all stand in lines of one height, whatever their files say: layouts are the same with every font, and without a page. */
export function lineOfType(size: number): { ascent: number; descent: number; lineHeight: number } {
  return { ascent: size, descent: size * 0.25, lineHeight: size * 1.25 }
}
