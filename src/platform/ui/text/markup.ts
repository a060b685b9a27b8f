import { toColor } from '#platform/ui/color'
import { Color } from '#platform/util/Color'

/** A part of a text with the style that tags give it. null takes the style of the text field. */
export interface MarkupSpan {
  text: string
  /** 0xrrggbb */
  color: number | null
  size: number | null
  bold: boolean
  /** The value of the link around it. */
  link: string | null
}

export function plainSpan(text: string): MarkupSpan {
  return { text, color: null, size: null, bold: false, link: null }
}

type Look = Omit<MarkupSpan, 'text'>
type TagName = 'color' | 'size' | 'b' | 'url'

interface Token {
  /** The text as written; `\[` and `\\` without their backslash. */
  text: string
  tag: TagName | null
  closing: boolean
  value: string
  /** Whether the tag has its counterpart. Otherwise it is shown as text. */
  paired: boolean
}

const TOKEN = /\\([\\[])|\[(color|size|url)= ?([^\]\n]*)\]|\[(b)\]|\[\/(color|size|b|url)\]/g
/** Larger sizes would fill the screen, and the pages on which texts are drawn. */
const LARGEST = 120
const HEX = /^#?(?:[0-9a-f]{3}|[0-9a-f]{6}|[0-9a-f]{8})$/i

const PLAIN: Look = { color: null, size: null, bold: false, link: null }

const APPLY: Record<TagName, (look: Look, value: string) => Look> = {
  color: (look, value) => ({ ...look, color: toColor(value).toNumber() }),
  size: (look, value) => ({ ...look, size: Math.min(Number(value), LARGEST) }),
  b: (look) => ({ ...look, bold: true }),
  url: (look, value) => ({ ...look, link: value }),
}

function isGood(tag: TagName, value: string): boolean {
  if (tag === 'color') return HEX.test(value)
  return tag !== 'size' || Number(value) > 0
}

function tokenize(text: string): Token[] {
  const tokens: Token[] = []
  const words = (part: string) => part && tokens.push({ text: part, tag: null, closing: false, value: '', paired: false })
  let end = 0
  for (const match of text.matchAll(TOKEN)) {
    words(text.slice(end, match.index))
    end = match.index + match[0].length
    const [whole, escaped, withValue, value = '', bare, closed] = match
    const tag = (withValue ?? bare ?? closed) as TagName | undefined
    if (escaped) words(escaped)
    else if (tag && (closed || isGood(tag, value.trim()))) tokens.push({ text: whole, tag, closing: !!closed, value: value.trim(), paired: false })
    else words(whole)
  }
  words(text.slice(end))
  return tokens
}

/** Finds the counterparts of tags. A closing tag belongs to the last open one of its name. */
function pair(tokens: Token[]): void {
  const open: Record<TagName, Token[]> = { color: [], size: [], b: [], url: [] }
  for (const token of tokens) {
    if (!token.tag) continue
    if (!token.closing) {
      open[token.tag].push(token)
      continue
    }
    const opening = open[token.tag].pop()
    if (opening) opening.paired = token.paired = true
  }
}

function sameLook(a: Look, b: Look): boolean {
  return a.color === b.color && a.size === b.size && a.bold === b.bold && a.link === b.link
}

/** Interprets the tags. Incomplete tags stay in the text. */
export function parseMarkup(text: string): MarkupSpan[] {
  if (!text.includes('[') && !text.includes('\\')) return [plainSpan(text)]
  const tokens = tokenize(text)
  pair(tokens)

  const spans: MarkupSpan[] = []
  const open: Token[] = []
  let look = PLAIN
  for (const token of tokens) {
    if (!token.paired) {
      const last = spans[spans.length - 1]
      if (last && sameLook(last, look)) last.text += token.text
      else spans.push({ text: token.text, ...look })
      continue
    }
    if (token.closing) open.splice(open.map((one) => one.tag).lastIndexOf(token.tag), 1)
    else open.push(token)
    look = open.reduce((sum, one) => APPLY[one.tag as TagName](sum, one.value), PLAIN)
  }
  return spans
}

/** Makes a text that players have written show as typed, tags included. */
export function escapeMarkup(text: string): string {
  return text.replace(/[\\[]/g, '\\$&')
}

/** The same, but tags for colours count. */
export function escapeAllButColours(text: string): string {
  return text.replace(/\\|\[(?!\/?color\b)/g, '\\$&')
}

/** Darkens the colours of tags that are brighter than `limit` (0 to 1). */
export function darkened(spans: MarkupSpan[], limit: number): MarkupSpan[] {
  if (limit >= 1) return spans
  return spans.map((span) => {
    if (span.color === null) return span
    const [r, g, b] = [span.color >> 16, (span.color >> 8) & 255, span.color & 255]
    const share = Math.min(1, (255 * limit) / (0.299 * r + 0.587 * g + 0.114 * b))
    return { ...span, color: new Color(Math.floor(r * share), Math.floor(g * share), Math.floor(b * share)).toNumber() }
  })
}
