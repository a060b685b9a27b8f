/** The channels of running battles and their cards. */
import type { Box } from '../kit/index'
import { bare, button, clip, drawing, glow, holder, icon, list, loader, movie, panel, part, pill, rule, steps, tag, text, theme, well } from '../kit/index'
import { sexSigns } from '../kit/profile'
import { box } from '../kit/svg'

/**
 * Shared by the holder winPos of the main screen and by the video list, so changing it here
 * resizes them together.
 */
export const PAGE = { w: 1056, h: 592 }
const CARD = { w: 332, h: 512 }
/**
 * 352 for each of three cards. A card is 332 wide, which leaves 10 on either side of it and 20
 * between neighbours.
 */
const PITCH = PAGE.w / 3
/** The picture, which code shows at 0.6. */
const FIGURE = { w: 320, h: 268 }
/**
 * Makes the figure 240 high on the card although it is shown at 0.6: 0.6 * 268 = 160.8, and 240 /
 * 160.8 is about 1.49. Enlarging the part around it leaves the 0.6 itself untouched.
 */
const ENLARGED = 240 / (0.6 * FIGURE.h)
/** By id of the mode. */
const MODES = ['', '段位赛', '自由赛', '新地图', '菁英选拔', '自定义', '狩猎']
/** Cards are higher on high screens. The figure stays in the middle of its room. */
const MID = { follow: { '': 'middle-middle' } } as const

/**
 * One battle. Sizes within imgPos are divided by ENLARGED because its scale multiplies them again:
 * 300 / 1.49 is about 201, and the figure of 0.6 * 320 = 192 gets about 4.5 on either side. Mode 0
 * has an empty name and so no tag; the others show theirs on the page with their index, so MODES
 * must keep its order. On page 1 of btnPosC the follow button goes, and the watch button moves to
 * x 90, the middle of the card: (332 - 152) / 2.
 */
const TvItemCom = bare(
  CARD.w,
  CARD.h,
  { cut: { y: 200 }, controllers: { sexC: 3, btnPosC: 2, mode: MODES.length } },
  panel({ ...CARD }),
  glow(300, { x: 16, y: 6, alpha: 0.3, ...MID }),
  part(
    'imgPos',
    { x: 16, y: 28, w: 300 / ENLARGED, h: 240 / ENLARGED, scale: ENLARGED, touch: false, ...MID },
    holder('box', FIGURE.w, FIGURE.h, { x: (300 / ENLARGED - 0.6 * FIGURE.w) / 2 }),
  ),
  ...MODES.flatMap((name, mode) => (name ? tag('', name, 'plain', { at: 'top-right', x: -16, y: 18, show: { mode } }) : [])),
  part(
    'labelWin',
    { as: 'label', x: 14, y: 14, w: 124, h: 36 },
    pill({ w: 124, h: 36 }),
    icon('achieve', 22, 'accent', { x: 12, y: 7 }),
    text('title', '', { style: 'number', color: 'accent', x: 36, y: 2, w: 36, align: 'center' }),
    text('', '连胜', { style: 'label', color: 'accent', x: 72, y: 4 }),
  ),
  rule(284, { x: 24, y: 270 }),
  part('headItem', { x: 24, y: 280, w: 68, h: 68 }),
  text('txtName', '', { style: 'heading', x: 108, y: 296, w: 170 }),
  ...sexSigns('sexC', { x: 282, y: 302 }),
  text('txtAudience', '', { style: 'hint', x: 220, y: 384, w: 90, align: 'right' }),
  holder('danCom', 260, 48, { x: 24, y: 372, scale: 0.8, touch: false }),
  button('btnFocus', '关注', { x: 20, y: 432, w: 128, show: { btnPosC: 0 } }),
  button('btnAudience', '观战', { style: 'primary', x: 160, y: 432, w: 152, looks: { btnPosC: { 1: { x: 90 } } } }),
)

/**
 * Five frames drawn at a quarter of the card's size, 83 x 128, and stretched over it by the clip
 * in TvItemMaskAni. The corner radius is small for the same reason: 4.5 becomes 18 on the card.
 * The index in the name keeps the frames apart.
 */
const flicker = [0.75, 0.45, 0.6, 0.3, 0.15].map((alpha, i) =>
  drawing(CARD.w / 4, CARD.h / 4, box(0, 0, CARD.w / 4, CARD.h / 4, 4.5, theme.camp.ghost, { alpha }), { name: `flicker.${i}` }),
)

/**
 * Moves and fades the part `com` within the item, not the item itself, so the place that the list
 * gives the item stays as it is.
 */
const moving = (from: [y: number, alpha: number], to: [y: number, alpha: number]) =>
  steps({
    com: [
      [0, { y: from[0], alpha: from[1] }],
      [0.2, { y: to[0], alpha: to[1] }],
    ],
  })

/**
 * A seat in the list, as wide as the pitch, with the card centred in it. Page 0 of typeC is the
 * empty seat, and page 1 shows the loaded TvItemCom. aniCtrl is separate from it, so the flicker
 * can run over either state; it lies on top but takes no touches, which leaves the card's buttons
 * usable. The transition t0 lifts the card from 24 below while it fades in, and t1 takes it back
 * down.
 */
const TvItem = bare(
  PITCH,
  CARD.h,
  { cut: { y: 200 }, transitions: { t0: moving([24, 0], [0, 1]), t1: moving([0, 1], [24, 0]) } },
  part(
    'com',
    { x: (PITCH - CARD.w) / 2, ...CARD, controllers: { typeC: 2, aniCtrl: 2 } },
    well({ ...CARD, show: { typeC: 0 } }),
    icon('spectator', 72, theme.night[5], { at: 'center', y: -24, show: { typeC: 0 } }),
    text('', '虚位以待', { color: 'off', at: 'center', y: 44, show: { typeC: 0 } }),
    loader('tvLoader', { ...CARD, fit: 'stretch', url: 'TvItemCom', show: { typeC: 1 } }),
    loader('aniLoader', { ...CARD, fit: 'stretch', url: 'TvItemMaskAni', touch: false, show: { aniCtrl: 1 } }),
  ),
)

/** What a page says when it has nothing to list. */
export const nothing = (sign: string, words: string): Box[] => [
  icon(sign, 112, theme.night[5], { at: 'top', y: 130 }),
  text('', words, { color: 'dim', at: 'top', y: 270, w: 600, align: 'center' }),
]

/**
 * This typeC belongs to the page. The `com` of each TvItem has a typeC of its own, and the two are
 * set separately.
 */
const FILLED = { typeC: 1 }
/**
 * Page 0 of typeC, the state at the start, shows the message with btnRefresh. The boxes passed in
 * aren't hidden by this function: each has to bring `show: FILLED` itself, or it would lie over
 * the message.
 */
const livePage = (emptyWords: string, ...boxes: Box[]) =>
  bare(
    PAGE.w,
    PAGE.h,
    { cut: { x: 500, y: 480 }, controllers: { typeC: 2 } },
    part(
      'noCom',
      { ...PAGE, show: { typeC: 0 } },
      ...nothing('tv', emptyWords),
      button('btnRefresh', '再看看', { at: 'top', y: 330, w: 200, icon: 'refresh' }),
    ),
    ...boxes,
  )
/** In the middle of wide screens, because a page has three cards. */
const CENTRED = { follow: { '': ['center-center', 'height'] } } as const
/**
 * What both lists have in common, FILLED included. Each list spreads it and then adds how it
 * scrolls.
 */
const cards = { axis: 'x', gap: 0, w: PAGE.w, h: CARD.h, verticalAlign: 'middle', select: 'none', show: FILLED, ...CENTRED } as const

/**
 * The keys are the names by which the pieces find each other: the lists ask for 'TvItem', its
 * loaders for 'TvItemCom' and 'TvItemMaskAni', and the latter for 'Flicker'. The list of winners
 * doesn't scroll and has btnChange for another set, while the list of followed players goes by
 * whole pages with pageCom below it.
 */
export const live = {
  TvItemCom,
  Flicker: movie(14, ...flicker),
  TvItemMaskAni: bare(CARD.w, CARD.h, { opaque: false }, clip('maskMc', 'Flicker', { at: 'fill', ...CARD })),
  TvItem,
  TvWinCom: livePage(
    '这个频道暂时没有对局',
    list('winList', 'TvItem', { ...cards, scroll: false }),
    button('btnChange', '换一批', { at: 'bottom', w: 220, icon: 'refresh', show: FILLED }),
  ),
  TvFocusCom: livePage(
    '你关注的人都不在对局中',
    list('focusList', 'TvItem', { ...cards, scroll: { pages: true, bars: 'none' } }),
    part(
      'pageCom',
      { at: 'bottom', w: 400, h: 64, show: FILLED },
      button('btnLeft', '上一页', { w: 140 }),
      text('txtPage', '1/1', { style: 'number', at: 'center', w: 110, align: 'center' }),
      button('btnRight', '下一页', { x: 260, w: 140 }),
    ),
  ),
  DanItem: bare(
    240,
    60,
    {},
    holder('danPos', 96, 96),
    text('txtDanName', '', { style: 'label', x: 66, y: 16, w: 110 }),
    text('txtStar', '', { style: 'label', color: 'accent', x: 180, y: 16, w: 60 }),
  ),
}
