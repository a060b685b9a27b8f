/** A coffer is full; the escape door is about to open. */

import { ELEMENTS } from '../kit/elements'
import { BY_CENTRE, plate } from '../kit/hud'
import type { Box } from '../kit/index'
import { bare, glow, icon, part, steps, text } from '../kit/index'
import { ARRIVING, edge, notice, pivotFor } from '../kit/notices'

/**
 * One entry of ELEMENTS. Within this file the name hides the browser's own Element type.
 */
type Element = (typeof ELEMENTS)[number]

const STARS = [1, 2, 3]
/**
 * The second key holds the star invisible until 0.1 seconds before it lands; without it the star
 * would fade in slowly from the start. Star 1 lands at 0.25 seconds, star 2 at 0.5 and star 3 at
 * 0.75, the times of the first three labels in opening.
 */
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

const [W, H] = [268, 48]
/**
 * The parts must be called star1 to star3, the names that opening animates. Their centred pivots
 * let them shrink on the spot, at 69, 91 and 113 from the left.
 */
const full = ({ name, light, main }: Element): Box =>
  notice(
    W,
    H,
    { ...pivotFor([640, 300], [928, 246], W, H), transitions: { t0: opening } },
    edge(main, H),
    icon('cofferOpen', 38, `${light} > ${main}`, { at: 'left', x: 18 }),
    text('', `${name}玄关已完全开启`, { style: 'heading', size: 20, x: 68, y: 0, h: 27, color: light }),
    ...STARS.map((star) => part(`star${star}`, { x: 47 + 22 * star, y: 27, w: 18, h: 18, pivot: [0.5, 0.5] }, icon('star', 18, `${light} > ${main}`))),
  )

/**
 * Here 'light' is the name of the glow in boom(), not the element's colour of the same name. The
 * glow grows from 0.3 to 1.6 while it fades out, so nothing is left at the end.
 */
const burst = steps({
  light: [
    [0, { scale: 0.3, alpha: 1 }],
    [0.6, { scale: 1.6, alpha: 0 }],
  ],
})
const boom = ({ light }: Element) => bare(0, 0, { opaque: false, transitions: { t0: burst } }, glow(140, BY_CENTRE, light, 'light'))

// Code puts it under the portraits. It stands lower, between the things to pick up and the buttons at the edge.
const EscapeDoorUI = bare(
  300,
  332,
  { opaque: false },
  part(
    'timeCom',
    { x: 128, y: 260, w: 88, h: 72 },
    plate({ w: 88, h: 72 }),
    text('', '逃生门开启', { style: 'label', size: 16, y: 6, w: 88, h: 24, align: 'center' }),
    text('timeLab', '20', { style: 'label', size: 26, y: 30, w: 88, h: 36, color: 'accent', align: 'center' }),
  ),
)

/**
 * The element's id is part of the key, as in openMc1 and boom1.
 */
export const items = {
  EscapeDoorUI,
  ...Object.fromEntries(
    ELEMENTS.flatMap((element) => [
      [`openMc${element.id}`, full(element)],
      [`boom${element.id}`, boom(element)],
    ]),
  ),
}
