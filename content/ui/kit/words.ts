import { lineCount, textWidth, withoutTags } from './measure'
import type { Piece, Sheet } from './Sheet'
import { theme } from './theme'
import type { Box, WordStyle } from './types'

/** Families as the page registers them. */
const FAMILY = { Song: 'Noto Serif SC', Sans: 'Noto Sans SC' } as const

interface Type {
  font: string
  bold: boolean
  size: number
  line: number
}

export function typeOf(style: NonNullable<WordStyle['style']>, size?: number): Type {
  const [face, usual, line] = theme.type[style]
  const [family, bold] = face.split(' ') as [keyof typeof FAMILY, string | undefined]
  const scale = (size ?? usual) / usual
  return { font: FAMILY[family], bold: bold === 'b', size: size ?? usual, line: Math.round(line * scale) }
}

/** The page draws a line of words 1.25 times as high as their size; what the theme's line height adds goes between lines. */
const OWN_LINE = 1.25

export function outlined(): Record<string, unknown> {
  return { stroke: 3, strokeColor: theme.night[0] }
}

/** Stops the build when words do not fit: a smaller type or a second line would go unseen until the game runs. */
export function checkFits(sheet: Sheet, name: string, words: string, type: Type, width: number, height: number): void {
  const needed = height >= 2 * type.line ? lineCount(words, type.size, width) * type.line : type.line
  const tooWide = height < 2 * type.line && textWidth(words, type.size) > width + 1
  if (tooWide || needed > height + type.line * 0.25) {
    sheet.fail(`"${words.slice(0, 20)}" at size ${type.size} does not fit into ${width} x ${height}`, name || 'text')
  }
}

/** How a field of a given size fits its words in. */
function fitting(style: WordStyle, type: Type, several: boolean): Record<string, unknown> {
  if (!several) return { verticalAlign: 'middle', autoSize: 'shrink' }
  return {
    verticalAlign: style.h ? 'top' : undefined,
    lineGap: Math.round((type.line - type.size * OWN_LINE) * 10) / 10,
    autoSize: style.grow ? 'height' : style.shrink ? 'shrink' : 'none',
  }
}

function words(is: 'text' | 'richText', name: string, content: string, style: WordStyle): Box {
  const type = typeOf(style.style ?? 'body', style.size)
  const shown = is === 'richText' ? withoutTags(content) : content
  const w = style.w ?? textWidth(shown, type.size)
  const h = style.h ?? (style.w && style.grow ? lineCount(shown, type.size, style.w) : shown.split('\n').length) * type.line
  const several = h >= 2 * type.line || !!style.grow
  // One line without a fixed width grows with its words, and is centred in the theme's line height.
  const free = style.w === undefined && style.at !== 'fill' && !several
  const own = type.size * OWN_LINE
  return {
    w,
    h,
    name,
    place: style,
    write(sheet, area) {
      if (content && style.w && !style.grow && !style.font) checkFits(sheet, name, shown, type, style.w, h)
      const place = free ? { ...style, y: (style.y ?? 0) + (style.at && !area.slot ? 0 : (h - own) / 2) } : style
      sheet.add(place, free ? { w, h: own } : { w, h }, area, {
        is,
        name,
        color: sheet.color(style.color ?? (style.style === 'hint' ? 'dim' : 'main')),
        set: {
          text: content || undefined,
          font: style.font ?? type.font,
          fontSize: type.size,
          bold: type.bold || undefined,
          align: style.align === 'left' ? undefined : style.align,
          ...(free ? { maxWidth: style.widest } : fitting(style, type, several)),
          // Titles of dialogs get tags too.
          brightestTag: (is === 'richText' || style.style === 'dialog') && sheet.ground === 'paper' ? 0.4 : undefined,
          ...(style.outline ? outlined() : {}),
        },
      })
    },
  } as Piece
}

export function text(name: string, content = '', style: WordStyle = {}): Box {
  return words('text', name, content, style)
}

/** Reads tags and has links. */
export function rich(name: string, content = '', style: WordStyle = {}): Box {
  return words('richText', name, content, style)
}
