/** The scrolls of the five humans and of the ghost. */
import { anybody } from '#content/skinLooks'
import type { Box } from '../kit/index'
import { bare, figure, holder, part, rule, steps, text, use } from '../kit/index'
import { ownEdge, readyMark, SEAT_CONTROLLERS, scroll } from '../kit/loading'

/**
 * The two widths are also what the loading screen uses to place the seats and to hang the string.
 */
export const SEAT = { human: 176, ghost: 216, h: 464 }
const { h } = SEAT
/**
 * The baseline of the figures. The holder for a skin ends 16 lower, while the dimmed figure of an
 * empty seat stands right on it.
 */
const FEET = 322
const ACCENTS = ['ember', 'lake', 'jade', 'plum', 'violet'] as const
/**
 * Shared by the human's text part and the ghost's seat, because words and painting refer to these
 * controllers. Both add a c1 with pages of their own.
 */
const WORDS = { ...SEAT_CONTROLLERS, vip: ['no', 'yes'], showC: ['none', 'dan', 'free'], paintC: ['no', 'yes'] }

/** Skins hold their lamp to the right, so their figures stand a little left of the middle. */
function stage(w: number, scale: number): Box[] {
  // The pivot is the middle of the lower edge and serves as the anchor, so a scale of 0.8 or 1
  // changes the size without lifting the feet.
  return [holder('flowBox', w, h), holder('box', 320, 268, { x: w / 2 - 16, y: FEET + 16, scale, pivot: [0.5, 1, 1] })]
}

const title = (w: number) => holder('titleIcon', 48, 48, { x: w - 54, y: 320 })

function words(w: number): Box[] {
  // The rank holder is shown on two pages of showC, dan and free, and stays hidden on none.
  return [
    holder('namePos', w, 48, { x: w / 2, y: 48, scale: 1.1, pivot: [0.5, 0.5, 1] }),
    holder('vipIcon', 56, 44, { x: 8, y: 334, scale: 0.8, show: { vip: 'yes' } }),
    holder('danPos', 96, 96, { x: 10, y: 411, scale: 0.5, show: { showC: ['dan', 'free'] } }),
    rule(w - 32, { x: 16, y: 408 }),
  ]
}

/** Hangs behind the figure, and leaves the rod and the edges of the seat's own scroll free. The picture is as wide as the seat is high. */
const painting = (w: number) =>
  part('', { x: 7, y: 16, w: w - 14, h: h - 24, clip: true, opaque: false, show: { paintC: 'yes' } }, holder('paintIcon', h, h, { x: (w - h) / 2 - 7, y: -16 }))

const name = (w: number) => text('nameTxt', '', { style: 'label', size: 22, x: 8, y: 370, w: w - 16, align: 'center' })

/**
 * The drop is the starting offset in y: fadeIn(16) rises by 16 while it appears, fadeIn() just
 * fades.
 */
const fadeIn = (drop = 0): [number, { alpha: number; y: number }][] => [
  [0, { alpha: 0, y: drop }],
  [0.3, { alpha: 1, y: 0 }],
]

/**
 * The name and the matching text share the same line at y 370, so c1 must show one or the other.
 * The root isn't opaque, since it lies over the scroll of LoadImgItem.
 */
export const LoadTxtItem = bare(
  SEAT.human,
  h,
  { opaque: false, controllers: { ...WORDS, c1: ['shown', 'matching'] } },
  painting(SEAT.human),
  part('', { w: SEAT.human, h, opaque: false, show: { c1: 'shown' } }, name(SEAT.human)),
  text('', '匹配中', { style: 'label', size: 22, color: 'dim', y: 370, w: SEAT.human, align: 'center', show: { c1: 'matching' } }),
  ...words(SEAT.human),
  ...readyMark(72, 422),
  ownEdge(SEAT.human, h),
)

/**
 * Five scrolls lie on top of each other and bgC shows the one with its accent. The figure comes
 * last and is clipped to the seat. The transition's keys must match the names of the two children
 * it moves.
 */
export const LoadImgItem = bare(
  SEAT.human,
  h,
  { controllers: { isEmpty: ['empty', 'filled'] }, transitions: { t0: steps({ roleCom: fadeIn(16), loadTxtItem: fadeIn() }) } },
  part('bgCom', { w: SEAT.human, h, controllers: { bgC: [...ACCENTS] } }, ...ACCENTS.map((accent) => scroll(SEAT.human, h, accent, { show: { bgC: accent } }))),
  part(
    '',
    { w: SEAT.human, h, alpha: 0.5, show: { isEmpty: 'empty' } },
    figure(anybody, 0.7, { x: SEAT.human / 2, y: FEET }, { lit: false, without: ['pole', 'lamp', 'crest'] }),
  ),
  // It holds the painting, too, so it lies behind the figure.
  use('loadTxtItem', 'LoadTxtItem'),
  part('roleCom', { w: SEAT.human, h, clip: true }, ...stage(SEAT.human, 0.8), title(SEAT.human)),
)

/**
 * The question mark is gone after 0.2 seconds, shortly before the ghost has fully risen into place
 * at 0.3.
 */
const arrival = steps({
  loadCom: fadeIn(16),
  matchCom: [
    [0, { alpha: 1 }],
    [0.2, { alpha: 0 }],
  ],
})

/**
 * Unlike a human's seat, this one has a fixed accent and holds its texts itself. The name comes
 * after both matchCom and loadCom, so it is drawn above them and takes no part in the transition.
 */
export const GhostItem = bare(
  SEAT.ghost,
  h,
  { controllers: { ...WORDS, c1: ['empty', 'taken', 'matching'] }, transitions: { t0: arrival } },
  scroll(SEAT.ghost, h, 'moon'),
  painting(SEAT.ghost),
  part('matchCom', { w: SEAT.ghost, h }, text('', '？', { style: 'title', size: 96, color: 'main', x: 24, y: 112, w: SEAT.ghost, align: 'center' })),
  part('loadCom', { w: SEAT.ghost, h, clip: true }, part('box', { w: SEAT.ghost, h, opaque: false }, ...stage(SEAT.ghost, 1)), title(SEAT.ghost)),
  name(SEAT.ghost),
  ...words(SEAT.ghost),
  ...readyMark(84, 422),
  ownEdge(SEAT.ghost, h),
)
