/**
 * Maps are painted from above and in full light: battles darken them. Only `FLAME` and colours like it stay bright
 * in the dark (see 2dShadow.glsl), so nothing else may have a red of more than 230.
 */
import { drawing } from '#content/ui/kit/pictures'
import { path } from '#content/ui/kit/svg'

export const FLAME = '#FFD98A > #FFA845'
export const RED_FLAME = '#FF8A4A > #FF4A2E'
export const STONE = { face: '#B39A78', line: '#6E5A43', grey: '#A9A394', dark: '#6F6A60' }
export const WOOD = { light: '#B98A55', main: '#8A5E36', dark: '#553620', red: '#A8382B' }
export const TILES = { light: '#8393BA', main: '#6E7FA8', deep: '#4D5C85', line: '#333F63' }

export const thing = (name: string, w: number, h: number, markup: string) => drawing(w, h, markup, { name })
export const pattern = (name: string, w: number, h: number, markup: string) => drawing(w, h, markup, { name, tile: true })
export const stretched = (name: string, side: number, edge: number, markup: string) => drawing(side, side, markup, { name, slice: [edge, edge, edge, edge] })

export const strokes = (d: string, line: string, width: number, lineAlpha = 1) =>
  path(d, 'none', { line, width, lineAlpha, more: 'stroke-linecap="round" stroke-linejoin="round"' })

export const times = (count: number, draw: (i: number) => string) => Array.from({ length: count }, (_, i) => draw(i)).join('')

export const moved = (x: number, y: number, markup: string) => `<g transform="translate(${x} ${y})">${markup}</g>`

/** Repeats the drawing on all sides, so that shapes which cross an edge of the pattern come in again at the opposite one. */
export const wrapped = (w: number, h: number, markup: string) => times(9, (i) => moved(((i % 3) - 1) * w, (Math.floor(i / 3) - 1) * h, markup))

/** Chance that is the same in every build: numbers from 0 to `limit`. */
export function dice(seed: number): (limit: number) => number {
  let state = seed
  return (limit) => {
    state = (state * 48271) % 2147483647
    return Math.floor(((state % 10007) / 10007) * limit)
  }
}
