/** The chain of elements, for a new ghost: a downed human gives away the next link. */

import { ELEMENTS, elementBadge } from '../kit/elements'
import { plate } from '../kit/hud'
import { fade, glow, icon, part, rule, screen, steps, theme } from '../kit/index'
import { line } from '../kit/notices'

/**
 * Lays out five element badges in a row with bars between them and a two-line caption at their
 * right. All positions derive from centreOf, so badges, glows, down marks and bars move together
 * when PITCH changes. The screen holds one transition for each element, built by reveal, which
 * finds its targets by the names that link and the screen give to the parts; a renamed part must
 * be renamed in both places.
 */
const [W, H] = [508, 64]
const [BADGE, PITCH] = [34, 50]
/**
 * Ids start at 1: the centres for 1 to 5 are 30, 80, 130, 180 and 230.
 */
const centreOf = (id: number) => 30 + (id - 1) * PITCH
const slot = (id: number) => ({ x: centreOf(id) - BADGE / 2, y: 12, w: BADGE, h: BADGE })

/** The last link leads back to the first element, below the others. */
function link(id: number) {
  // A short bar starts 19 from its badge's centre, 2 beyond the badge's half of 17, and is 12
  // wide, so 2 remain before the next badge. The last bar runs from 30 to 230.
  const place = id === 5 ? { x: centreOf(1), y: 54, w: 4 * PITCH } : { x: centreOf(id) + 19, y: 27, w: PITCH - 38 }
  return part(`bar${id}`, { ...place, h: 4, controllers: { c1: ['off', 'lit'] } }, rule(place.w, { h: 4, alpha: 0.6, looks: { c1: { lit: { alpha: 1 } } } }))
}

/**
 * The remainder closes the ring: id 2 uncovers 3, and id 5 uncovers 1. The down mark comes first,
 * then the bar, then the next badge with its glow.
 */
const reveal = (id: number) =>
  steps(
    {
      [`die${id}`]: [[0.2, { visible: true }]],
      [`bar${id}`]: [[0.6, { visible: true }]],
      [`know${(id % 5) + 1}`]: [[1, { visible: true }]],
      [`FiveComp${(id % 5) + 1}`]: [
        [1, { alpha: 1, scale: 1.4 }],
        [1.3, { scale: 1 }],
        [2.6, { scale: 1 }],
      ],
    },
    { end: 2.5 },
  )

/** Where the words begin, to the right of the chain. */
const WORDS = 264
const caption = (name: string, y: number, [before, between, after]: string[], color: string) => {
  const size = 18
  const fields = [
    ['', before],
    ['daoTxt', ''],
    ['', between],
    ['baoTxt', ''],
    ['', after],
  ]
  // A named field gets room for one character; fixed words get 18 for each character, and every
  // piece 1 more. For txt1 the widths are 55, 19, 73, 19 and 55: 221 of the 244 available. Longer
  // words must still fit.
  const widths = fields.map(([field, words]) => (field ? 1 : words.length) * size + 1)
  // Each piece starts where the widths before it end: 0, 55, 74, 147 and 166 for txt1.
  const startOf = (i: number) => widths.slice(0, i).reduce((sum, w) => sum + w, 0)
  const boxes = fields.map(([field, words], i) => line(field, words, startOf(i), widths[i], { size, h: 26, color: field ? 'accent' : color }))
  return part(name, { y, w: W - WORDS, h: 26 }, ...boxes)
}

const KnowFiveUI = screen(
  { opaque: false, touch: false, transitions: { t0: fade(0, 1, 0.25) } },
  part(
    'ui',
    { at: 'bottom', x: -74, y: -70, w: W, h: H, transitions: Object.fromEntries(ELEMENTS.map(({ id }) => [`t${id}`, reveal(id)])) },
    plate({ w: W, h: H }),
    ...ELEMENTS.flatMap((element) => [
      link(element.id),
      part(`know${element.id}`, slot(element.id), glow(84, { at: 'center', alpha: 0.9 }, element.light)),
      part(
        `FiveComp${element.id}`,
        { ...slot(element.id), pivot: [0.5, 0.5], transitions: { t0: fade(0.45, 0.45), t1: fade(1, 1) } },
        ...elementBadge(element, BADGE),
      ),
      part(`die${element.id}`, { ...slot(element.id), transitions: { t0: fade(0, 1, 0.2) } }, icon('attack', BADGE, theme.state.down)),
    ]),
    part(
      'knowMC',
      { x: WORDS, y: 5, w: W - WORDS, h: 54, transitions: { t0: fade(0, 1, 0.3) } },
      caption('txt1', 0, ['击倒了', '，下一位', '暴露了'], 'main'),
      caption('txt2', 26, ['五行首尾相接，', '之后是', ''], 'dim'),
    ),
  ),
)

export const items = { KnowFiveUI }
