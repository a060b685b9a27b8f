import type { TextRun, TextStyle } from '#platform/engine/render/text'
import type { MarkupSpan } from '#platform/ui/text/markup'
import { lineMetrics, measureText } from '#platform/ui/text/measure'
import type { Align, VerticalAlign } from '#platform/util/align'
import { ROOM_BEFORE } from '#platform/util/align'

export interface TextLook {
  style: TextStyle
  lineGap: number
  align: Align
  verticalAlign: VerticalAlign
}

/** Room for the text. 0 takes the text's own width or height. */
export interface TextRoom {
  width: number
  height: number
  /** Whether lines are broken at the room's width, or only at "\n". */
  wrap: boolean
}

export interface LinkArea {
  value: string
  x: number
  y: number
  width: number
  height: number
}

export interface TextLayout {
  /** Size of the text itself. */
  width: number
  height: number
  /** Positions in the room, y down from its top. */
  runs: TextRun[]
  links: readonly LinkArea[]
}

/** Characters of one style that are never separated. */
interface Piece {
  text: string
  span: MarkupSpan
  style: TextStyle
  width: number
}

interface Line {
  pieces: Piece[]
  width: number
  ascent: number
  height: number
}

const OPENING = '[（《〈「『【“‘(]'
const CLOSING = '[，。！？；：、）》〉」』】”’…,.!?;:)%]'
const WIDE = '\\u2e80-\\uffef\\u{1f000}-\\u{3ffff}'
/** Characters that join with the one before: accents, skin colours, further members of an emoji family. */
const JOINED = '(?:[\\p{M}\\u{1f3fb}-\\u{1f3ff}]|\\u200d[^])*'
/** Two of these letters make a flag. */
const FLAG = '\\p{RI}{2}'
/** What can't be broken at the end of a line: a word or a wide character, with its brackets and punctuation. */
const UNIT = new RegExp(`\\s+|${OPENING}*(?:${FLAG}|[^\\s${WIDE}]+|[${WIDE}])${JOINED}${CLOSING}*|[^]`, 'gu')
const CHARACTER = new RegExp(`(?:${FLAG}|[^])${JOINED}`, 'gu')

const NO_LINKS: readonly LinkArea[] = []

/** Texts aren't shrunk below this size. */
const MIN_FONT_SIZE = 8

function styleOf(span: MarkupSpan, base: TextStyle, scale: number): TextStyle {
  if (scale === 1 && span.color === null && span.size === null && !span.bold) return base
  return { ...base, size: Math.max(1, Math.round((span.size ?? base.size) * scale)), color: span.color ?? base.color, bold: span.bold || base.bold }
}

function pieceOf(text: string, span: MarkupSpan, base: TextStyle, scale: number): Piece {
  const style = styleOf(span, base, scale)
  return { text, span, style, width: measureText(text, style) }
}

function part(piece: Piece, text: string): Piece {
  return text === piece.text ? piece : { ...piece, text, width: measureText(text, piece.style) }
}

function widthOf(pieces: readonly Piece[]): number {
  return pieces.reduce((sum, piece) => sum + piece.width, 0)
}

/** The paragraphs of the text, which are separated by "\n". */
function paragraphs(spans: readonly MarkupSpan[], base: TextStyle, scale: number): Piece[][] {
  const all: Piece[][] = [[]]
  for (const span of spans) {
    span.text.split(/\r?\n/).forEach((text, i) => {
      if (i > 0) all.push([])
      if (text) all[all.length - 1].push(pieceOf(text, span, base, scale))
    })
  }
  return all
}

/** Splits a paragraph into its units. A unit may have several styles. */
function cut(pieces: readonly Piece[], units: readonly string[]): Piece[][] {
  let at = 0
  let offset = 0
  return units.map((unit) => {
    const out: Piece[] = []
    let left = unit.length
    while (left > 0) {
      const piece = pieces[at]
      const text = piece.text.slice(offset, offset + left)
      out.push(part(piece, text))
      left -= text.length
      offset += text.length
      if (offset < piece.text.length) continue
      at++
      offset = 0
    }
    return out
  })
}

function textOf(pieces: readonly Piece[]): string {
  return pieces.map((piece) => piece.text).join('')
}

function breakParagraph(pieces: Piece[], room: number): Piece[][] {
  if (widthOf(pieces) <= room) return [pieces]
  const lines: Piece[][] = [[]]
  let used = 0
  const add = (unit: Piece[], width: number) => {
    lines[lines.length - 1].push(...unit)
    used += width
  }
  const place = (unit: Piece[], whole: boolean) => {
    const width = widthOf(unit)
    const isBlank = textOf(unit).trim() === ''
    if (used + width <= room || (isBlank && used > 0)) return add(unit, width)
    // Only a word that is longer than a line is broken inside.
    if (whole && width > room) {
      for (const char of cut(unit, textOf(unit).match(CHARACTER) ?? [])) place(char, false)
      return
    }
    if (used > 0) {
      lines.push([])
      used = 0
    }
    if (!isBlank) add(unit, width)
  }
  for (const unit of cut(pieces, textOf(pieces).match(UNIT) ?? [])) place(unit, true)
  return lines
}

/** Removes spaces at the end of a line, which would shift a centred line. */
function trimEnd(pieces: Piece[]): Piece[] {
  const out = [...pieces]
  while (out.length > 0) {
    const last = out[out.length - 1]
    const text = last.text.trimEnd()
    if (text === last.text) break
    out.pop()
    if (!text) continue
    out.push(part(last, text))
    break
  }
  return out
}

/** Joins neighbours of the same style. */
function join(pieces: Piece[]): Piece[] {
  const out: Piece[] = []
  for (const piece of pieces) {
    const last = out[out.length - 1]
    if (last && last.span === piece.span) out[out.length - 1] = { ...last, text: last.text + piece.text, width: last.width + piece.width }
    else out.push(piece)
  }
  return out
}

function lineOf(pieces: Piece[], base: TextStyle): Line {
  let ascent = 0
  let height = 0
  for (const style of pieces.length > 0 ? pieces.map((piece) => piece.style) : [base]) {
    const metrics = lineMetrics(style)
    ascent = Math.max(ascent, metrics.ascent)
    height = Math.max(height, metrics.lineHeight)
  }
  return { pieces, width: widthOf(pieces), ascent, height }
}

/** A quick way for most texts (names, numbers, titles): one style, one line. null if the text needs the full layout. */
function layoutShort(span: MarkupSpan, look: TextLook, room: TextRoom, scale: number): TextLayout | null {
  if (span.text === '' || span.link !== null || span.text.includes('\n')) return null
  const { text } = span
  const style = styleOf(span, look.style, scale)
  const width = measureText(text, style)
  if (room.wrap && width > room.width) return null
  const height = lineMetrics(style).lineHeight
  const x = ((room.width || width) - width) * ROOM_BEFORE[look.align]
  const y = ((room.height || height) - height) * ROOM_BEFORE[look.verticalAlign]
  return { width, height, runs: [{ text, x, y, style }], links: NO_LINKS }
}

function layoutAt(spans: readonly MarkupSpan[], look: TextLook, room: TextRoom, scale: number): TextLayout {
  const short = spans.length === 1 ? layoutShort(spans[0], look, room, scale) : null
  if (short) return short
  const base = scale === 1 ? look.style : { ...look.style, size: Math.max(1, Math.round(look.style.size * scale)) }
  const lines: Line[] = []
  for (const paragraph of paragraphs(spans, look.style, scale)) {
    const broken = room.wrap ? breakParagraph(paragraph, room.width) : [paragraph]
    broken.forEach((pieces, i) => {
      lines.push(lineOf(join(i < broken.length - 1 ? trimEnd(pieces) : pieces), base))
    })
  }
  return placeLines(lines, look, room)
}

function placeLines(lines: Line[], look: TextLook, room: TextRoom): TextLayout {
  const width = lines.reduce((most, line) => Math.max(most, line.width), 0)
  const height = lines.reduce((sum, line) => sum + line.height, (lines.length - 1) * look.lineGap)
  const runs: TextRun[] = []
  const links: LinkArea[] = []
  let top = ((room.height || height) - height) * ROOM_BEFORE[look.verticalAlign]
  for (const line of lines) {
    let x = ((room.width || width) - line.width) * ROOM_BEFORE[look.align]
    for (const piece of line.pieces) {
      runs.push({ text: piece.text, x, y: top + line.ascent - lineMetrics(piece.style).ascent, style: piece.style })
      if (piece.span.link !== null) links.push({ value: piece.span.link, x, y: top, width: piece.width, height: line.height })
      x += piece.width
    }
    top += line.height + look.lineGap
  }
  return { width, height, runs, links }
}

export function layoutText(spans: readonly MarkupSpan[], look: TextLook, room: TextRoom): TextLayout {
  return layoutAt(spans, look, room, 1)
}

/** Reduces the font size until the text fits. A single line only has to fit in width, because its box is often a little too low. */
export function shrinkText(spans: readonly MarkupSpan[], look: TextLook, room: TextRoom): TextLayout {
  const { size } = look.style
  let layout = layoutAt(spans, look, room, 1)
  let smaller = size
  while (smaller > MIN_FONT_SIZE && room.width > 0 && (layout.width > room.width || (room.wrap && layout.height > room.height))) {
    smaller = Math.max(MIN_FONT_SIZE, Math.min(smaller - 1, Math.floor((smaller * room.width) / layout.width)))
    layout = layoutAt(spans, look, room, smaller / size)
  }
  return layout
}
