/** How a title is drawn. */
import type { Picture } from './Book'
import { iconWithShade } from './iconArt'
import { lettering } from './lettering'
import { TITLE_PLATE } from './profile'
import { sheet } from './signs'
import { box, disc, softDisc } from './svg'
import { theme } from './theme'

const { brass, night } = theme

/** The side of a title's emblem where code shows it by itself, for `pictureHolder`. */
export const TITLE_EMBLEM = 168

/** A sign in a brass ring on a turned square. */
export function emblem(sign: string, color: string, size: number): string {
  const square = box(-35, -35, 70, 70, 9, `${color} > ${night[3]}`, { line: `${brass[0]} > ${brass[2]}`, width: 2 })
  const face = disc(0, 0, 36, '#2C396E > #10172F', { line: `${brass[0]} > ${brass[2]}`, width: 3 }) + softDisc(0, 0, 32, 32, color, 0.7)
  const drawn = `<g transform="rotate(45)">${square}</g>${face}${iconWithShade(sign, -23, -24, 46, `#FFFDF4 > ${brass[0]}`, 1.5)}`
  return `<g transform="scale(${size / 96}) translate(48 48)">${drawn}</g>`
}

export function titleWords(name: string): Picture {
  const width = 26 * name.length + 12
  return sheet(width, 42, lettering(name, 26, width / 2, 31, theme.lamp[0], 2))
}

export function titleGround(color: string): Picture {
  const { w, h } = TITLE_PLATE
  return sheet(w, h, box(0, 2, w, h - 4, 22, `${night[3]} > ${night[1]}`, { line: color, width: 2.5 }) + softDisc(w / 2, h / 2, 90, 20, color, 0.6))
}
