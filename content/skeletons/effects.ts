/** The vocabulary of effects: one small skeleton for each look that a row of the effect table names with `fx`. */
import { rowsOf } from '#content/tables/rowsOf'
import { drawIcon } from '#content/ui/kit/iconArt'
import { blurred, disc, path, softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'
import type { FxShape } from './fx'
import { fxColours, fxOf } from './fx'
import type { Animation } from './keys'
import { endless, going, held, keys, once, repeating, sized, swing } from './keys'
import type { Part, Rig } from './rig'
import { around, assemble, within } from './rig'
import { oval, rayed } from './strokes'

/**
 * `detail` means something else for each kind of shape: the name of an icon for zones, bolts and
 * badges, "dashed" for a halo, the full angle in degrees for a beam.
 */
interface Wish {
  pale: string
  main: string
  size: number
  detail?: string
}

/**
 * The animation must use the names of the parts returned with it. `draw` stores it as
 * "newAnimation".
 */
type Shape = (wish: Wish) => [parts: Part[], animation: Animation]

/** Larger shapes are drawn with this radius and scaled up. */
const LARGEST = 120

/**
 * Splits a size into the radius to draw and the scale that makes up the rest: 300 gives 120 and
 * 2.5, 90 gives 90 and 1. The size must be above zero, or the division yields no number.
 */
function fitted(size: number): [radius: number, stretch: number] {
  const radius = Math.min(size, LARGEST)
  return [radius, size / radius]
}

/**
 * Rises from nothing to `alpha` at frame `peak` and is gone again at `frames`. The peak has to lie
 * between the two ends, because an equal key would replace one of them.
 */
const flashing = (peak: number, frames: number, alpha = 1) => ({ alpha: keys({ 0: 0, [peak]: [alpha, 'quadIn'], [frames]: 0 }) })
const icon = (name: string, side: number, { pale, main }: Wish) => drawIcon(name, -side / 2, -side / 2, side, `${pale} > ${main}`)

/** A bright line in a band of light. It is drawn thinner when the shape will be scaled up, so that it always looks equally thick. */
export function rim({ pale, main }: Pick<Wish, 'pale' | 'main'>, radius: number, stretch: number): string {
  // Widths are divided by the stretch, which scaling multiplies back: at 2.5 the band is drawn 3.2
  // wide and appears 8 wide.
  const band = disc(0, 0, radius + 3 / stretch, 'none', { line: main, width: 8 / stretch })
  const deviation = Number((3 / stretch).toFixed(1))
  // The pale line never gets thinner than 0.9 in the drawing. From a stretch of about 2.8 on it
  // therefore grows with the shape: at 4 it appears 3.6 wide instead of 2.5.
  return (
    blurred(band, deviation, 0, 0.7, Math.ceil((300 * deviation) / radius)) + disc(0, 0, radius, 'none', { line: pale, width: Math.max(0.9, 2.5 / stretch) })
  )
}

/**
 * `from` and `to` are shares of the wished size. They are multiplied by the stretch because the
 * picture may be smaller than the wish: for size 240 the ring is drawn with radius 120, and 0.2 to
 * 1 becomes a scale of 0.4 to 2.
 */
const ringFrom =
  (from: number, to: number, easing: string): Shape =>
  (wish) => {
    const [radius, stretch] = fitted(wish.size)
    const parts = [{ name: 'ring', look: around(radius + 12, rim(wish, radius, stretch)) }]
    const alpha = keys({ 0: 0, 3: 0.9, 10: 0.8, 15: 0 })
    return [parts, once(15, { ring: sized(going(15, from * stretch, to * stretch, easing)) }, { ring: { alpha } })]
  }

const glow: Shape = ({ pale, main, size }) => [
  [{ name: 'glow', look: around(size, softDisc(0, 0, size, size, main) + softDisc(0, 0, size / 2, size / 2, pale)) }],
  once(24, { glow: sized(going(24, 0.5, 1.3)) }, { glow: flashing(5, 24) }),
]

const zone: Shape = (wish) => {
  const [radius, stretch] = fitted(wish.size)
  // The sign stops growing at 96, which it reaches at size 64. It is a part beside the zone, not
  // on it, so the zone's stretch and breathing leave it alone.
  const side = Math.min(1.5 * wish.size, 96)
  const parts: Part[] = [{ name: 'zone', look: around(radius + 12, disc(0, 0, radius, wish.main, { alpha: 0.16 }) + rim(wish, radius, stretch)) }]
  if (wish.detail) parts.push({ name: 'sign', look: around(side / 2, icon(wish.detail, side, wish)), alpha: 0.6 })
  return [parts, endless(60, { zone: sized(swing(60, stretch, 0.975 * stretch)) }, { zone: { alpha: swing(60, 0.9, 0.6) } })]
}

const halo: Shape = ({ pale, main, size, detail }) => [
  [
    {
      name: 'halo',
      look: within(
        size + 2,
        0.36 * size + 2,
        0.36 * size + 2,
        oval(0, 0, size, 0.36 * size, main, { alpha: 0.4, line: pale, width: 2.2, more: detail === 'dashed' ? 'stroke-dasharray="11 6"' : undefined }),
      ),
    },
  ],
  endless(72, {}, { halo: { alpha: swing(72, 1, 0.75) } }),
]

const burst: Shape = ({ pale, main, size }) => {
  // One thin ray that points up, from 0.45 of the size to the full size. The middle stays free for
  // the flash.
  const spark = path(`M0 ${-size}Q${0.09 * size} ${-0.8 * size} 0 ${-0.45 * size}Q${-0.09 * size} ${-0.8 * size} 0 ${-size}Z`, `${pale} > ${main}`)
  // Drawn at half its size and scaled up.
  const flash = around(0.5 * size, softDisc(0, 0, 0.5 * size, 0.5 * size, main, 0.9) + softDisc(0, 0, 0.25 * size, 0.25 * size, '#FFFFFF'))
  const parts = [
    { name: 'flash', look: flash },
    { name: 'sparks', turn: 12, look: around(size, rayed(8, spark)) },
  ]
  // The flash ends at scale 2, which brings its half-size drawing to the full size. It has faded
  // by frame 8, while the sparks stay bright until frame 5 and last until frame 10.
  const bones = { flash: sized(going(10, 1, 2)), sparks: sized(going(10, 0.3, 1.05)) }
  return [parts, once(10, bones, { flash: { alpha: going(8, 1, 0, 'linear') }, sparks: { alpha: keys({ 0: 1, 5: 1, 10: 0 }) } })]
}

/** A wide beam is the sweep of a sleeve, which is brightest at its edge; a narrow one is brightest at its source. */
const beam: Shape = ({ pale, main, size, detail }) => {
  const length = Math.min(size, 200)
  const stretch = size / length
  // Half the opening angle in radians, hence 360 and not 180. `detail` must be a number here; for
  // "90" and length 200 the upper corners of the wedge lie at (-141.4, -141.4) and (141.4,
  // -141.4).
  const half = (Number(detail) * Math.PI) / 360
  const isSweep = Number(detail) >= 90
  const [x, y] = [length * Math.sin(half), length * Math.cos(half)].map((n) => Number(n.toFixed(1)))
  const course: [number, string, number][] = isSweep
    ? [
        [0.45, main, 0],
        [0.85, main, 0.55],
        [0.95, pale, 1],
        [1, pale, 0],
      ]
    : [
        [0, '#FFFFFF', 0.95],
        [0.35, pale, 0.7],
        [1, main, 0.08],
      ]
  const stops = course.map(([at, colour, alpha]) => `<stop offset="${at}" stop-color="${colour}" stop-opacity="${alpha}"/>`).join('')
  // The wedge has its tip on the origin and opens upwards. Its arc is drawn as the shorter way
  // round, and the picture's box leaves only 6 below the tip, so the angle must stay below 180
  // degrees.
  const wedge = `<radialGradient id="beam" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="${length}">${stops}</radialGradient><path d="M0 0L${-x} ${-y}A${length} ${length} 0 0 1 ${x} ${-y}Z" fill="url(#beam)"/>`
  // A sweep keeps its length and turns from -24 to 16 degrees. A narrow beam keeps its direction
  // and shoots out from half to full length within 4 of the 9 frames.
  const moving = isSweep ? { rot: going(9, -24, 16), ...sized(held(stretch)) } : sized(going(4, 0.5 * stretch, stretch))
  return [[{ name: 'beam', look: within(x + 6, length + 6, 6, blurred(wedge, 1.5, 0, 1)) }], once(9, { beam: moving }, { beam: flashing(2, 9) })]
}

const bolt: Shape = (wish) => {
  const { pale, main, size, detail } = wish
  // The tail starts at the origin and runs down to four times the size, so the bolt flies upwards
  // when it isn't turned. Shortening it by `sy` keeps its bright end at the head.
  const tail = path(`M${-0.7 * size} 0Q${-0.5 * size} ${2 * size} 0 ${4 * size}Q${0.5 * size} ${2 * size} ${0.7 * size} 0Z`, `${main} > clear`)
  const core = detail ? icon(detail, 2 * size, wish) : disc(0, 0, 0.62 * size, `${pale} > ${main}`) + softDisc(0, -1, 0.6 * size, 0.6 * size, '#FFFFFF')
  const parts = [
    { name: 'tail', look: within(size, 0, 4 * size, tail) },
    { name: 'head', look: around(2 * size, softDisc(0, 0, 2 * size, 2 * size, main, 0.8) + core) },
  ]
  return [parts, endless(8, { tail: { sy: swing(8, 1, 0.8) }, head: sized(swing(8, 1, 1.1)) })]
}

/** Where the five balls of the effect begin, as shares of its size. */
const BALLS = [-0.6, 0.25, -0.15, 0.6, 0.05].map((x, i) => ({ name: `ball${i}`, x, y: 0.16 * (i % 3) - 0.1 }))
/**
 * Builds the record of tracks by ball name that an animation expects, for movement as well as for
 * transparency.
 */
const each = <T>(track: (ball: (typeof BALLS)[number], i: number) => T) => Object.fromEntries(BALLS.map((ball, i) => [ball.name, track(ball, i)]))

function balls({ pale, main, size }: Wish, radius: number): Part[] {
  const look = around(radius, softDisc(0, 0, radius, radius, main) + softDisc(0, 0, 0.7 * radius, 0.7 * radius, pale))
  return BALLS.map(({ name, x, y }) => ({ name, at: [x * size, y * size], look }))
}

/**
 * Tracks are added to the place where a ball hangs. For size 100 the ball at 60 begins with -36,
 * so it drifts from 24 out to 60. The balls rise by different heights, from 20 for the first to
 * 100 for the last.
 */
export const puff: Shape = (wish) => [
  balls(wish, 0.8 * wish.size),
  once(
    18,
    each(({ x }, i) => ({ x: going(18, -0.6 * x * wish.size, 0), y: going(18, 0, -0.2 * (1 + i) * wish.size), ...sized(going(18, 0.5, 1.2)) })),
    each(() => flashing(2, 18)),
  ),
]

/**
 * The balls run through the same course a fifth of the cycle apart, which makes an unbroken
 * stream. Each is invisible for the last tenth of its course, so that its jump back to the start
 * can't be seen.
 */
const trail: Shape = (wish) => [
  balls(wish, 0.4 * wish.size),
  endless(
    20,
    each((_, i) => ({ y: repeating(20, i / 5, (share) => -wish.size * share), ...sized(repeating(20, i / 5, (share) => 1.2 - 0.6 * share)) })),
    each((_, i) => ({ alpha: repeating(20, i / 5, (share) => (share > 0.9 ? 0 : 0.85 * Math.sin((Math.PI * share) / 0.9))) })),
  ),
]

/** A sign on a round plate. */
export function badge(wish: Wish): Part[] {
  // The part is called "mark" for both `mark` and `pop`, whose animations refer to it by that
  // name.
  const { main, size, detail = '' } = wish
  const plate = disc(0, 0, 0.62 * size, `${theme.night[3]} > ${theme.night[1]}`, { alpha: 0.9, line: main, width: 1.6 })
  return [{ name: 'mark', look: around(size, softDisc(0, 0, size, size, main, 0.7) + plate + icon(detail, 0.84 * size, wish)) }]
}

const shapes: Record<FxShape, Shape> = {
  glow,
  ring: ringFrom(0.2, 1, 'quadOut'),
  gather: ringFrom(1, 0.2, 'quadIn'),
  zone,
  halo,
  burst,
  beam,
  bolt,
  puff,
  trail,
  mark: (wish) => [badge(wish), endless(36, { mark: { y: swing(36, 0, -5) } })],
  pop: (wish) => [
    badge(wish),
    once(36, { mark: { y: going(36, 8, -16), ...sized(going(8, 0.3, 1, 'backOut')) } }, { mark: { alpha: keys({ 0: 0, 3: 1, 26: 1, 36: 0 }) } }),
  ],
}

/** Shapes that are nothing but light. */
const SOFT: readonly FxShape[] = ['glow', 'ring', 'gather', 'burst', 'beam', 'puff', 'trail']

/** Looks that players choose: the plain effect with the `suffix` of the choice, and the effect that is drawn for it. Footprints are in `handmade.ts`. */
const CHOSEN = {
  pop_lamp_40_craneGilt: 'pop_metal_40_crane',
  pop_lamp_40_craneGreen: 'pop_wood_40_crane',
  pop_lamp_60_gateFirework: 'pop_fire_60_firework',
  pop_lamp_60_gateMoon: 'pop_ghost_60_portal',
  glow_lamp_90Phoenix: 'burst_fire_110',
  glow_lamp_90Spring: 'burst_wood_110',
  burst_danger_120Gale: 'puff_earth_110',
  burst_danger_120Frost: 'puff_water_110',
}

/**
 * `path` is the name under which the skeleton is stored, `look` the one that is read for shape,
 * colour and size. They differ for the looks in `CHOSEN`. A name that `fxOf` can't read gives no
 * skeleton.
 */
function draw(path: string, look = path): Rig[] {
  const wish = fxOf(look)
  if (!wish) return []
  const [pale, main] = fxColours[wish.colour]
  const [parts, newAnimation] = shapes[wish.shape]({ ...wish, pale, main })
  const rig = assemble(path, parts, { newAnimation })
  // Soft rigs are drawn at half the usual density, which blurred light can bear and sharp lines
  // could not.
  return [SOFT.includes(wish.shape) ? { ...rig, soft: true } : rig]
}

/**
 * Several rows may name the same effect, and some name none: the set drops repeats, and the empty
 * list makes `flatMap` skip rows without a url.
 */
const plain = new Set(rowsOf('effect').flatMap(({ url }) => url || []))

export default [...[...plain].flatMap((url) => draw(url)), ...Object.entries(CHOSEN).flatMap(([path, look]) => draw(path, look))]
