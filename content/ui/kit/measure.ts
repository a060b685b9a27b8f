/** Measures words as the client's tests do, so that the layouts agree. Real fonts differ by a few per cent: leave some room. */
import { Resvg } from '@resvg/resvg-js'
import { FixedText } from '#platform/headless/FixedText'
import { svg } from './svg'

const port = new FixedText()

export function textWidth(words: string, size: number): number {
  const style = { font: '', size, color: 0 }
  return Math.ceil(Math.max(...words.split('\n').map((line) => port.measure(line, style))))
}

/** How many lines the words take in a box of that width. */
export function lineCount(words: string, size: number, width: number): number {
  return words.split('\n').reduce((sum, line) => sum + Math.max(1, Math.ceil(textWidth(line, size) / width)), 0)
}

/** The text without its tags, as it is measured. */
export function withoutTags(words: string): string {
  return words.replace(/\[\/?(?:color|size|b|url)(?:=[^\]]*)?\]/g, '')
}

/** Left, top, width and height of a drawing in whole units, its lines and its light included. An empty one has room for a pixel. */
export function boundsOf(inside: string): [left: number, top: number, w: number, h: number] {
  const box = new Resvg(svg(1, 1, inside), { font: { loadSystemFonts: false } }).getBBox()
  if (!box) return [0, 0, 1, 1]
  const [left, top] = [Math.floor(box.x) - 1, Math.floor(box.y) - 1]
  return [left, top, Math.ceil(box.x + box.width) + 1 - left, Math.ceil(box.y + box.height) + 1 - top]
}
