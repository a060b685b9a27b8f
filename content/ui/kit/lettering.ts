import { theme } from './theme'

/** A line of words in the Song type, its middle on `x`. */
export function lettering(words: string, size: number, x: number, baseline: number, fill: string, outline = 0): string {
  const text = (paint: string) => `<text font-family="Noto Serif SC" font-size="${size}" x="${x}" y="${baseline}" text-anchor="middle" ${paint}>${words}</text>`
  const edge = outline ? text(`fill="${theme.night[0]}" stroke="${theme.night[0]}" stroke-width="${2 * outline}" stroke-linejoin="round"`) : ''
  return edge + text(`fill="${fill}"`)
}
