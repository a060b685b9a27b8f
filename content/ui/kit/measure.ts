/** Measures words as the client's tests do, so that the layouts agree. Real fonts differ by a few per cent: leave some room. */
import { FixedText } from '#platform/headless/FixedText'

const port = new FixedText()

export function textWidth(words: string, size: number): number {
  const style = { font: '', size, color: 0 }
  return Math.ceil(Math.max(...words.split('\n').map((line) => port.measure(line, style))))
}

/** How many lines the words take in a box of that width. */
export function lineCount(words: string, size: number, width: number): number {
  return words.split('\n').reduce((sum, line) => sum + Math.max(1, Math.ceil(textWidth(line, size) / width)), 0)
}

/** The tags of rich texts take no room. */
export function withoutTags(words: string): string {
  return words.replace(/\[\/?(?:color|size|b|url)(?:=[^\]]*)?\]/g, '')
}
