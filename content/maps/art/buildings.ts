/** Walls and roofs stay inside their outlines, so that shadows begin where stone ends. */
import { box, disc, path, softDisc } from '#content/ui/kit/svg'
import { FLAME, moved, pattern, RED_FLAME, STONE, stretched, strokes, TILES, thing, times, WOOD } from './brushes'

/** A wall's cap: tiles on both sides of a ridge, `side` square, running across. */
function cap(side: number): string {
  // Each tile takes 10 units and paints 8.6 of them, so the dark ground shows through as a joint
  // of 1.4. `side` must be a multiple of 10: 20 gives two tiles, but 25 would also give two and
  // leave 5 units bare.
  const tiles = times(side / 10, (i) => box(i * 10 + 0.7, 1, 8.6, side - 2, 3, `${TILES.light} > ${TILES.deep}`))
  return (
    box(0, 0, side, side, 0, TILES.line) +
    tiles +
    box(0, side * 0.38, side, side * 0.24, 0, `#A9B5D4 > ${TILES.main}`) +
    box(0, side * 0.62, side, 1, 0, TILES.line)
  )
}

/**
 * The matrix swaps x and y, which mirrors the cap instead of turning it: the top edge of `across`
 * becomes the left edge of `down`. Both then suit light from the upper left, while a quarter turn
 * clockwise would put that edge on the right.
 */
function capsOf(name: string, side: number) {
  return {
    across: pattern(
      `${name}Across`,
      side * 4,
      side,
      times(4, (i) => moved(i * side, 0, cap(side))),
    ),
    down: pattern(`${name}Down`, side, side * 4, `<g transform="matrix(0 1 1 0 0 0)">${times(4, (i) => moved(i * side, 0, cap(side)))}</g>`),
  }
}
export const wall = capsOf('wall', 20)
export const townWall = capsOf('townWall', 40)

/** Ends a wall, at a door or a corner. */
export const post = thing(
  'post',
  22,
  22,
  box(0, 0, 22, 22, 4, `${TILES.light} > ${TILES.deep}`, { line: TILES.line, width: 1.5 }) + disc(11, 11, 5, '#B7C1DC > #7F8FB8'),
)

/**
 * `x` and `y` are the middle of the body, which reaches 14 units up and 12 down. `latticeWindow`
 * counts from its upper left corner instead.
 */
const lantern = (x: number, y: number) =>
  moved(x, y, strokes('M0 -14v6', WOOD.dark, 1.5) + box(-8, -9, 16, 19, 8, RED_FLAME) + box(-4, -10, 8, 3, 1, WOOD.dark) + box(-4, 9, 8, 3, 1, WOOD.dark))

export const doorLantern = thing('doorLantern', 20, 28, lantern(10, 14))

const latticeWindow = (x: number, y: number) =>
  moved(x, y, box(0, 0, 38, 28, 2, FLAME, { line: WOOD.dark, width: 3 }) + strokes('M13 2v24M25 2v24M2 14h34', WOOD.dark, 1.8))

/** A tiled roof above a strip of its front wall, in which the windows are lit. */
export function closedHouse(w: number, h: number): ReturnType<typeof thing> {
  // The front takes the lowest 56 units, so `h` has to be well above that. At 400 by 240, the
  // eaves are at 184 and the ridge at 48.
  const eaves = h - 56
  const ridge = Math.round(eaves * 0.26)
  // Rounded to whole columns, so that the ribs end flush with the roof: a width of 400 gives 29
  // columns of about 13.8.
  const columns = Math.round(w / 14)
  const pitch = w / columns
  const door = box(w / 2 - 20, eaves, 40, 52, 2, WOOD.red, { line: WOOD.dark, width: 2.5 }) + strokes(`M${w / 2} ${eaves}v50`, WOOD.dark, 2)
  const knobs = disc(w / 2 - 6, eaves + 30, 2.2, '#DDB670') + disc(w / 2 + 6, eaves + 30, 2.2, '#DDB670')
  const front = box(2, eaves, w - 4, 56, 0, '#A79C86 > #D8CDB4', { line: WOOD.dark, width: 3 }) + box(2, h - 8, w - 4, 8, 0, STONE.dark) + door + knobs
  // The windows mirror each other: at a width of 400 they span 49 to 87 and 313 to 351. In houses
  // narrower than about 189 they run under the door's lanterns, which reach 41 units from the
  // middle.
  const windows = latticeWindow(w * 0.16 - 15, eaves + 14) + latticeWindow(w * 0.84 - 23, eaves + 14)
  const slopes = box(0, 0, w, ridge, 4, `${TILES.line} > ${TILES.deep}`) + box(0, ridge, w, eaves - ridge, 0, `${TILES.deep} > ${TILES.main}`)
  const ribs = times(columns, (i) => {
    const x = (i + 0.5) * pitch
    return strokes(`M${x} 3V${eaves - 4}`, TILES.light, 4, 0.45) + strokes(`M${x + pitch / 2} 3V${eaves}`, TILES.line, 1.2, 0.7)
  })
  const tileEnds = times(columns, (i) => disc((i + 0.5) * pitch, eaves, 6, TILES.light, { line: TILES.line, width: 1.5 }))
  // The beam is 12 units thick and centred on the ridge, with ends that turn up to 16 above it. It
  // hides the joint of the two slopes, so it has to be drawn after them.
  const beam = path(`M1 ${ridge - 16}q10 10 26 10H${w - 27}q16 0 26 -10q0 22 -22 22H23q-22 0 -22 -22z`, `#A9B5D4 > ${TILES.deep}`, {
    line: TILES.line,
    width: 1.5,
  })
  return thing(`house${w}x${h}`, w, h, front + windows + slopes + ribs + tileEnds + beam + lantern(w / 2 - 33, eaves + 22) + lantern(w / 2 + 33, eaves + 22))
}

export const well = thing(
  'well',
  124,
  124,
  disc(62, 62, 62, `#C2BBA9 > #938D80`, { line: STONE.dark, width: 2.5 }) +
    times(10, (i) => `<g transform="rotate(${i * 36} 62 62)">${strokes('M62 3v20', STONE.dark, 2)}</g>`) +
    disc(62, 62, 41, '#2B5C80 > #3F7FA0', { line: '#4A463F', width: 5 }) +
    softDisc(72, 72, 20, 20, '#DDEBFF', 0.5) +
    disc(72, 72, 9, '#E2ECF8') +
    strokes('M42 80h12M47 87h18', '#9CD0E2', 1.5, 0.7),
)

// --- what stops feet but not sight

export const table = stretched(
  'table',
  60,
  16,
  box(0, 0, 60, 60, 6, WOOD.main, { line: WOOD.dark, width: 3 }) + box(8, 8, 44, 44, 2, '#74492A', { line: WOOD.light, width: 1.5 }),
)

const china = '#DDE4E0 > #A9BDBD'
export const teaSet = thing(
  'teaSet',
  52,
  36,
  strokes('M8 13q-9 5 0 11M27 19l7 -7', '#C5D2D0', 3) +
    disc(18, 19, 11, china) +
    disc(18, 15, 4.5, '#5C83A8') +
    disc(43, 12, 5, china) +
    disc(41, 27, 5, china),
)

function stallOf(name: string, cloth: string, wares: string): ReturnType<typeof thing> {
  const baskets = times(3, (i) =>
    moved(
      24 + i * 36,
      44,
      disc(0, 0, 13, WOOD.light, { line: WOOD.dark, width: 1.5 }) + times(5, (k) => disc(6 * Math.cos(k * 1.257), 6 * Math.sin(k * 1.257), 4, wares)),
    ),
  )
  // Eight strips of 15 fill the width of 120. They hang down to 29 and the baskets begin at 31, so
  // the wares stay in view.
  const awning = times(8, (i) => path(`M${i * 15} 0h15v22a7.5 7 0 0 1 -15 0z`, i % 2 ? '#DCD0B4' : cloth, { line: WOOD.dark, width: 1 }))
  return thing(name, 120, 60, box(2, 4, 116, 56, 4, WOOD.main, { line: WOOD.dark, width: 2.5 }) + baskets + awning)
}
export const stalls = [stallOf('fruitStall', WOOD.red, '#DE8A34'), stallOf('herbStall', '#3F7A5C', '#8CBF5C'), stallOf('bunStall', '#46649A', '#E2DCCB')]

/**
 * The posts have their middles at 10 and 30, so their spacing of 20 goes on across the seam of the
 * pattern.
 */
export const fence = pattern(
  'fence',
  40,
  32,
  box(0, 11, 40, 5, 0, WOOD.main) +
    box(0, 21, 40, 5, 0, WOOD.main) +
    times(2, (i) => box(5.5 + i * 20, 1, 9, 30, 4, '#B9B068 > #85803F', { line: WOOD.dark, width: 1.5 })),
)
