/** A coffer is full; the escape door is about to open. */
import { BY_CENTRE, plate } from '../kit/hud'
import type { Box } from '../kit/index'
import { bare, glow, icon, part, steps, text } from '../kit/index'
import { ARRIVING, ELEMENTS, line, notice } from '../kit/notices'

type Element = (typeof ELEMENTS)[number]

const STARS = [1, 2, 3]
const landing = (star: number): typeof ARRIVING => [
  [0, { alpha: 0 }],
  [0.25 * star - 0.1, { alpha: 0, scale: 2.2 }],
  [0.25 * star, { alpha: 1, scale: 1 }],
]
/** The code plays a sound at each label. */
const opening = steps(
  { '': [...ARRIVING, [1.1, { alpha: 1 }]], ...Object.fromEntries(STARS.map((star) => [`star${star}`, landing(star)])) },
  { 1: 0.25, 2: 0.5, 3: 0.75, 4: 1 },
)

const full = ({ name, light, main }: Element): Box =>
  notice(
    420,
    112,
    { transitions: { t0: opening } },
    glow(112, { at: 'left', x: 12, alpha: 0.7 }, main),
    icon('cofferOpen', 76, `${light} > ${main}`, { at: 'left', x: 30 }),
    text('', `${name}玄关已完全开启`, { style: 'dialog', size: 30, x: 136, y: 12, color: light }),
    ...STARS.map((star) => part(`star${star}`, { x: 146 + 44 * star, y: 62, w: 36, h: 36, pivot: [0.5, 0.5] }, icon('star', 36, `${light} > ${main}`))),
  )

const burst = steps({
  light: [
    [0, { scale: 0.3, alpha: 1 }],
    [0.6, { scale: 1.6, alpha: 0 }],
  ],
})
const boom = ({ light }: Element) => bare(0, 0, { opaque: false, transitions: { t0: burst } }, glow(140, BY_CENTRE, light, 'light'))

// The upper half is empty, because it lies under the portraits.
const EscapeDoorUI = bare(
  220,
  72,
  {},
  plate({ y: 36, w: 212, h: 36 }),
  part(
    'timeCom',
    { y: 36, w: 212, h: 36 },
    line('', '逃生门即将开启', 14, 144, { size: 20, h: 36 }),
    line('timeLab', '20', 162, 40, { h: 36, color: 'accent', align: 'center' }),
  ),
)

export const items = {
  EscapeDoorUI,
  ...Object.fromEntries(
    ELEMENTS.flatMap((element) => [
      [`openMc${element.id}`, full(element)],
      [`boom${element.id}`, boom(element)],
    ]),
  ),
}
