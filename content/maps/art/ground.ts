/** The ground that heroes walk on. */
import { drawing } from '#content/ui/kit/pictures'
import { blurred, box, disc, path, softDisc } from '#content/ui/kit/svg'
import { dice, moved, pattern, RED_FLAME, STONE, stretched, strokes, thing, times, WOOD, wrapped } from './brushes'

/**
 * One sequence serves all drawings here in the order in which they are made, so a roll added to
 * one changes every later one. The first two rolls give 19 and 276, the place of the first blotch.
 */
const roll = dice(11)
/**
 * A roll stays below its limit, so the index is in range for any list that isn't empty.
 */
const pick = (colors: string[]) => colors[roll(colors.length)]

/**
 * This and the next two roll once for each shape, before `wrapped` copies the finished markup.
 * Rolls made anew for each copy would differ and show a seam.
 */
const blotch = () => softDisc(roll(320), roll(320), 40 + roll(50), 24 + roll(30), pick(['#5C6940', '#87895A']), 0.55)
const sprig = () => strokes(`M${roll(320)} ${roll(320)}l-3 -8m5 8l1 -11m2 11l4 -7`, pick(['#8E9C60', '#55643C']), 1.8)
const pebble = () => disc(roll(320), roll(320), 1.5 + roll(2), '#9A9679')
/** The lowest layer has single density and all others double. A page of pictures has one density, and a layer on one page is one draw call. */
export const earth = drawing(320, 320, box(0, 0, 320, 320, 0, '#70784D') + wrapped(320, 320, times(14, blotch) + times(20, sprig) + times(12, pebble)), {
  name: 'earth',
  tile: true,
  density: 1,
})

/** Three rows fill the width of a street. */
const SLAB = { w: 80, h: 160 / 3 }
/**
 * Odd rows move by half a slab: slab 7 starts at 3 * 80 + 40 = 280 and passes the edge of 320 by
 * 40, which `wrapped` brings in on the left.
 */
function slab(i: number): string {
  const row = Math.floor(i / 4)
  const face = box(1, 1, SLAB.w - 2, SLAB.h - 2, 5, pick([STONE.face, STONE.face, '#B9A07D', '#AD9473', '#B09A7C']))
  // Only slabs 3, 10 and 17 are worn, and only they roll here; another condition would also change
  // the rolls of all that follows.
  const worn = i % 7 === 3 ? strokes(`M${18 + roll(40)} 10l7 10l-5 9l9 11`, STONE.line, 1.2, 0.55) : ''
  const moss = i % 5 === 1 ? softDisc(4, SLAB.h - 3, 16, 8, '#6F8048', 0.6) : ''
  return moved((i % 4) * SLAB.w + (row % 2) * (SLAB.w / 2), row * SLAB.h, face + strokes(`M7 3.5H${SLAB.w - 7}`, '#D2BC98', 1.5, 0.5) + worn + moss)
}
export const paving = pattern('paving', 320, 320, box(0, 0, 320, 320, 0, '#7F694F') + wrapped(320, 320, times(24, slab)))

/** Rings of cobbles around the well. */
function cobbles(radius: number, count: number): string {
  // A cobble gets its share of the circle less a joint of 4: 2 * π * 72 / 14 is 32.3, which leaves
  // 28.3. The ring covers 10 units on both sides of `radius`, so the innermost one begins at 62,
  // just where the well ends.
  const width = (2 * Math.PI * radius) / count - 4
  return times(
    count,
    (i) =>
      `<g transform="rotate(${(i * 360) / count} 130 130)">${box(130 - width / 2, 120 - radius, width, 20, 4, pick(['#A79C86', '#B3A78E', '#9D927D']))}</g>`,
  )
}
export const rosette = drawing(260, 260, disc(130, 130, 130, '#76664F') + cobbles(72, 14) + cobbles(95, 20) + cobbles(117, 26), { name: 'rosette' })

/**
 * The thickness of 10 is a quarter of a tile, the same as `KERB` in scenery.ts.
 */
export const kerbAcross = pattern('kerbAcross', 60, 10, box(0, 0, 60, 10, 0, STONE.dark) + box(1, 1, 58, 8, 2, '#9A917E'))
export const kerbDown = pattern('kerbDown', 10, 60, box(0, 0, 10, 60, 0, STONE.dark) + box(1, 1, 8, 58, 2, '#9A917E'))
export const step = stretched('step', 32, 10, box(0, 0, 32, 32, 6, '#A59B86', { line: STONE.dark, width: 2 }))
export const steppingStone = thing(
  'steppingStone',
  48,
  36,
  path('M5 14Q9 3 25 3Q44 5 45 19Q43 33 23 33Q2 30 5 14Z', '#B0A488 > #988D74', { line: STONE.dark, width: 2 }),
)

/**
 * The six rows are shifted by 0, 100, 40, 140, 80 and 20, so that joints of neighbouring rows
 * never meet, not even across the seam.
 */
function plank(i: number): string {
  const nails = disc(7, 13, 1.2, WOOD.dark) + disc(153, 13, 1.2, WOOD.dark)
  const grain = strokes(`M${20 + roll(50)} ${7 + roll(12)}h${30 + roll(40)}`, WOOD.dark, 1, 0.25)
  const row = Math.floor(i / 2)
  return moved(
    (i % 2) * 160 + ((row * 100) % 160),
    (row * 160) / 6,
    box(0.7, 0.7, 158.6, 160 / 6 - 1.4, 1.5, pick(['#A57C50', '#9C7349', '#AD8558'])) + grain + nails,
  )
}
export const boards = pattern('boards', 320, 160, box(0, 0, 320, 160, 0, '#664526') + wrapped(320, 160, times(12, plank)))

function rugOf(name: string, cloth: string): ReturnType<typeof thing> {
  const trim = { line: '#D9B877', width: 2 }
  // Drawn before the cloth, which starts at 8 and covers the inner ends.
  const fringe = times(15, (i) => strokes(`M1 ${11 + i * 9}h8M191 ${11 + i * 9}h8`, '#D9C8A0', 2))
  const corners = times(4, (i) => disc(i % 2 ? 166 : 34, i < 2 ? 28 : 122, 5, 'none', trim))
  const middle = disc(100, 75, 40, 'none', trim) + path('M100 43l32 32l-32 32l-32 -32z', 'none', { ...trim, lineAlpha: 0.6 })
  return thing(name, 200, 150, fringe + box(8, 2, 184, 146, 4, cloth) + box(18, 12, 164, 126, 2, 'none', trim) + corners + middle)
}
export const rugs = [rugOf('redRug', '#8E3A30'), rugOf('greenRug', '#3F6B58'), rugOf('blueRug', '#46578A')]

/** The shadow under things on the ground, which reaches 16 units beyond them. */
export const shade = drawing(64, 64, blurred(box(12, 12, 40, 40, 4, '#120C14'), 4.5, 0, 0.5), { name: 'shade', slice: [24, 24, 24, 24] })

// --- the pond

export const pond = stretched(
  'pond',
  120,
  48,
  box(0, 0, 120, 120, 22, '#27506F', { line: STONE.grey, width: 11 }) +
    box(0, 0, 120, 120, 22, 'none', { line: STONE.dark, width: 2 }) +
    blurred(box(20, 24, 80, 78, 14, '#3F7FA0'), 4, 0, 1),
)
/**
 * A wave is 24 wide and starts at 97 at most, so it ends by 121, inside the pattern's 124, and
 * needs no `wrapped`.
 */
const ripple = () => strokes(`M${8 + roll(90)} ${8 + roll(104)}q6 -4 12 0t12 0`, '#9CD0E2', 1.5, 0.4)
export const ripples = pattern('ripples', 124, 120, times(4, ripple))

/**
 * The outline starts near the leaf's middle, runs to the right rim, takes the long way around and
 * closes, which leaves a notch. With an `r` of 20 the notch is 8 high at the rim.
 */
const pad = (x: number, y: number, r: number) =>
  path(`M${x} ${y}l${r} -${r / 5}a${r} ${r * 0.8} 0 1 0 0 ${r / 2.5}z`, '#6FAE62 > #3F8050', { line: '#285A3C', width: 1.5 })
export const lilies = thing('lilies', 72, 56, pad(24, 20, 20) + pad(52, 40, 14) + pad(18, 46, 8))
export const floatingLantern = thing(
  'floatingLantern',
  40,
  40,
  pad(20, 28, 16) + path('M20 31Q4 30 4 16Q12 16 14 21Q13 10 20 5Q27 10 26 21Q28 16 36 16Q36 30 20 31Z', RED_FLAME) + disc(20, 22, 5, '#FFE08A'),
)

const rail = (x: number) =>
  box(x, 0, 9, 80, 0, WOOD.red) + box(x + 2, 0, 2, 80, 0, '#CF6448') + disc(x + 4.5, 40, 7, '#DDB670 > #AB7F42', { line: WOOD.dark, width: 1.5 })
/**
 * Five planks of 16 fill the height of 80, so the pattern repeats downwards without a gap.
 */
export const bridge = pattern(
  'bridge',
  104,
  80,
  box(4, 0, 96, 80, 0, WOOD.dark) + times(5, (i) => box(6, i * 16 + 1, 92, 14, 2, pick(['#B0603F', '#A8573A', '#B76A45']))) + rail(3) + rail(92),
)
