/** The banners over the map. Each is placed by the middle of its upper edge, on the middle of the map's upper edge. */
import type { Box } from '../kit/index'
import { bare, fade, holder, icon, part, pill, steps, stone, text, theme } from '../kit/index'
import { elementBadge, FIVE } from './elements'

/**
 * banner() divides by this height. For y = 12 the pivot lies at -12 / 60 = -0.2, a point 12 above
 * the banner, so putting that point on the map's edge leaves the banner 12 below the edge.
 */
const H = 60
const LINE = { style: 'heading', size: 24, y: 13 } as const
/**
 * The width is fixed and the digits are centred, so the words around a number can keep fixed
 * places: a number at x 26 ends at 56 and its unit starts at 58.
 */
const NUMBER = { ...LINE, color: 'accent', w: 30, align: 'center' } as const

/** `y`: distance from the map's upper edge. */
const banner = (w: number, y: number, ...boxes: Box[]) =>
  bare(w, H, { pivot: [0.5, -y / H, 1], transitions: { t0: fade(0, 1, 0.2), t1: fade(1, 0, 0.2) } }, pill({ w, h: H, solid: true }), ...boxes)
/**
 * The notices at the map's upper edge share this distance; completed() passes 250 and so lands
 * near the middle of the map.
 */
const atTop = (w: number, ...boxes: Box[]) => banner(w, 12, ...boxes)

/**
 * t0 dims the badge to 0.2 over time, while t1 has a single key at time 0 and so dims it at once,
 * for an element that is already out. Badges of 38 at a step of 44 leave gaps of 6.
 */
const mark = (element: number) =>
  part(
    `five${element}`,
    { x: 44 * (element - 1), w: 38, h: 38, transitions: { t0: fade(1, 0.2, 0.4), t1: steps({ '': [[0, { alpha: 0.2 }]] }) } },
    elementBadge(element, 38),
  )

/** Pages of "openCnt": 0 for the battle's first opening, 1 for a hero's first, then the number of his openings. */
const MOST_OPENINGS = 15
/**
 * With 15 as the most, this gives 14 pages, 2 to 15. bgCom has 15 + 1 pages, 0 to 15, so a higher
 * number of openings has no page to show it.
 */
const COMBO = { openCnt: Array.from({ length: MOST_OPENINGS - 1 }, (_, i) => i + 2) }

/**
 * The pages of "color" count from 0 and the elements from 1, so element 3 is page 2. Page 0 of
 * "step" shows no count; pages 1 to 3 show 1/3 to 3/3. In bgCom the three sets of words share one
 * place, and "openCnt" keeps them apart.
 */
const CofferOpenedBrocast = atTop(
  480,
  part(
    'avatarComp',
    { x: 22, y: 8, w: 44, h: 44, controllers: { c1: 2 } },
    holder('box', 44, 44),
    stone(22, theme.night[0], { x: 30, y: 24 }),
    text('numTxt', '', { style: 'label', size: 18, x: 30, y: 22, w: 22, align: 'center' }),
  ),
  part(
    'bgCom',
    { x: 90, w: 270, h: H, controllers: { openCnt: MOST_OPENINGS + 1 } },
    text('', '首开玄关，提速', { ...LINE, show: { openCnt: 0 } }),
    text('txtBuff', '', { ...NUMBER, x: 172, w: 40, show: { openCnt: 0 } }),
    text('', '%', { ...LINE, color: 'accent', x: 212, show: { openCnt: 0 } }),
    text('', '开启了一层玄关', { ...LINE, show: { openCnt: 1 } }),
    text('', '第', { ...LINE, show: COMBO }),
    text('txtCombo', '', { ...NUMBER, x: 26, show: COMBO }),
    text('', '次开启玄关', { ...LINE, x: 58, show: COMBO }),
  ),
  part(
    'colorComp',
    { x: 360, y: 10, w: 100, h: 40, controllers: { color: 5, step: 4 } },
    ...FIVE.map((element) => elementBadge(element, 40, { show: { color: element - 1 } })),
    ...[1, 2, 3].map((step) => text('', `${step}/3`, { style: 'number', x: 48, y: 4, show: { step } })),
  ),
)

/**
 * One banner is made for each element, because the badge is a fixed drawing and not chosen by a
 * controller.
 */
const completed = (element: number) =>
  banner(320, 250, elementBadge(element, 44, { x: 12, y: 8 }), text('', '玄关已完全开启', { ...LINE, size: 28, color: 'accent', x: 76, y: 10 }))

/**
 * The keys become component names in the package. The completion banners carry the element's
 * number, openMc1 to openMc5, so the right one can be found from the number alone.
 */
export const banners = {
  GhostPropBrocast: atTop(
    380,
    icon('ghost', 34, theme.camp.ghost, { x: 22, y: 13 }),
    text('', '审判者使用了', { ...LINE, x: 70 }),
    part('mcComp', { x: 222, w: 140, h: H }, text('nameTxt', '', { ...LINE, color: 'accent', w: 140 })),
  ),
  OutBrocast: atTop(420, text('', '五行者出局', { ...LINE, color: 'danger', x: 32 }), part('content', { x: 180, y: 11 }, ...FIVE.map(mark))),
  KillBrocast: atTop(
    380,
    icon('attack', 34, 'danger', { x: 22, y: 13 }),
    text('indexTxt', '', { ...NUMBER, x: 66 }),
    text('', '号被击倒', { ...LINE, x: 98 }),
    part(
      'indexComp',
      { x: 230, w: 130, h: H },
      text('', '第', { ...LINE, color: 'dim' }),
      text('numTxt', '', { ...NUMBER, x: 26 }),
      text('', '次', { ...LINE, color: 'dim', x: 58 }),
    ),
  ),
  ReliveBrocast: atTop(
    300,
    icon('heal', 34, 'good', { x: 22, y: 13 }),
    text('indexTxt0', '', { ...NUMBER, x: 66 }),
    text('', '号救起了', { ...LINE, x: 98 }),
    text('indexTxt1', '', { ...NUMBER, x: 196 }),
    text('', '号', { ...LINE, x: 228 }),
  ),
  CofferOpenedBrocast,
  ...Object.fromEntries(FIVE.map((element) => [`openMc${element}`, completed(element)])),
}
