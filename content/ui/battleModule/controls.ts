/** The action panels of human and ghost, and their buttons. */

import { ELEMENTS, elementBadge } from '../kit/elements'
import type { DiscStyle } from '../kit/hud'
import { hudDisc, hudText, hudWell, plate } from '../kit/hud'
import type { Box, Part, Place } from '../kit/index'
import { bare, clip, drawing, face, glow, holder, icon, loader, movie, part, picture, slip, steps, text, theme, use } from '../kit/index'
import type { Steps } from '../kit/motion'
import { box, disc, path } from '../kit/svg'

const { night, brass, lamp, camp, words, ink } = theme
const MIDDLE: Place = { at: 'center' }
/**
 * The pivot is the middle, so an item that is scaled keeps its centre. `ringOf` and `around`
 * depend on this.
 */
const TURNS: Place = { pivot: [0.5, 0.5] }
/** Buttons that appear and disappear have this scale at rest, and shrink to 1 while they are pressed. */
const SCALE_AT_REST = 1.2
const BUTTON: Part = { as: 'button', options: { sound: '' }, ...TURNS }
/**
 * For parts that lie over something that can be pressed: touches pass on to what is below.
 */
const LOOK_ONLY: Part = { opaque: false, touch: false }

/**
 * `Parameters<typeof disc>[4]` is the type of the fifth parameter of `disc`, so the stroke options
 * here follow any change made there.
 */
const round = (size: number, fill: string, stroke: Parameters<typeof disc>[4] = {}) => drawing(size, size, disc(size / 2, size / 2, size / 2, fill, stroke))
/**
 * `alpha` applies to fill and line alike, so the empty key frame fades evenly at 0.6.
 */
const square = (fill: string, line: string, alpha = 1) => drawing(64, 64, box(0, 0, 64, 64, 14, fill, { line, width: 2.5, alpha, lineAlpha: alpha }))
/**
 * Smaller than its disc by 6, which leaves a rim of 3 uncovered. `place` is spread last; an alpha
 * given there multiplies with the 0.62 of the drawing, so 0.5 gives about 0.31.
 */
const shade = (size: number, place: Place) => face(round(size - 6, night[0], { alpha: 0.62 }), { ...MIDDLE, ...place })
/**
 * The component that spreads these has to declare `forbid` with at least two pages. The cross
 * grows with the disc: 112 gives 62, 80 gives 44.
 */
const barred = (size: number) => [
  shade(size, { show: { forbid: 1 } }),
  icon('cancel', Math.round(size * 0.55), words.danger, { ...MIDDLE, show: { forbid: 1 } }),
]
const countdown = (name: string, size = 30) => hudText(name, '', { ...MIDDLE, w: 72, h: 44, size, align: 'center' })
/**
 * The offset of 19 pushes the word below the button's bottom edge. It needs a controller
 * `spaceCtrl` in the component around it.
 */
const spaceHint = () => hudText('', '空格', { at: 'bottom', y: 19, size: 16, color: 'dim', show: { spaceCtrl: 1 } })
/**
 * Two keyframes for one target: `from` at 0 and `to` after `seconds`. Both should name the same
 * properties; one named only in `to` changes without a starting value, as `visible` does in
 * OFFERS.
 */
const change = (child: string, seconds: number, from: object, to: object) =>
  steps({
    [child]: [
      [0, from],
      [seconds, to],
    ],
  })

/**
 * The last step brings the scale back to 1 while the alpha is already 0, so the jump isn't seen
 * and the ring is at its resting size again. `satisfies` checks the shape against Steps without
 * giving up the narrower type.
 */
const WIDENS = [
  [0, { scale: 1, alpha: 1 }],
  [0.35, { scale: 1.4, alpha: 0 }],
  [0.36, { scale: 1 }],
] satisfies Steps

/** A ring that widens and fades; invisible at rest. */
const ripple = (name: string, size: number, color: string = lamp[0], place: Place = {}) =>
  part(
    name,
    {
      ...MIDDLE,
      ...TURNS,
      ...LOOK_ONLY,
      ...place,
      w: size,
      h: size,
      alpha: 0,
      transitions: { t0: steps({ '': WIDENS }) },
    },
    face(round(size, 'none', { line: color, width: 4 })),
  )

/**
 * Returns two boxes to be spread into a component that declares `num`; both show on page 1. The
 * text is 40 wide and starts 6 to the left of the disc of 28, so both share the middle x + 14.
 */
function count(x: number, y: number): Box[] {
  const show = { num: 1 }
  return [hudDisc(28, 'night', { x, y, show }), hudText('useCntTxt', '', { x: x - 6, y, w: 40, h: 27, align: 'center', show, ...TURNS })]
}

// --- rings

const circleBar = (color: string, low = color, isClockwise = true) =>
  bare(
    80,
    80,
    { opaque: false, controllers: { c1: ['normal', 'recovering'] } },
    picture('img', round(80, 'none', { line: '#FFFFFF', width: 4.5 }), {
      ...TURNS,
      mirrored: !isClockwise,
      fill: 'radial',
      looks: { c1: { normal: { color }, recovering: { color: low } } },
    }),
    picture('light', drawing(80, 80, disc(40, 2.6, 2.6, '#FFFFFF')), { ...TURNS, optional: true }),
  )
/**
 * This ring passes a second colour and so changes on the page `recovering`. For the plain calls
 * below, `low` falls back to `color` and both pages look the same.
 */
const GreenCircleBar = circleBar(words.good, theme.state.down)
const BlueCircleBar = circleBar(camp.ghost)
const YellowCircleBar = circleBar(lamp[1])
const PurpleCircleBar = circleBar(theme.element.earth[1])
/**
 * The third argument mirrors the picture, so the radial fill runs the other way round than in the
 * circle bars. The colour is repeated only to reach that argument.
 */
const GreenSkillRing = circleBar(words.good, words.good, false)
const BlueSkillRing = circleBar(camp.ghost, camp.ghost, false)
/**
 * All rings are drawn 80 wide, hence the division: 102 gives a scale of 1.275. A change to the
 * size in `circleBar` has to be made here too. The ring takes no touches, so the button under it
 * stays usable.
 */
const ringOf = (name: string, item: Box, size: number) => use(name, item, { ...MIDDLE, ...TURNS, scale: size / 80, touch: false })

// --- what is in reach

type ButtonAction = [sign: string, word: string]

/** One page for each action. `size` is the size on the screen. An amber one goes out while something is missing for the action. */
function actionButton(size: number, style: 'amber' | 'night', actions: (ButtonAction | null)[], details: Part = {}, ...boxes: Box[]): Box {
  // Divides out the resting scale and rounds to an even number, so that half of it is whole: 96
  // gives 80, and 80 gives 66, which shows at 79.2. The `shade(66)` passed by the two night
  // buttons depends on this result. Inside this function the name hides the imported `face`.
  const face = 2 * Math.round(size / SCALE_AT_REST / 2)
  // A width in `details` makes the button larger than its disc: OpenBoxBtn asks for 96 around a
  // disc of 80, so 8 more on each side take touches.
  const side = details.w ?? face
  // Each entry is a disc, the colour of what lies on it, and the condition under which both show.
  // Night has one entry without a condition. Amber has two, one for each page of `lit`, and every
  // action is drawn once for each entry: OpenBoxBtn gets 2 discs and 8 pairs of icon and word, of
  // which one pair shows.
  const looks: [DiscStyle, string, Place['show']][] =
    style === 'night'
      ? [['night', brass[0], {}]]
      : [
          ['amber', theme.inkOnLamp, { lit: 'yes' }],
          ['barred', words.off, { lit: 'no' }],
        ]
  // `details` comes before `controllers` and `transitions`, so its controllers are merged in by
  // hand, while a transition given there would be replaced. `c1` gets one page for each entry of
  // `actions`, and an empty entry still counts. `clickMc` comes last and so lies on top.
  return bare(
    side,
    side,
    {
      ...BUTTON,
      ...details,
      controllers: { c1: actions.length, ...(style === 'amber' && { lit: ['yes', 'no'] }), ...details.controllers },
      transitions: { t0: change('', 0.15, { alpha: 0 }, { alpha: 1 }) },
    },
    ...(style === 'night' ? [] : [glow(face * 1.7, { ...MIDDLE, alpha: 0.55, touch: false, show: { lit: 'yes' } }, lamp[2])]),
    ...looks.flatMap(([disc, color, show]) => [
      hudDisc(face, disc, { ...MIDDLE, show }),
      ...actions.flatMap((action, c1) =>
        action
          ? [
              icon(action[0], Math.round(face * 0.42), color, { ...MIDDLE, y: -face * 0.16, show: { ...show, c1 } }),
              text('', action[1], { style: 'heading', size: face > 70 ? 18 : 16, color, ...MIDDLE, y: face * 0.22, show: { ...show, c1 } }),
            ]
          : [],
      ),
    ]),
    ...boxes,
    ripple('clickMc', face),
  )
}

/**
 * The position in the list is the page of `c1`, so new actions belong at the end. Pages 0 and 1
 * share a word and differ only in the icon.
 */
const OpenBoxBtn = actionButton(
  96,
  'amber',
  [
    ['search', '搜索'],
    ['keyRing', '搜索'],
    ['key', '开启'],
    ['relight', '救援'],
  ],
  { w: 96 },
)
/**
 * The extra boxes come after the discs and icons: the shade darkens the whole face while the
 * button is disabled, and the countdown stays readable above it.
 */
const OperationBtn = actionButton(
  80,
  'night',
  [
    ['enter', '开门'],
    ['door', '关门'],
    ['boat', '上浮'],
    ['water', '下潜'],
  ],
  {},
  shade(66, { show: { button: 'disabled' } }),
  countdown('title', 24),
)
/**
 * The nulls hold places 1, 2, 7 and 8, so that later actions keep their page: 'food' is 9 and
 * 'exit' is 13. Removing one would shift all that follow. On such a page only the bare disc shows.
 * `forbid` joins `c1` among the controllers and drives the shade here.
 */
const CommOperationBtn = actionButton(
  80,
  'night',
  [
    ['trap', '拆除'],
    null,
    null,
    ['altar', '祭拜'],
    ['chat', '交谈'],
    ['lamp', '点亮'],
    ['lamp', '熄灭'],
    null,
    null,
    ['food', '食用'],
    ['candle', '点燃'],
    ['coffin', '开棺'],
    ['statue', '祈愿'],
    ['exit', '逃脱'],
  ],
  { controllers: { forbid: 2 } },
  shade(66, { show: { forbid: 1 } }),
  countdown('cdTxt', 24),
)
/** Red when the turn of the downed human in reach has come; otherwise it says who has to go first. */
const KILL = 74
/**
 * A complete face for one page of `turn`. KillBtn spreads both, and the controller picks the one
 * that shows.
 */
const killFace = (turn: string, style: 'danger' | 'barred', color: string): Box[] => [
  hudDisc(KILL, style, { ...MIDDLE, show: { turn } }),
  icon('kill', 31, color, { ...MIDDLE, y: -12, show: { turn } }),
  text('', '处决', { style: 'heading', size: 18, color, ...MIDDLE, y: 16, show: { turn } }),
]
/**
 * `element` has one page more than there are elements, which leaves room for showing no badge.
 * While waiting, the badge moves from the lower right to x 51, y -25, right behind the words,
 * whose box ends at x 50; together they read as one line above the button.
 */
const KillBtn = bare(
  KILL,
  KILL,
  { ...BUTTON, controllers: { turn: ['due', 'waiting'], element: ELEMENTS.length + 1 }, transitions: { t0: change('', 0.15, { alpha: 0 }, { alpha: 1 }) } },
  glow(KILL * 1.7, { ...MIDDLE, alpha: 0.55, touch: false, show: { turn: 'due' } }, theme.seal[0]),
  ...killFace('due', 'danger', '#FFF4E4'),
  ...killFace('waiting', 'barred', words.off),
  hudText('', '先淘汰', { x: -8, y: -28, w: 58, h: 30, show: { turn: 'waiting' } }),
  ...ELEMENTS.flatMap((element) => elementBadge(element, 24, { x: 54, y: 52, show: { element: element.id }, looks: { turn: { waiting: { x: 51, y: -25 } } } })),
  ripple('clickMc', KILL),
)
/**
 * The disc of 56 sits in a button of 64, so touches count up to 4 beyond its edge.
 */
const RecycleBtn = bare(
  64,
  64,
  { ...BUTTON, transitions: { t0: change('', 0.15, { alpha: 0 }, { alpha: 1 }) } },
  hudDisc(56, 'night', MIDDLE),
  icon('undo', 30, undefined, MIDDLE),
)

/**
 * The glow reaches past the disc, 88 giving about 114, and shows on page 1 of `btnC`, which the
 * component around it has to declare.
 */
const held = (size: number) => glow(size * 1.3, { ...MIDDLE, alpha: 0.6, touch: false, show: { btnC: 1 } })
/**
 * Later boxes lie on top: disc, glow, icon, ring. The ring of 78 stays 5 inside the edge of the
 * disc.
 */
const RunBtn = bare(
  88,
  88,
  { ...BUTTON, controllers: { btnC: 2, spaceCtrl: 2 } },
  hudDisc(88),
  held(88),
  icon('run', 48, undefined, MIDDLE),
  ringOf('circleBar', GreenCircleBar, 78),
  spaceHint(),
)

/**
 * The order of the last boxes matters. The shade for `c1` lies under the ring, which therefore
 * stays bright, while the shade for `forbid` comes after the ring and darkens both.
 */
const BattleGhostAttackCom = bare(
  112,
  112,
  { controllers: { c1: 2, btnC: 2, forbid: 2, spaceCtrl: 2 } },
  hudDisc(112),
  held(112),
  icon('attack', 62, `#E8EEFF > ${camp.ghost}`, MIDDLE),
  shade(112, { show: { c1: 1 } }),
  ringOf('bar', BlueCircleBar, 102),
  ...barred(112),
  spaceHint(),
)

// --- skills and items: a disc below, a box that takes the touches and shows the icon, and these on top

const skillTop = (size: number, state: string) => [
  shade(size, { show: { [state]: 1 } }),
  shade(size, { alpha: 0.5, show: { [state]: 2 } }),
  ...barred(size),
  shade(size, { show: { cancel: 1 } }),
  hudText('', '取消', { ...MIDDLE, size: 22, show: { cancel: 1 } }),
  countdown('cdTxt', size > 100 ? 36 : 30),
  ripple('cdMc', size),
  ripple('startCd', size, night[5]),
]

/**
 * The count disc of 28 at 84, 82 ends at 112, 110, the lower right corner of the frame. The first
 * argument of `skillTop` is the disc's size, the second the controller whose page 1 darkens fully
 * and page 2 lightly.
 */
const BattleHumanSkillItem = bare(
  112,
  110,
  { opaque: false, controllers: { c1: 3, forbid: 2, cancel: 2, num: 2 } },
  ...skillTop(112, 'c1'),
  ringOf('greenMc', GreenSkillRing, 102),
  ...count(84, 82),
)

/**
 * Sets the number of marks and, with one more for none, the pages of `ghostNum`. The 2 in `soul`
 * is the middle index of five marks and has to change along with this number.
 */
const MOST_SOULS = 5
/**
 * Seven frames of the same disc, whose alpha falls from 0.7 to 0.07.
 */
const SoulFlash = movie(20, ...[1, 0.85, 0.7, 0.55, 0.4, 0.25, 0.1].map((alpha) => round(80, camp.ghost, { alpha: alpha * 0.7 })))
/**
 * The marks lie on an arc of radius 40 around the middle of the item, 0.38 radians apart. Mark 2
 * is at the top, at x 51, y 12; mark 0 lands at about 23, 23. Mark `i` shows on the pages from i +
 * 1 up to the most, so mark 3 shows on 4 and 5, and a `ghostNum` of 3 lights marks 0 to 2.
 */
const soul = (i: number) =>
  face(round(12, '#E8EEFF > #A672F2', { line: night[0], width: 1.5 }), {
    x: 51 + 40 * Math.sin((i - 2) * 0.38),
    y: 52 - 40 * Math.cos((i - 2) * 0.38),
    show: { ghostNum: Array.from({ length: MOST_SOULS - i }, (_, more) => i + 1 + more) },
  })

/**
 * The frame is larger than the disc of 80, whose corner is therefore at 17, 18, where the flash is
 * put. The controller `gay` does here what `c1` does in the human item. Both rings share one place
 * and size.
 */
const BattleGhostSkillItem = bare(
  114,
  116,
  { opaque: false, controllers: { gay: 3, forbid: 2, cancel: 2, num: 2, ghostNum: MOST_SOULS + 1 } },
  ...skillTop(80, 'gay'),
  ringOf('blueBar', BlueSkillRing, 72),
  ringOf('greenBar', GreenSkillRing, 72),
  clip('getSoulMc', 'SoulFlash', { x: 17, y: 18, w: 80, h: 80 }),
  ripple('effect', 80, camp.ghost, { optional: true }),
  ...Array.from({ length: MOST_SOULS }, (_, i) => soul(i)),
  ...count(70, 72),
)

/**
 * Goes together with `offer`: the steps address `btnOperation`, which that function creates.
 * Hiding ends with `visible: false`, because a button that is merely transparent could still be
 * touched.
 */
const OFFERS: Part = {
  transitions: {
    showOperationBtn: change('btnOperation', 0.12, { alpha: 0 }, { alpha: 1 }),
    hideOperationBtn: change('btnOperation', 0.12, { alpha: 1 }, { alpha: 0, visible: false }),
  },
}

/**
 * The words come from the page of `ctrlOperationMode` in the component around it: replace on 1,
 * change on 2, discard on 3. Page 0 sets none, so that controller needs four pages.
 */
const offer = (place: Place) =>
  part(
    'btnOperation',
    {
      ...place,
      w: 64,
      h: 30,
      as: 'button',
      options: { sound: '' },
      looks: { ctrlOperationMode: { 1: { text: '替换' }, 2: { text: '变换' }, 3: { text: '丢弃' } } },
    },
    face(drawing(64, 30, box(0, 0, 64, 30, 12, '#EC6A4E > #B5321F', { line: '#FFC3A6', width: 2 }))),
    hudText('title', '', { w: 64, h: 30, align: 'center' }),
  )

/**
 * Shared by the human and the ghost slot, because `slotTop` refers to all three controllers.
 */
const SLOT_PAGES = { gay: 2, num: 2, cancel: 2 }
/**
 * The progress runs from 0 to 1, so a value of 0.25 fills a quarter of the ring. The countdown and
 * the count come after the shades and stay readable on them.
 */
const slotTop = () => [
  shade(80, { show: { gay: 1 } }),
  part(
    'cdProgress',
    { ...MIDDLE, ...LOOK_ONLY, as: 'progress', options: { max: 1, titleType: 'none' }, w: 72, h: 72 },
    picture('bar', round(72, 'none', { line: lamp[1], width: 4 }), { fill: 'radial' }),
  ),
  shade(80, { show: { cancel: 1 } }),
  hudText('', '取消', { ...MIDDLE, size: 22, show: { cancel: 1 } }),
  countdown('cdTxt'),
  ...count(85, 82),
]
/**
 * The frame's middle is 72, 68. The offer is 64 wide and starts at x 40, so it is centred over the
 * lower part of the slot.
 */
const BattleHumanItemComp = bare(
  144,
  136,
  { opaque: false, ...OFFERS, controllers: { ...SLOT_PAGES, ctrlOperationMode: 4 } },
  ...slotTop(),
  offer({ x: 40, y: 74 }),
)
const BattleGhostItemComp = bare(144, 136, { opaque: false, controllers: SLOT_PAGES }, ...slotTop())

// --- keys

const byElement = (name: string, draw: (light: string, main: string, show: Place) => Box[], place: Place = {}) =>
  part(
    name,
    { w: 64, h: 64, opaque: false, controllers: { c1: ELEMENTS.length + 1 }, ...place },
    ...ELEMENTS.flatMap(({ id, light, main }) => draw(light, main, { show: { c1: id } })),
  )
/**
 * Draws a square and a key for every element and lets `c1` of this part pick one. Old and new key
 * are separate parts and so can show different elements at once. The key is moved 4 to the left to
 * make room for `keyWord`.
 */
const keyFace = (name: string) =>
  byElement(name, (light, main, show) => [face(square('#2C396E > #10172F', main), show), icon('key', 40, `${light} > ${main}`, { ...MIDDLE, x: -4, ...show })])
const keyWord = (name: string) => hudText(name, '', { x: 38, y: 36, w: 24, h: 26, size: 18 })
const COMES = [
  [0, { alpha: 0 }],
  [0.25, { alpha: 1 }],
] satisfies Steps

/**
 * The new key lies over the old one. `t0` fades the new key and its words in within 0.25 seconds
 * while the light above them dies away in 0.4, so the old key stays visible until it is covered.
 * The frame `bg` remains when `mc` is hidden. `proComp` has no size of its own; its boxes reach to
 * the left of the slot and above it.
 */
const BattleHumanKeyBagComp = bare(
  64,
  64,
  { opaque: false, ...OFFERS, controllers: { ctrlOperationMode: 4 } },
  part('bg', { w: 64, h: 64, opaque: false }, face(square(night[1], night[5], 0.6)), icon('key', 36, night[5], { ...MIDDLE, alpha: 0.6 })),
  part(
    'mc',
    {
      w: 64,
      h: 64,
      controllers: { zoom: 2 },
      transitions: {
        show: steps({ '': COMES }),
        t0: steps({
          newKeyCom: COMES,
          newTxt: COMES,
          lightComp: [
            [0, { alpha: 1 }],
            [0.4, { alpha: 0 }],
          ],
        }),
      },
    },
    glow(120, { ...MIDDLE, show: { zoom: 1 } }),
    keyFace('oldKeyCom'),
    keyWord('oldTxt'),
    keyFace('newKeyCom'),
    keyWord('newTxt'),
    byElement('lightComp', (light, _, show) => [glow(110, { ...MIDDLE, ...show }, light)], { alpha: 0 }),
  ),
  offer({ x: 0, y: 34 }),
  part(
    'proComp',
    { ...LOOK_ONLY, w: 0, h: 0 },
    plate({ x: -220, y: -96, w: 300, h: 84 }),
    text('fiveTxt', '', { style: 'title', color: 'accent', x: -204, y: -82, w: 48, h: 56 }),
    text('descTxt', '', { size: 18, x: -154, y: -84, w: 164, h: 60, shrink: true }),
    text('numTxt', '', { size: 22, color: 'accent', x: 8, y: -70, w: 36, h: 32, align: 'right' }),
    text('', '3', { size: 22, color: 'accent', x: 44, y: -70, w: 20, h: 32 }),
  ),
)

// --- hints

const tip = drawing(20, 14, path('M0 0H20L10 14Z', theme.paper[2]))
/** The bubble's tip is `x`, `y` away from the place at which the code puts it. */
const bubble = (x: number, y: number, { w, h }: Box) => {
  // The point of the tip, measured inside the component: 30 from the right edge and 12 below the
  // slip. The tip is 14 high, so its upper 2 overlap the slip and no seam shows.
  const end = { x: w - 30, y: h + 12 }
  // The pivot also serves as the anchor and may lie outside the frame. For runPromptUI the end is
  // 150, 40 and the pivot 195/180, -89/40, so the anchor is the point 195, -89. From there the tip
  // is 45 to the left and 129 down, as the arguments say.
  return bare(
    w,
    end.y,
    { pivot: [(end.x - x) / w, (end.y - y) / end.y, 1] },
    slip({ w, h }),
    face(tip, { x: end.x - 10, y: end.y - 14 }),
    text('txt', '', { size: 18, color: ink[0], x: 10, y: 3, w: w - 20, h: h - 6, align: 'center', shrink: true }),
  )
}
const LINE = { w: 240, h: 36 }
/**
 * The slip with a tip belongs to pages 1 and 2, the single line to page 0. The text is one box for
 * both, so its `looks` move it up to y 7 on page 0, into the line of 36.
 */
const [WITH_TIP, WITHOUT] = [{ mousePos: [1, 2] }, { mousePos: 0 }]
/** Like `bubble`; for humans one line without a tip, above the key slots. */
const usePromptUI = bare(
  240,
  118,
  { opaque: false, pivot: [190 / 240, 128 / 118, 1], controllers: { mousePos: 3 } },
  slip({ ...LINE, show: WITHOUT }),
  slip({ y: 42, w: 240, h: 64, show: WITH_TIP }),
  face(tip, { x: 200, y: 104, show: WITH_TIP }),
  text('txt', '', {
    size: 18,
    color: ink[0],
    x: 10,
    y: 45,
    w: 220,
    h: 58,
    align: 'center',
    shrink: true,
    looks: { mousePos: { 0: { y: 7, h: 26 } } },
  }),
)
// One line of words, which fits between the item slots and the buttons below them.
const runPromptUI = bubble(-45, 129, { w: 180, h: 28 })
/**
 * A wrapper without size that places an item of another module, named by its path. It lets touches
 * through to whatever the finger points at.
 */
const HandComEx = bare(0, 0, { opaque: false }, use('finger', 'commui/FingerTip', { touch: false }))

/**
 * The red disc lies over the night one and covers it on page 1, so the lower disc needs no
 * condition.
 */
const BattleCancleBtn = bare(
  96,
  96,
  { controllers: { button: 2 } },
  hudDisc(96, 'night', { alpha: 0.85 }),
  hudDisc(96, 'danger', { show: { button: 1 } }),
  icon('cancel', 40, '#FFF4E4', { ...MIDDLE, y: -14 }),
  hudText('', '取消', { ...MIDDLE, y: 22, size: 20 }),
)

// --- the panels

type Centre = [x: number, y: number]

/**
 * Turns a centre into the upper left corner: RunBtn, 88 wide, at 430, 314 starts at 386, 270. The
 * pivot in the middle keeps the centre in place when a scale is added.
 */
const around = ([x, y]: Centre, { w, h }: Box): Place => ({ x: x - w / 2, y: y - h / 2, ...TURNS })
/**
 * `place` is spread last, so a caller can add a scale, a condition or `touch`. The size is the
 * item's own, before scaling.
 */
const put = (name: string, item: Box, centre: Centre, place: Place = {}) => use(name, item, { ...around(centre, item), ...place })
/**
 * Has no controller, unlike `itemGround`, so the disc stays whether or not there is an icon on it.
 */
const ground = (name: string, centre: Centre, size: number) =>
  part(name, { ...LOOK_ONLY, ...around(centre, { w: size, h: size }), w: size, h: size }, hudDisc(size))
/** Its ground is hidden while the slot is empty, which leaves the faint frame below. */
const itemGround = (name: string, centre: Centre, size: number) =>
  part(
    name,
    { ...LOOK_ONLY, ...around(centre, { w: size, h: size }), w: size, h: size, controllers: { isFilled: 2 } },
    hudDisc(size, 'night', { show: { isFilled: 1 } }),
  )
/**
 * The picture takes 66 of every 100 units and is centred: a box of 80 holds one of 52.8 with 13.6
 * around it. The local `icon` is a number and hides the imported function in here.
 */
function iconBox(name: string, centre: Centre, size: number): Box {
  const icon = size * 0.66
  return part(
    name,
    { ...around(centre, { w: size, h: size }), w: size, h: size, opaque: false },
    holder('picture', icon, icon, { x: (size - icon) / 2, y: (size - icon) / 2, optional: true }),
  )
}
/**
 * Page 0 is `playing`, so what carries this disappears for those who watch. HAUNTING does the same
 * for the ghost's panel, whose controller is called `type`.
 */
const PLAYING = { ctrlType: 0 }

/**
 * Ground, icon box and top layer all use this centre, so moving it moves the three together.
 */
const SKILL: Centre = [540, 302]
/**
 * Runs from right to left: index 0 is the slot at 556. The index ends up in the names `itembg0`,
 * `itemIconBox0` and `item0`, so the order can't be changed freely.
 */
const SLOTS: Centre[] = [556, 466, 377, 288].map((x) => [x, 196])

/**
 * The layers of a slot are well, ground, icon box and top, in this order. The tops have `touch:
 * false`, which lets touches reach the icon boxes below. The small item box and its holder share
 * the centre 496, 260, and the scale of 33 / 80 shows the item 33 wide inside a ground of 44.
 */
const HumanControlUI = bare(
  600,
  360,
  { opaque: false, controllers: { ctrlType: ['playing', 'watching'], skillItemBox: 2 } },
  ...SLOTS.map((centre) => hudWell(80, around(centre, { w: 80, h: 80 }))),
  put('runBtn', RunBtn, [430, 314]),
  put('openBoxBtn', OpenBoxBtn, [326, 310], { scale: SCALE_AT_REST, show: PLAYING }),
  put('OperationBtn', OperationBtn, [410, 110], { scale: SCALE_AT_REST, show: PLAYING }),
  put('commOperationBtn', CommOperationBtn, [324, 110], { scale: SCALE_AT_REST, show: PLAYING }),
  ground('skillIconBg', SKILL, 112),
  iconBox('skillIconBox', SKILL, 112),
  ...SLOTS.flatMap((centre, i) => [itemGround(`itembg${i}`, centre, 80), iconBox(`itemIconBox${i}`, centre, 80)]),
  ...SLOTS.map((centre, i) => put(`item${i}`, BattleHumanItemComp, centre, { touch: false })),
  loader('itemBoxLoader', { x: 474, y: 238, w: 44, h: 44, url: 'SkillItemGround', ...TURNS, touch: false, show: { skillItemBox: 1 } }),
  // The code shows the item 80 wide.
  holder('skillItemIconBox', 80, 80, { x: 456, y: 220, ...TURNS, scale: 33 / 80, touch: false, show: { skillItemBox: 1 } }),
  put('skillBtn', BattleHumanSkillItem, SKILL, { touch: false }),
  put('key0', BattleHumanKeyBagComp, [492, 116]),
  put('key1', BattleHumanKeyBagComp, [564, 116]),
  part(
    'btnDrop',
    {
      as: 'check',
      // The code moves it to the screen's edge.
      x: 536,
      y: 14,
      w: 64,
      h: 64,
      show: PLAYING,
      transitions: { t0: change('lit', 0.15, { alpha: 0 }, { alpha: 1 }), t1: change('lit', 0.15, { alpha: 1 }, { alpha: 0 }) },
    },
    face(square('#2C396E > #10172F', brass[2]), { x: 4, y: 4, w: 56, h: 56 }),
    picture('lit', square('#EC6A4E > #B5321F', '#FFC3A6'), { x: 4, y: 4, w: 56, h: 56, alpha: 0 }),
    icon('delete', 30, undefined, MIDDLE),
  ),
  part(
    'mouseRightDropTip',
    { x: 326, y: 14, w: 280, h: 48, pivot: [1, 0.5] },
    plate({ at: 'fill' }),
    text('', '右键点击道具可直接丢弃', { size: 18, at: 'left', x: 16 }),
    icon('cancel', 22, 'dim', { at: 'right', x: -14 }),
  ),
)

/**
 * The index goes into the child names. 0 and 1 form the lower row; 2 to 4 run from right to left
 * at y 196, where GHOST_ITEM continues the row at 108.
 */
const GHOST_SKILLS: Centre[] = [
  [250, 318],
  [160, 318],
  [376, 196],
  [286, 196],
  [197, 196],
]
const GHOST_ITEM: Centre = [108, 196]
/**
 * Shared by `commOperationBtn` and the extra skill, whose boxes come later in the panel and lie
 * above the button.
 */
const GHOST_TOP: Centre = [144, 110]
const HAUNTING = { type: 0 }

/**
 * Attack and run share one centre, and the scale of 112 / 88 makes the run button as wide as the
 * attack one. Neither has a condition here, so which one is seen is left to the code that uses the
 * panel.
 */
const GhostControlUI = bare(
  420,
  360,
  { opaque: false, controllers: { type: ['playing', 'watching'] } },
  put('attackComp', BattleGhostAttackCom, [360, 302]),
  put('runBtn', RunBtn, [360, 302], { scale: 112 / 88 }),
  put('OperationBtn', OperationBtn, [230, 110], { scale: SCALE_AT_REST, show: HAUNTING }),
  put('commOperationBtn', CommOperationBtn, GHOST_TOP, { scale: SCALE_AT_REST, show: HAUNTING }),
  put('tempBtn', RecycleBtn, [301, 116], { optional: true, show: HAUNTING }),
  put('killBtn', KillBtn, [376, 94], { scale: SCALE_AT_REST, show: HAUNTING }),
  ...GHOST_SKILLS.flatMap((centre, i) => [ground(`skillIconBg${i}`, centre, 80), iconBox(`skillIconBox${i}`, centre, 80)]),
  iconBox('skillIconBoxEx0', GHOST_TOP, 80),
  ground('itemBg', GHOST_ITEM, 80),
  iconBox('itemIconBox', GHOST_ITEM, 80),
  put('item', BattleGhostItemComp, GHOST_ITEM, { touch: false }),
  put('skillItemEx0', BattleGhostSkillItem, GHOST_TOP, { touch: false }),
  ...GHOST_SKILLS.map((centre, i) => put(`skillItem${i}`, BattleGhostSkillItem, centre, { touch: false })),
)

// --- in the scene

const SEARCH_LOOKS = { type: ['keys', 'items'], status: ['normal', 'slowed'] }
/**
 * The ring of 80 has its middle at 0, -110, the same as the disc and the icons, and shows 56 wide
 * inside the disc of 64.
 */
const OVER_BOX: Place = { x: -40, y: -150, ...TURNS, scale: 0.7 }
/**
 * The component has no size, so its origin is the place it is put at, and all it draws is centred
 * 110 above that. `type` picks the icon and `status` the ring, independently of each other.
 */
const searchBarUI = bare(
  0,
  0,
  { opaque: false, controllers: SEARCH_LOOKS },
  hudDisc(64, 'night', { x: -32, y: -142 }),
  icon('search', 30, undefined, { x: -15, y: -125, show: { type: 'items' } }),
  icon('key', 30, undefined, { x: -15, y: -125, show: { type: 'keys' } }),
  use('yellowComp', YellowCircleBar, { ...OVER_BOX, show: { status: 'normal' } }),
  use('pipeComp', PurpleCircleBar, { ...OVER_BOX, show: { status: 'slowed' } }),
)

/**
 * Drawn around its origin like the bar above. It appears in 0.2 seconds and goes more slowly, in
 * 0.6.
 */
const DoorLockCom = bare(
  0,
  0,
  { opaque: false, transitions: { t0: change('', 0.2, { alpha: 0 }, { alpha: 1 }), t1: change('', 0.6, { alpha: 1 }, { alpha: 0 }) } },
  hudDisc(56, 'night', { x: -28, y: -28 }),
  picture('img', round(50, 'none', { line: theme.state.down, width: 4 }), { x: -25, y: -25, fill: 'radial' }),
  icon('lock', 28, brass[0], { x: -14, y: -15 }),
)

/**
 * 'SoulFlash' and 'SkillItemGround' are asked for by name in a clip and a loader, so these keys
 * have to match those strings. The ground is 44 wide, like its loader.
 */
export const items = {
  GreenCircleBar,
  BlueCircleBar,
  YellowCircleBar,
  PurpleCircleBar,
  GreenSkillRing,
  BlueSkillRing,
  SoulFlash,
  SkillItemGround: round(44, night[2], { line: brass[2], width: 2 }),
  OpenBoxBtn,
  OperationBtn,
  CommOperationBtn,
  KillBtn,
  RecycleBtn,
  RunBtn,
  BattleGhostAttackCom,
  BattleHumanSkillItem,
  BattleGhostSkillItem,
  BattleHumanItemComp,
  BattleGhostItemComp,
  BattleHumanKeyBagComp,
  usePromptUI,
  runPromptUI,
  HandComEx,
  BattleCancleBtn,
  HumanControlUI,
  GhostControlUI,
  searchBarUI,
  DoorLockCom,
}
