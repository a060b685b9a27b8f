/** Pictures that the server's announcements name, as wide as their sheet. */
import { skinLooks } from '#content/skinLooks'
import type { Picture } from '#content/ui/kit/Book'
import { drawFigure } from '#content/ui/kit/figures'
import { cloud, plainHouse } from '#content/ui/kit/scenery'
import { painting } from '#content/ui/kit/signs'
import { box, disc, path, softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

const [W, H] = [980, 196]
const { night, lamp, brass } = theme

/**
 * The sine follows the cord drawn below: both start at 14 and sag to 44 in the middle, and between
 * they differ by a unit or two. Change the cord's curve and the lanterns no longer hang from it.
 */
function hanging(x: number): string {
  const y = 14 + 30 * Math.sin((Math.PI * x) / W)
  return `${softDisc(x, y + 16, 40, 40, lamp[1], 0.55)}${box(x - 5, y, 10, 4, 1, brass[2])}${box(x - 10, y + 4, 20, 24, 9, `${lamp[0]} > ${lamp[2]}`)}${box(x - 5, y + 28, 10, 4, 1, brass[2])}`
}

/**
 * Keys of `skinLooks`, from left to right. The spacing centres on the third, who is also drawn
 * slightly larger, so another number of guests needs another offset than 2.
 */
const GUESTS = [10301, 10501, 10102, 10401, 10901]

/**
 * Painted from back to front: the lanterns must follow the cord to cover it, and the guests come
 * last.
 */
const lanternFair = [
  box(0, 0, W, H, 0, `${night[1]} > ${night[4]}`),
  softDisc(850, 76, 120, 110, '#9DB4EE', 0.5),
  disc(850, 76, 46, '#FDFBEF > #D5DDF2'),
  cloud(90, 50, 0.7, 0.16),
  cloud(760, 90, 0.6, 0.16),
  ...[70, 240, 420, 610, 780, 930].map((x, i) => plainHouse(x, 150 - (i % 2) * 22, 190, H, '#232D5C')),
  ...[-10, 160, 840, 990].map((x) => plainHouse(x, 168, 210, H, night[1])),
  path(`M0 14Q${W / 2} 74 ${W} 14`, 'none', { line: night[0], width: 2 }),
  ...[60, 170, 810, 920].map(hanging),
  softDisc(W / 2, H, 420, 60, lamp[1], 0.5),
  ...GUESTS.map(
    (skin, i) => `<g transform="translate(${W / 2 + (i - 2) * 118} ${H - 4 + (i % 2) * 8}) scale(${i === 2 ? 0.6 : 0.58})">${drawFigure(skinLooks[skin])}</g>`,
  ),
]

/**
 * The clip rounds the corners and cuts off houses that start at -10 or run past the right edge.
 */
export default {
  lanternFair: painting(
    W,
    H,
    `<clipPath id="sheet"><rect width="${W}" height="${H}" rx="14"/></clipPath><g clip-path="url(#sheet)">${lanternFair.join('')}</g>`,
    1,
  ),
} satisfies Record<string, Picture>
