/** Grass, flowers and trees. Each drawing has dice of its own: with common ones, a change to one drawing would alter all that follow. */
import { drawing } from '#content/ui/kit/pictures'
import { box, disc, path, softDisc } from '#content/ui/kit/svg'
import { dice, moved, pattern, RED_FLAME, stretched, strokes, thing, times, wrapped } from './brushes'

export const grassBed = stretched('grassBed', 80, 32, box(0, 0, 80, 80, 28, '#35603C', { line: '#4B6F42', width: 5 }))

/**
 * `x` and `y` are the middle of the foot, which is 8 wide; the tip is `height` above it and `lean`
 * to the side.
 */
const blade = (x: number, y: number, height: number, lean: number, fill: string) =>
  path(`M${x - 4} ${y}Q${x - 3} ${y - height / 2} ${x + lean} ${y - height}Q${x + 4} ${y - height / 2} ${x + 4} ${y}Z`, fill, { line: '#1F4A30', width: 1 })

const stubbleDice = dice(29)
/** Stubble under the tufts. The lowest quality leaves the tufts out, and hiding places must still be visible. */
export const stubble = pattern(
  'stubble',
  40,
  40,
  wrapped(
    40,
    40,
    times(6, (i) => blade(i * 7 + 2, 18 + ((i * 17) % 22), 20, stubbleDice(10) - 5, '#62A85E > #35703F')),
  ),
)

/**
 * The size is 1.2 by 1.5 tiles, as `tuftsIn` in scenery.ts lays them. The tallest blade rises 51
 * from its foot at 54, so no tip is cut off.
 */
function tuftOf(name: string, seed: number) {
  const roll = dice(seed)
  const back = times(4, (i) => blade(10 + i * 9, 54, 42 + roll(10), (i - 1.5) * 5, '#5FAF62 > #245C3A'))
  const front = times(3, (i) => blade(14 + i * 10, 59, 30 + roll(12), (i - 1) * 8, '#8FD07A > #35784A'))
  return thing(name, 48, 60, back + front)
}
/**
 * A seed has to lie between 1 and 2147483646: from 0, `dice` would never roll anything but 0.
 */
export const tufts = [tuftOf('tuft1', 1_075_896_572), tuftOf('tuft2', 1_899_795_311), tuftOf('tuft3', 68_138_639)]

const flower = (x: number, y: number, color: string) =>
  times(5, (i) => disc(x + 3 * Math.cos(i * 1.257), y + 3 * Math.sin(i * 1.257), 2.2, color)) + disc(x, y, 1.6, '#D9A83F')
export const flowers = ['#E4DDEB', '#DE93AE'].map((color, i) =>
  thing(`flowers${i}`, 44, 34, strokes('M10 14v14M24 9v16M34 19v12', '#4E7040', 1.5) + flower(10, 14, color) + flower(24, 8, color) + flower(34, 19, color)),
)

const lantern = strokes('M0 -14v8', '#3A2412', 1.5) + box(-6, -7, 12, 15, 6, RED_FLAME) + box(-3, 7, 6, 3, 1, '#6B4A22')

function crownOf(name: string, seed: number, [light, main, deep]: string[]): ReturnType<typeof thing> {
  const roll = dice(seed)
  // `r` is the radius and also, in radians, the angle at which the ring starts, so another size
  // turns the ring as well. The outer discs reach at most 48 + 27 = 75 from the middle and stay
  // inside the picture.
  const ring = (count: number, from: number, r: number, fill: string) =>
    times(count, (i) =>
      disc(80 + from * Math.cos((i * 2 * Math.PI) / count + r), 76 + from * Math.sin((i * 2 * Math.PI) / count + r), r + roll(5), fill, {
        line: deep,
        width: 2,
      }),
    )
  // Specks are drawn over the rings but made before them, so they use up the first 78 rolls.
  // Moving this line would reshape the whole crown.
  const specks = times(26, () => disc(34 + roll(92), 28 + roll(88), 1.5 + roll(2), light))
  return thing(
    name,
    160,
    160,
    ring(9, 48, 23, `${main} > ${deep}`) + ring(5, 24, 24, `${light} > ${main}`) + specks + moved(40, 128, lantern) + moved(122, 122, lantern),
  )
}
/**
 * The order must match `litter`: scenery.ts deals both out to the same trees by turns, so the
 * second tree gets `camphor` and `litter1`.
 */
export const crowns = [crownOf('peach', 1_667_896_982, ['#E4B4C6', '#CF7F9F', '#8A4668']), crownOf('camphor', 165_196_479, ['#8CC474', '#4C9459', '#22573A'])]

/** The ground under each kind of tree crown: its shadow, and fallen leaves or petals. */
export const litter = [
  { color: '#DE9FB6', seed: 685_125_433 },
  { color: '#A9B45C', seed: 535_451_673 },
].map(({ color, seed }, i) => {
  const roll = dice(seed)
  // Steps of one radian keep the 60 angles apart. Across and down roll distances of their own,
  // from 60 to 113, so the leaves don't lie on circles.
  const fallen = times(60, (k) => disc(120 + (60 + roll(54)) * Math.cos(k), 120 + (60 + roll(54)) * Math.sin(k), 1.6 + roll(2), color, { alpha: 0.85 }))
  return drawing(240, 240, softDisc(126, 132, 112, 106, '#120C14', 0.9) + fallen, { name: `litter${i}` })
})

const woodsDice = dice(2_131_536_308)
/** The woods beyond the town's wall. */
export const woods = drawing(
  320,
  320,
  box(0, 0, 320, 320, 0, '#1C3A2C') +
    wrapped(
      320,
      320,
      times(16, (i) => {
        const [x, y] = [(i % 4) * 80 + (Math.floor(i / 4) % 2) * 40 + woodsDice(20), Math.floor(i / 4) * 80 + woodsDice(20)]
        const fill = ['#3B7048 > #24503A', '#35684E > #1F4638', '#4A7A46 > #2A5232'][woodsDice(3)]
        const lobe = (dx: number, dy: number, r: number) => disc(x + dx, y + dy, r, fill, { line: '#1A3A2A', width: 1.5 })
        // Seven steps of 0.9 make about one full turn, and starting at `i` turns each tree
        // differently. The middle lobe comes last and closes the gap within the ring.
        return times(7, (k) => lobe(28 * Math.cos(k * 0.9 + i), 26 * Math.sin(k * 0.9 + i), 16 + woodsDice(6))) + lobe(-2, -4, 23)
      }),
    ),
  { name: 'woods', tile: true, density: 1 },
)
