/** Shapes that several drawings of the battle's things share. */
import { path, softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'
import { around, within } from './rig'

export const BRASS = `${theme.brass[0]} > ${theme.brass[2]}`
export const WOOD = '#8E5F33 > #4E3018'
export const STONE = '#A9A79F > #6C6B70'
export const LACQUER = '#C8442E > #7E2016'
export const PAPER_LIT = `${theme.lamp[0]} > ${theme.lamp[2]}`
export const PAPER_OUT = '#6E7594 > #3E4563'
export const OUTLINE = { line: '#24160E', width: 1.5 }

/**
 * Two half turns, from the left end to the right and back. A single arc that ends where it starts
 * would draw nothing.
 */
export const oval = (cx: number, cy: number, rx: number, ry: number, fill: string, stroke: Parameters<typeof path>[2] = {}) =>
  path(`M${cx - rx} ${cy}a${rx} ${ry} 0 1 0 ${2 * rx} 0a${rx} ${ry} 0 1 0 ${-2 * rx} 0Z`, fill, stroke)

/**
 * The fill is "none", since an open line would otherwise be filled between its ends.
 */
export const stroke = (d: string, colour: string, width: number, alpha = 1) =>
  path(d, 'none', { line: colour, width, lineAlpha: alpha, more: 'stroke-linecap="round" stroke-linejoin="round"' })

export const groundShade = (rx: number, y = 0) => oval(0, y, rx, 0.26 * rx, '#03050C', { alpha: 0.42 })
/**
 * The box leaves one unit around the shade and follows `y` downwards. With `rx` 50 and `y` 4 the
 * shade spans -9 to 17, and the box -10 to 18.
 */
export const shade = (rx: number, y = 0) => within(rx + 1, 0.26 * rx + 1 - y, 0.26 * rx + 1 + y, groundShade(rx, y))

/**
 * Comes with a box of its own; take `inside` to lay it under another drawing.
 */
export const light = (radius: number, colour: string, alpha = 1) => around(radius, softDisc(0, 0, radius, radius, colour, alpha))

/** `count` copies, turned evenly around the origin. */
export const rayed = (count: number, inside: string) =>
  Array.from({ length: count }, (_, i) => `<g transform="rotate(${(360 * i) / count})">${inside}</g>`).join('')

/**
 * Gives bare SVG, so the caller has to choose a box for the scaled size.
 */
export const scaled = (scale: number, inside: string) => `<g transform="scale(${scale})">${inside}</g>`

/** A flame that stands on the origin, 24 high. */
export const flame = ([pale, main]: readonly string[]) =>
  within(
    26,
    36,
    16,
    softDisc(0, -10, 26, 26, main, 0.7) +
      path('M0 -24C2 -17 8 -14 8 -7C8 -2 4 0 0 0C-4 0 -8 -2 -8 -7C-8 -13 -2 -16 0 -24Z', `${pale} > ${main}`) +
      oval(0, -5, 3.2, 4.4, '#FFFFFF', { alpha: 0.85 }),
  )
