/** What maps are drawn with, seen from above and in full light: battles darken it. */
import { drawing } from '#content/ui/kit/pictures'
import { box, disc, path, softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

const { night, brass, element } = theme

/**
 * Tiles repeat, so whatever crosses one edge has to go on at the opposite one.
 */
const pattern = (name: string, w: number, h: number, markup: string) => drawing(w, h, markup, { name, tile: true })
/**
 * A square whose outer strips, as wide as the edge, are kept apart from the middle. Rounded
 * corners should fit within them.
 */
const stretched = (name: string, side: number, edge: number, markup: string) => drawing(side, side, markup, { name, slice: [edge, edge, edge, edge] })
const strokes = (d: string, line: string, width: number) => path(d, 'none', { line, width, more: 'stroke-linecap="round"' })

export const earth = pattern(
  'earth',
  160,
  160,
  box(0, 0, 160, 160, 0, '#2F4A4C') + strokes('M22 34l4-9l4 9M104 20l3-8l4 8M66 92l4-9l4 9M130 118l4-9l4 9M28 138l3-8l4 8', '#41645C', 2.5),
)

/**
 * The second row is shifted by half a slab. Its first and last entries are 80 apart, the width of
 * the tile, so they show the two halves of one slab that crosses the edge.
 */
const slabs = [
  [2, 2],
  [42, 2],
  [-18, 42],
  [22, 42],
  [62, 42],
]
export const paving = pattern('paving', 80, 80, box(0, 0, 80, 80, 0, '#4A5578') + slabs.map(([x, y]) => box(x, y, 36, 36, 7, '#6A7598 > #5E6A8E')).join(''))

export const boards = pattern('boards', 120, 40, box(0, 0, 120, 40, 0, '#8A6440') + strokes('M0 1H120M0 21H120M30 1v20M90 21v20', brass[3], 2))

/**
 * The edge of 48 holds the outer corners of 40 and the inner ones, which end at 20 + 26 = 46. That
 * leaves 24 in the middle to stretch.
 */
export const pond = stretched(
  'pond',
  120,
  48,
  box(0, 0, 120, 120, 40, element.water[2], { line: '#6A7598', width: 8 }) + box(20, 20, 80, 80, 26, element.water[1], { alpha: 0.25 }),
)

export const wall = stretched('wall', 20, 6, box(0, 0, 20, 20, 0, night[3], { line: night[0], width: 3 }))

export const table = stretched(
  'table',
  60,
  16,
  box(0, 0, 60, 60, 10, brass[2], { line: brass[3], width: 4 }) + box(10, 10, 40, 40, 4, brass[1], { alpha: 0.4 }),
)

/**
 * The rail runs the full width, so it joins up between tiles, with one post in the middle of each.
 */
export const fence = pattern('fence', 40, 20, box(0, 6, 40, 8, 0, brass[2]) + box(13, 0, 14, 20, 4, brass[1], { line: brass[3], width: 2 }))

export const well = drawing(
  120,
  120,
  disc(60, 60, 60, '#98A4C8 > #6A7598', { line: night[0], width: 3 }) + disc(60, 60, 38, night[1]) + softDisc(52, 52, 20, 20, element.water[1], 0.7),
  {
    name: 'well',
  },
)

/**
 * Three blades in one closed outline, so that they share a single fill and edge.
 */
const blades = 'M8 58Q8 30 1 18Q16 28 18 48Q17 18 24 2Q32 22 30 48Q36 26 47 16Q40 36 41 58Z'
export const tuft = drawing(48, 60, path(blades, `${element.wood[1]} > ${element.wood[2]}`, { line: '#16402F', width: 1.5 }), { name: 'tuft' })

/**
 * Centre and radius of each disc. The largest comes last and covers the other two where they meet.
 */
const leaves = [
  [44, 76, 38],
  [80, 76, 38],
  [60, 44, 42],
]
export const crown = drawing(120, 120, leaves.map(([x, y, r]) => disc(x, y, r, `#3F9462 > ${element.wood[2]}`, { line: '#16402F', width: 3 })).join(''), {
  name: 'crown',
})
