/** What has just happened, in a queue at the top of the screen and in one below the portraits. */

import { ELEMENTS, elementBadge } from '../kit/elements'
import type { Box, Part, Place } from '../kit/index'
import { fade, glow, holder, icon, loader, part, steps, stone, text, theme } from '../kit/index'
import { EDGE_COLORS, edge, line, notice, pivotFor, seat, sentence } from '../kit/notices'
import type { WordStyle } from '../kit/types'

const [W, H] = [244, 56]
/**
 * The usual place of all that the announcement helper builds. Feats and the hint for a fallen
 * player work out their own.
 */
const TOP = pivotFor([640, 180], [468, 8], W, H)
const DOWN = '#F08A72'
/** Where words begin, to the right of a sign or a seat. */
const WORDS = 62

/**
 * Runs from x 19 to 53, which leaves 9 before the words begin.
 */
const sign = (id: string, color = 'accent') => icon(id, 34, color, { at: 'left', x: 19 })
/**
 * Both ends are included: pages(0, 3) gives 0, 1, 2 and 3.
 */
const pages = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i)
/**
 * Has no url, so it stays empty until code gives it one. The fades below address it by its name,
 * and two announcements share this one object.
 */
const banner = loader('bgLoader', { w: W, h: H, fit: 'stretch' })

/** The two lines of an announcement. */
const [UPPER, LOWER]: Place[] = [
  { y: 4, h: 24 },
  { y: 28, h: 24 },
]
/**
 * The style is spread last, so a caller can override size, row or place. Inside a part that
 * already carries the row's place, callers pass only a height and x 0; otherwise the offset would
 * count twice.
 */
const words = (name: string, content: string, row: Place, x: number, w: number, style: WordStyle = {}) =>
  text(name, content, { style: 'label', size: 18, ...row, x, w, ...style })

/**
 * The details come after the usual place and can override it. The edge comes first, before all the
 * boxes.
 */
const announcement = (kind: keyof typeof EDGE_COLORS, details: Part, ...boxes: Box[]) =>
  notice(W, H, { ...TOP, ...details }, edge(EDGE_COLORS[kind], H), ...boxes)

const ghostUseCom = announcement(
  'ghost',
  {},
  sign('ghost', theme.camp.ghost),
  words('', '审判者使用了', UPPER, WORDS, 170),
  part('mcComp', { ...LOWER, x: WORDS, w: 170 }, words('nameTxt', '', { h: 24 }, 0, 170, { color: 'accent' })),
)

/**
 * The cross shrinks from double size while it appears. With 0.3 seconds it can be seen landing;
 * with 0.01 it is there practically at once.
 */
const goingOut = (seconds: number) =>
  steps({
    cross: [
      [0, { alpha: 0, scale: 2 }],
      [seconds, { alpha: 1, scale: 1 }],
    ],
  })
const SLOT = 24
/**
 * Ids start at 1, so element 3 stands at x 64. Five slots take 4 × 32 + 24 = 152, and from x 62
 * they end at 214, inside the width of 244. The cross is laid over the badge with alpha 0 and is
 * seen only once t0 or t1 has played.
 */
const slot = (element: (typeof ELEMENTS)[number]) =>
  part(
    `five${element.id}`,
    { x: 32 * (element.id - 1), w: SLOT, h: SLOT, transitions: { t0: goingOut(0.3), t1: goingOut(0.01) } },
    ...elementBadge(element, SLOT),
    part('cross', { w: SLOT, h: SLOT, pivot: [0.5, 0.5], alpha: 0 }, stone(SLOT, theme.night[0], { alpha: 0.7 }), icon('cancel', SLOT, theme.state.down)),
  )
const outWhoCom = announcement(
  'fall',
  {},
  sign('out', DOWN),
  words('', '有人被淘汰', UPPER, WORDS, 170, { color: 'danger' }),
  part('content', { x: WORDS, y: 28 }, ...ELEMENTS.map(slot)),
)

/**
 * Touches the banner alone, so it can come and go while the words stay.
 */
const bannerFade = (from: number, to: number) =>
  steps({
    bgLoader: [
      [0, { alpha: from }],
      [0.2, { alpha: to }],
    ],
  })
/**
 * Fades the whole announcement, banner included, in a quarter of a second.
 */
const leaveWithBanner = steps(
  {
    '': [
      [0, { alpha: 1 }],
      [0.25, { alpha: 0 }],
    ],
  },
  { hideBg: 0 },
)
/**
 * On the page "plain" the total and its caption disappear, and only the upper line remains. The
 * number sits in a label of its own, so code can set it without touching the caption.
 */
const killWhoComp = announcement(
  'fall',
  { controllers: { c1: ['counted', 'plain'] }, transitions: { t1: leaveWithBanner, bgShow: bannerFade(0, 1), bgHide: bannerFade(1, 0) } },
  banner,
  ...seat('txtIndex', 18, DOWN, 34),
  words('', '号被击倒', UPPER, WORDS, 120),
  words('', '累计击倒', LOWER, WORDS, 76, { color: 'dim', show: { c1: 'counted' } }),
  part(
    'lblKillCnt',
    { as: 'label', ...LOWER, x: WORDS + 80, w: 40, show: { c1: 'counted' } },
    words('title', '', { h: 24 }, 0, 40, { size: 20, color: 'accent' }),
  ),
  icon('attack', 34, DOWN, { at: 'right', x: -12 }),
)

/**
 * The pieces of this line are placed by hand: words from x 58 to 138, the second seat at 140, "号"
 * from 180 to 202, the icon from 206 to 234. Widening one means moving all that follow.
 */
const whoRescuedUI = announcement(
  'help',
  {},
  ...seat('indexTxt0', 18, theme.lamp[1], 34),
  line('', '号救起了', 58, 80, { size: 18 }),
  ...seat('indexTxt1', 140, theme.lamp[1], 34),
  line('', '号', 180, 22, { size: 18 }),
  icon('relight', 28, 'good', { at: 'right', x: -10 }),
)

/** Five coffers with three openings each. */
const MOST_OPENINGS = 15
/** At the lower left of the opener's portrait, clear of his face and of the words. */
const NUMBER = { x: -1, y: 34 }
/**
 * Together with the next style this splits the pages of openCnt: 0 shows the bonus for a first
 * opening, 2 to 15 show the count. Page 1 has neither, and the title moves down to y 16 to stand
 * alone.
 */
const again = { color: 'accent', show: { openCnt: pages(2, MOST_OPENINGS) } }
const first = { color: 'good', show: { openCnt: 0 } }
/**
 * openCnt needs one page more than the most openings, since it counts from 0. The bonus is aligned
 * right so that its digits touch the "%" at x 155, however many there are. The pages of "color"
 * start at 0 for the element with id 1, unlike other controllers here that take the id itself.
 * "step" picks a text from 0/3 to 3/3.
 */
const WhoOpenUI = announcement(
  'coffer',
  {},
  part(
    'bgCom',
    { w: W, h: H, controllers: { openCnt: MOST_OPENINGS + 1 } },
    banner,
    words('', '开启了玄关', UPPER, WORDS, 94, { looks: { openCnt: { 1: { y: 16 } } } }),
    words('', '首开加速', LOWER, WORDS, 74, first),
    words('txtBuff', '', LOWER, WORDS + 71, 22, { ...first, align: 'right' }),
    words('', '%', LOWER, WORDS + 93, 18, first),
    words('', '个人第', LOWER, WORDS, 56, again),
    words('txtCombo', '', LOWER, WORDS + 56, 26, { ...again, align: 'center' }),
    words('', '次', LOWER, WORDS + 82, 20, again),
  ),
  part(
    'avatarComp',
    { x: 16, w: 44, h: H, controllers: { c1: 2 } },
    holder('box', 38, 38, { y: 9 }),
    stone(20, theme.lamp[1], NUMBER),
    text('numTxt', '', { ...NUMBER, w: 20, h: 20, style: 'label', size: 16, color: theme.night[0], align: 'center' }),
  ),
  part(
    'colorComp',
    { x: 176, y: 13, w: 64, h: 30, controllers: { color: 5, step: 4 } },
    ...ELEMENTS.flatMap((element) => elementBadge(element, 30, { show: { color: element.id - 1 } })),
    line('', '', 33, 32, { size: 18, h: 30, color: 'accent', looks: { step: Object.fromEntries(pages(0, 3).map((step) => [step, { text: `${step}/3` }])) } }),
  ),
)

/**
 * Icon i shows on the pages from i to 3, so a page shows one icon more than its number: value 0
 * shows one, value 3 all four. Four take 3 × 25 + 22 = 97 of the 108.
 */
const HumanOpenSpeedUp = announcement(
  'help',
  {},
  sign('unlock', 'good'),
  words('', '五行者开玄关变快了', UPPER, WORDS, 174),
  part(
    'valueCom',
    { ...LOWER, x: WORDS, w: 108, controllers: { value: 4 } },
    ...pages(0, 3).map((i) => icon('exp', 22, 'good', { x: 25 * i, show: { value: pages(i, 3) } })),
  ),
)

/**
 * The two signs divide the seven pages between them, so each page has exactly one; a new page has
 * to be added to one of the lists. Pages 4 to 6 add the glow, which comes first so that it lies
 * behind the sign.
 */
const BattleHintComp = announcement(
  'help',
  { controllers: { typeC: 7 } },
  glow(80, { at: 'left', x: -4, h: H, show: { typeC: [4, 5, 6] } }),
  icon('like', 32, 'accent', { at: 'left', x: 20, show: { typeC: [0, 1, 3, 4, 6] } }),
  icon('charm', 32, DOWN, { at: 'left', x: 20, show: { typeC: [2, 5] } }),
  words('txtIndex', '', UPPER, WORDS, 48, { color: 'accent' }),
  words('msgTxt', '', LOWER, WORDS, 174),
)

/**
 * The number has a box of fixed width from x 144 to 176, so "分钟" at 178 stays put when the digits
 * change.
 */
const RemainTimePromptComp = announcement(
  'coffer',
  {},
  sign('time'),
  line('', '对局还剩', WORDS, 80, { size: 20 }),
  part('txt', { as: 'label', x: WORDS + 82, w: 32, h: H }, line('title', '', 0, 32, { color: 'accent', align: 'center' })),
  line('', '分钟', WORDS + 116, 44, { size: 20 }),
)

const party = (name: string, row: Place, w: number, color: string) =>
  part(name, { ...row, x: WORDS, w, controllers: { c1: 2 } }, words('nameTxt', '', { h: 24 }, 0, w, { color }))
/**
 * The winner's colour goes to the sign and the upper name, while the loser's name keeps the main
 * colour. The verb reads "淘汰了" unless outType is on its page "down". The upper name ends at x 172,
 * just short of the verb at 176.
 */
const duel = (kind: keyof typeof EDGE_COLORS, winner: string): Box =>
  announcement(
    kind,
    {},
    sign('attack', winner),
    party('killerComp', UPPER, 110, winner),
    part(
      'outType',
      { ...UPPER, x: 176, w: 60, controllers: { c1: ['out', 'down'] } },
      words('', '淘汰了', { h: 24 }, 0, 60, { color: 'accent', looks: { c1: { down: { text: '击倒了' } } } }),
    ),
    party('outComp', LOWER, 174, 'main'),
  )

/** Feats take their turns in the other queue, clear of the portraits and of the buttons at the edge. */
const FEAT = { w: 268, h: 48 }
/**
 * The corner is a parameter because feats need not share a place; the default serves any that
 * gives none. t1 only fades the card out.
 */
const feat = (id: string, title: string, deed: string, corner: [x: number, y: number] = [928, 246]) =>
  notice(
    FEAT.w,
    FEAT.h,
    { ...pivotFor([640, 300], corner, FEAT.w, FEAT.h), transitions: { t1: fade(1, 0, 0.2) } },
    edge(EDGE_COLORS.coffer, FEAT.h),
    icon(id, 38, undefined, { at: 'left', x: 18 }),
    text('', title, { style: 'heading', size: 18, x: 68, y: 1, w: 190, h: 24, color: 'accent' }),
    text('', deed, { style: 'hint', x: 68, y: 23, w: 190, h: 24 }),
  )

/** Where a human's hints stand, above the lower edge. */
const HINT = { w: 348, h: 28 }

/**
 * The two duels come from the same builder and differ only in the colour of the edge and of the
 * winner, so a change to their layout reaches both.
 */
export const items = {
  ghostUseCom,
  outWhoCom,
  killWhoComp,
  whoRescuedUI,
  WhoOpenUI,
  HumanOpenSpeedUp,
  BattleHintComp,
  RemainTimePromptComp,
  myCampKillWhoComp: duel('help', theme.element.water[1]),
  difCampOutWhoCom: duel('fall', DOWN),
  openThreeUI: feat('cofferOpen', '开关能手', '已经开启了三次玄关'),
  // Lower, because a card about the last elimination may still be open.
  GhostKillTask: feat('kill', '势不可挡', '接连击倒了五行者', [832, 254]),
  fallUI: sentence(HINT.w, HINT.h, pivotFor([640, 595], [466, 584], HINT.w, HINT.h), 'down', '你倒地了，爬向队友，等待救助'),
}
