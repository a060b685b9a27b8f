/** The chain of elements, for a new ghost: a downed human gives away the next link. */
import { plate } from '../kit/hud'
import { fade, glow, icon, part, rule, screen, steps, theme } from '../kit/index'
import { ELEMENTS, elementBadge, line } from '../kit/notices'

const [W, H] = [616, 196]
const PITCH = 120
const centreOf = (id: number) => W / 2 + (id - 3) * PITCH
const slot = (id: number) => ({ x: centreOf(id) - 36, y: 20, w: 72, h: 72 })

/** The last link leads back to the first element, below the others. */
function link(id: number) {
  const place = id === 5 ? { x: centreOf(1), y: 100, w: 4 * PITCH } : { x: centreOf(id) + 40, y: 54, w: PITCH - 80 }
  return part(`bar${id}`, { ...place, h: 4, controllers: { c1: ['off', 'lit'] } }, rule(place.w, { h: 4, alpha: 0.6, looks: { c1: { lit: { alpha: 1 } } } }))
}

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

const caption = (name: string, y: number, [before, between, after]: string[], size: number, color: string) => {
  const widths = [before.length, 1, between.length, 1, after.length].map((count) => count * size + 4)
  const left = (W - widths.reduce((sum, w) => sum + w)) / 2
  const fields = [
    ['', before],
    ['daoTxt', ''],
    ['', between],
    ['baoTxt', ''],
    ['', after],
  ]
  return part(
    name,
    { y, w: W, h: 40 },
    ...fields.map(([field, words], i) =>
      line(
        field,
        words,
        widths.slice(0, i).reduce((sum, w) => sum + w, left),
        widths[i],
        { size, color: field ? 'accent' : color },
      ),
    ),
  )
}

const KnowFiveUI = screen(
  { opaque: false, touch: false, transitions: { t0: fade(0, 1, 0.25) } },
  part(
    'ui',
    { at: 'top', y: 298, w: W, h: H, transitions: Object.fromEntries(ELEMENTS.map(({ id }) => [`t${id}`, reveal(id)])) },
    plate({ w: W, h: H }),
    ...ELEMENTS.flatMap((element) => [
      link(element.id),
      part(`know${element.id}`, slot(element.id), glow(170, { at: 'center', alpha: 0.9 }, element.light)),
      part(
        `FiveComp${element.id}`,
        { ...slot(element.id), pivot: [0.5, 0.5], transitions: { t0: fade(0.45, 0.45), t1: fade(1, 1) } },
        ...elementBadge(element, 72),
      ),
      part(`die${element.id}`, slot(element.id), icon('attack', 72, theme.state.down)),
    ]),
    part(
      'knowMC',
      { y: 112, w: W, h: 76, transitions: { t0: fade(0, 1, 0.3) } },
      caption('txt1', 0, ['击倒了', '，下一位', '暴露了'], 26, 'main'),
      caption('txt2', 36, ['五行首尾相接，', '之后是', '。'], 20, 'dim'),
    ),
  ),
)

export const items = { KnowFiveUI }
