/** The book that opens after every treasure draw, and the star lantern that rises from it. */

import { star } from '../kit/figureShapes'
import type { Box } from '../kit/index'
import { drawing, face, glow, part, picture, steps, theme } from '../kit/index'
import { box, disc, path, softDisc } from '../kit/svg'
import { accents, mix } from '../kit/theme'

const { brass, lamp, paper, seal } = theme
export const BOOK_STAGE = { w: 720, h: 560 }
/**
 * The book's middle on the stage, at 360 and 330. Everything that `centred` places without a
 * height of its own starts from there.
 */
const [MIDDLE, GROUND] = [BOOK_STAGE.w / 2, 330]
/** Of a page. The spine is the left edge of the right page. */
const PAGE = { w: 206, h: 276 }
/**
 * Wider than the stage of 720, so the rays reach 90 beyond it on either side.
 */
const RAYS = 900

const violet = (dark: number) => mix(accents.violet, theme.night[1], dark)
const leather = `${violet(0.28)} > ${violet(0.62)}`

/**
 * The radii alternate from tip to notch: eight of them make a star of four thin points, and the
 * ten in `five` make five broader ones.
 */
const spark = (x: number, y: number, size: number) => star(x, y, size, [1, 0.22, 1, 0.22, 1, 0.22, 1, 0.22])
const five = (x: number, y: number, size: number) => star(x, y, size, [1, 0.5, 1, 0.5, 1, 0.5, 1, 0.5, 1, 0.5])

function cover() {
  const { w, h } = PAGE
  // The signs turn the triangle inwards from whichever corner it is given: at (206, 0) it runs 38
  // to the left and 38 down. Its tip is square, so the clip below trims it to the cover's
  // rounding.
  const corner = (x: number, y: number) => path(`M${x} ${y}h${x ? -38 : 38}L${x} ${y + (y ? -38 : 38)}Z`, `${brass[0]} > ${brass[2]}`)
  const inside = [
    box(0, 0, w, h, 10, leather, { line: `${brass[1]} > ${brass[3]}`, width: 3 }),
    box(0, 0, 20, h, 8, violet(0.7)),
    box(32, 16, w - 48, h - 32, 8, 'none', { line: brass[1], width: 2, lineAlpha: 0.7 }),
    `<clipPath id="sheet"><rect width="${w}" height="${h}" rx="10"/></clipPath><g clip-path="url(#sheet)">${[corner(w, 0), corner(w, h)].join('')}</g>`,
    disc(w / 2 + 8, h / 2, 54, violet(0.6), { line: `${brass[0]} > ${brass[2]}`, width: 4 }),
    path(five(w / 2 + 8, h / 2 + 2, 40), `${lamp[0]} > ${lamp[2]}`),
  ]
  return drawing(w, h, inside.join(''), { name: 'book.cover' })
}

/** A page with a star chart on the leather behind it; `isLeft`: the spine is at its right. */
function page(isLeft: boolean) {
  const { w, h } = PAGE
  // The order counts: the line of the chart runs through the places as listed, and every other
  // star is smaller.
  const places = [
    [48, 58],
    [92, 92],
    [146, 70],
    [128, 142],
    [72, 168],
    [150, 214],
  ]
  const chart = [
    path(`M${places.map((place) => place.join(' ')).join('L')}`, 'none', { line: brass[1], width: 1.5, lineAlpha: 0.7 }),
    ...places.map(([x, y], i) => path(spark(x, y, i % 2 ? 9 : 13), brass[2])),
  ]
  // The shadow of the fold is strongest at the spine, x = 0, and is gone after 16 % of the width,
  // about 33 units.
  const fold = `<linearGradient id="fold"><stop stop-color="${brass[3]}" stop-opacity="0.55"/><stop offset="0.16" stop-color="${brass[3]}" stop-opacity="0"/></linearGradient>`
  const sheet = [
    box(0, 0, w, h, 10, leather, { line: `${brass[1]} > ${brass[3]}`, width: 3 }),
    path(`M0 12Q${w / 2} 0 ${w - 10} 10V${h - 10}Q${w / 2} ${h - 20} 0 ${h - 8}Z`, `${paper[0]} > ${paper[2]}`),
    ...chart,
    `${fold}<rect y="10" width="${w}" height="${h - 20}" fill="url(#fold)"/>`,
  ].join('')
  // The sheet is drawn with its spine at x = 0. The transform turns x into 206 - x, which brings
  // the spine to the right edge. The two drawings differ, so the name carries `isLeft`.
  return drawing(w, h, isLeft ? `<g transform="translate(${w} 0) scale(-1 1)">${sheet}</g>` : sheet, { name: `book.page.${isLeft}` })
}

function lantern() {
  const edge = { line: brass[2], width: 4, more: 'stroke-linejoin="round"' }
  const ribs = [0, 1, 2, 3, 4].map((i) => {
    // Subtracting a quarter turn makes the first rib point straight up, since y grows downwards: i
    // = 0 ends at (100, 28).
    const angle = (2 * Math.PI * i) / 5 - Math.PI / 2
    return path(`M100 100L${(100 + 72 * Math.cos(angle)).toFixed(1)} ${(100 + 72 * Math.sin(angle)).toFixed(1)}`, 'none', {
      line: lamp[2],
      width: 2,
      lineAlpha: 0.6,
    })
  })
  // Later shapes cover earlier ones: the stalk starts at y 130, behind the star, and the soft
  // light lies over the ribs.
  const inside = [
    path('M100 130V172', 'none', { line: brass[3], width: 5 }),
    path('M92 170H108L112 198H88Z', `${seal[0]} > ${seal[1]}`),
    path(five(100, 100, 78), `${lamp[0]} > ${lamp[2]}`, edge),
    ...ribs,
    softDisc(100, 100, 52, 52, '#FFFDF0', 0.95),
  ]
  return drawing(200, 200, inside.join(''), { name: 'star.lantern' })
}

function rays() {
  const half = RAYS / 2
  const light = `<radialGradient id="ray" gradientUnits="userSpaceOnUse" cx="${half}" cy="${half}" r="${half}"><stop stop-color="${lamp[0]}" stop-opacity="0.75"/><stop offset="1" stop-color="${lamp[1]}" stop-opacity="0"/></radialGradient>`
  const wedges = Array.from({ length: 14 }, (_, i) => {
    // A fourteenth of a turn is about 25.7 degrees. Even wedges fill half of it and odd ones 0.3,
    // about 12.9 and 7.7 degrees, so broad and narrow rays alternate with gaps between.
    const [from, to] = [i, i + (i % 2 ? 0.3 : 0.5)].map((turn) => (turn * 2 * Math.PI) / 14)
    const end = (angle: number) => `${(half + half * Math.cos(angle)).toFixed(1)} ${(half + half * Math.sin(angle)).toFixed(1)}`
    return `M${half} ${half}L${end(from)}L${end(to)}Z`
  })
  return drawing(RAYS, RAYS, `${light}<path d="${wedges.join('')}" fill="url(#ray)"/>`, { name: 'book.rays', density: 0.5, painted: true })
}

/**
 * With the pivot in the middle, scaling and turning leave the centre where it is: `centred(60)`
 * lies at (330, 300) around (360, 330). The cast keeps a pair, as a plain array would widen to
 * `number[]`.
 */
const centred = (size: number, y = GROUND) => ({ x: MIDDLE - size / 2, y: y - size / 2, pivot: [0.5, 0.5] as [number, number] })

/** Where the sparks fly to, from the middle of the book. */
const FLIGHTS = [
  [-270, -150],
  [-180, -250],
  [-90, -200],
  [80, -260],
  [170, -190],
  [280, -170],
  [-300, 10],
  [310, 0],
]
const sparkFace = drawing(60, 60, path(spark(30, 30, 29), '#FFFDF4 > #FFCB62'), { name: 'book.spark' })

/** When the book begins to open, when it lies open, when the lantern bursts into light, and the end. */
const [OPENS, OPEN, BURSTS, END] = [0.55, 0.85, 1.35, 1.6]
/**
 * At 0.7 the cover has shrunk to nothing and the left page begins to grow. Both hinge on this
 * moment, which makes them look like one leaf turning.
 */
const HALFWAY = (OPENS + OPEN) / 2

/**
 * The keys are names of boxes in `bookStage`, with a path for those inside the book, and x and y
 * are offsets from where they are placed. The closed book starts 103 to the left, so that its
 * cover, the right half, stands in the middle. The left page moves left by as much as it widens,
 * which holds its edge at the spine. The book's alpha is stated again at `BURSTS`; without that
 * step it would fade from 0.2 on.
 */
export const opening = steps({
  book: [
    [0, { scale: 0.5, alpha: 0, turn: 0, x: -PAGE.w / 2 }],
    [0.2, { scale: 1, alpha: 1, turn: 0, ease: 'backOut' }],
    [0.3, { turn: -5 }],
    [0.4, { turn: 5 }],
    [0.47, { turn: -3 }],
    [OPENS, { turn: 0, x: -PAGE.w / 2 }],
    [OPEN, { x: 0 }],
    [BURSTS, { alpha: 1 }],
    [END, { alpha: 0.2 }],
  ],
  'book/cover': [
    [0, { w: PAGE.w, h: PAGE.h }],
    [OPENS, { w: PAGE.w, h: PAGE.h }],
    [HALFWAY, { w: 0, h: PAGE.h, ease: 'quadIn' }],
  ],
  'book/left': [
    [0, { w: 0, h: PAGE.h, x: 0 }],
    [HALFWAY, { w: 0, h: PAGE.h, x: 0 }],
    [OPEN, { w: PAGE.w, h: PAGE.h, x: -PAGE.w }],
  ],
  light: [
    [0, { scale: 0.2, alpha: 0 }],
    [OPENS, { scale: 0.7, alpha: 0.5 }],
    [OPEN, { scale: 1.3, alpha: 0.9 }],
  ],
  rays: [
    [0, { scale: 0.2, alpha: 0, turn: 0 }],
    [HALFWAY, { scale: 0.2, alpha: 0, turn: 0 }],
    [OPEN + 0.15, { scale: 1, alpha: 0.9 }],
    [END, { scale: 1.2, turn: 36, ease: 'linear' }],
  ],
  lantern: [
    [0, { scale: 0.1, alpha: 0, y: 0 }],
    [HALFWAY, { scale: 0.1, alpha: 0, y: 0 }],
    [HALFWAY + 0.1, { alpha: 1 }],
    [BURSTS - 0.1, { scale: 1, y: -150, ease: 'backOut' }],
    [END, { scale: 1.5 }],
  ],
  flash: [
    [0, { scale: 0.4, alpha: 0 }],
    [BURSTS - 0.05, { scale: 0.4, alpha: 0 }],
    [END, { scale: 2.2, alpha: 1, ease: 'quadIn' }],
  ],
  ...Object.fromEntries(
    FLIGHTS.map(([x, y], i) => {
      // Each spark leaves 0.03 after the one before. The last, i = 7, starts at 0.91 and is gone
      // at 1.46, before the end at 1.6. The steps between name no x or y, so the flight runs
      // evenly through them.
      const start = HALFWAY + 0.03 * i
      return [
        `spark${i}`,
        [
          [0, { scale: 0.2, alpha: 0, x: 0, y: 0 }],
          [start, { scale: 0.2, alpha: 0, x: 0, y: 0 }],
          [start + 0.1, { alpha: 1 }],
          [start + 0.3, { scale: 1.1 }],
          [start + 0.55, { x, y, alpha: 0, scale: 0.4 }],
        ],
      ]
    }),
  ),
})

/**
 * Order is depth: rays and glow lie behind the book, sparks over it, and the lantern over the
 * flash. Rays and flash are centred 150 above the ground because the lantern rises by 150; change
 * the three together. Both pages and the cover start at the spine, x = 206 within the book, and
 * the opening moves the left one out.
 */
export const bookStage = (): Box[] => [
  picture('rays', rays(), centred(RAYS, GROUND - 150)),
  glow(480, centred(480), lamp[1], 'light'),
  part(
    'book',
    { x: MIDDLE - PAGE.w, y: GROUND - PAGE.h / 2, w: 2 * PAGE.w, h: PAGE.h, pivot: [0.5, 0.5], opaque: false },
    face(page(false), { x: PAGE.w }),
    picture('left', page(true), { x: PAGE.w }),
    picture('cover', cover(), { x: PAGE.w }),
  ),
  ...FLIGHTS.map((_, i) => picture(`spark${i}`, sparkFace, centred(60))),
  glow(480, { ...centred(480, GROUND - 150), alpha: 0 }, lamp[0], 'flash'),
  picture('lantern', lantern(), centred(200)),
]
