/** The bars of actions that take a while, and the list of what lies within reach. */

import { ELEMENTS, elementBadge } from '../kit/elements'
import { hudDisc, hudText, plate } from '../kit/hud'
import type { Box, Part } from '../kit/index'
import { bare, fade, holder, icon, loader, progress, slide, text, theme, use } from '../kit/index'
import { pivotFor } from '../kit/notices'

/**
 * Spread into the three bars and into the loader that swaps them, so a change of speed never
 * changes the bar's size.
 */
const TRACK = { w: 300, h: 16 }
/**
 * The loader in the action bar finds this and the next two by their names as strings. A new name
 * here must also be used there and in the exported items.
 */
const PlainProgress = progress('', TRACK)
const FastProgress = progress('', { ...TRACK, color: 'good' })
const SlowProgress = progress('', { ...TRACK, color: 'danger' })

/** By type of the bar. */
const DEEDS = ['开启玄关', '开启玄关', '治疗', '隐身', '拆除', '施法', '点亮街灯', '熄灭街灯', '逃脱', '使用', '食用', '使用', '点燃蜡烛', '开棺']

/**
 * The page of c1 is the index in the list of deeds, and "中" is added to each: page 2 reads "治疗中".
 * On the page "normal" the loader has no look of its own and keeps its plain url. The caller's
 * controllers are spread last, so one called c1 or c2 would replace the pages set here.
 */
function actionBar(controllers: Part['controllers'], ...boxes: Box[]): Box {
  const captions = Object.fromEntries(DEEDS.map((deed, type) => [type, { text: `${deed}中` }]))
  return bare(
    300,
    48,
    { opaque: false, touch: false, controllers: { c1: DEEDS.length, c2: ['normal', 'fast', 'slow'], ...controllers } },
    hudText('', '', { w: 300, h: 30, size: 20, align: 'center', looks: { c1: captions } }),
    hudText('', '加速', { at: 'top-right', y: 3, color: 'good', show: { c2: 'fast' } }),
    hudText('', '减速', { at: 'top-right', y: 3, color: 'danger', show: { c2: 'slow' } }),
    loader('barLoader', { y: 32, ...TRACK, url: 'PlainProgress', looks: { c2: { fast: { url: 'FastProgress' }, slow: { url: 'SlowProgress' } } } }),
    ...boxes,
  )
}

const ProgressBarUI = actionBar({})
/**
 * The icon's page is the element's id. Ids start at 1, so page 0 shows the bar without an icon.
 */
const CofeBoxBarUI = actionBar(
  { cofeBoxType: 6 },
  ...ELEMENTS.map(({ id, sign, light, main }) => icon(sign, 30, `${light} > ${main}`, { x: 62, show: { cofeBoxType: id } })),
)

/**
 * Has no size of its own; the parts are placed around its origin, mostly above and to the left.
 * Disc, icon and bar share the middle x -10: the disc runs from -32 to 12, the icon from -24 to 4
 * and the bar from -60 to 40. Move them together.
 */
const RescueUI = bare(
  0,
  0,
  { opaque: false, controllers: { c1: ['plain', 'timed'] }, transitions: { t0: fade(0, 1, 0.2) } },
  hudDisc(44, 'amber', { x: -32, y: -64 }),
  icon('relight', 28, theme.inkOnLamp, { x: -24, y: -56 }),
  progress('bar', { x: -60, y: -16, w: 100, h: 14, color: 'good', show: { c1: 'timed' } }),
)

const ROW = { w: 240, h: 56 }
/**
 * Page 0 shows whatever code puts into "box"; a page with an element's id shows that element's key
 * and badge instead. The plate is 4 lower than the row, which leaves a gap between neighbouring
 * rows.
 */
const PickItem = bare(
  ROW.w,
  ROW.h,
  { opaque: false, controllers: { element: ELEMENTS.length + 1 }, transitions: { show: slide('right', 0.15), hide: fade(1, 0, 0.2) } },
  plate({ y: 2, w: 240, h: 52 }),
  holder('box', 48, 48, { x: 10, y: 4, show: { element: 0 } }),
  // A key shows the coffer that it is for.
  ...ELEMENTS.flatMap((element) => [
    icon('key', 44, `${element.light} > ${element.main}`, { x: 12, y: 6, show: { element: element.id } }),
    ...elementBadge(element, 32, { x: 150, y: 12, show: { element: element.id } }),
  ]),
  text('nameTxt', '', { style: 'label', size: 20, x: 66, y: 12, w: 130, h: 32, shrink: true }),
  icon('pickUp', 28, 'dim', { at: 'right', x: -12 }),
)

/** Three rows. Code puts them right under the portraits; they stand lower, below what flies past there, the notices and the cards. */
const PICK_LIST = { w: ROW.w, h: 3 * ROW.h }
/**
 * The finger starts within the first row, which ends at y 56. It takes no touches, so the row
 * beneath it can still be tapped.
 */
const PickItemUI = bare(
  PICK_LIST.w,
  PICK_LIST.h,
  { ...pivotFor([0, 115], [0, 252], PICK_LIST.w, PICK_LIST.h), opaque: false },
  holder('list', PICK_LIST.w, PICK_LIST.h),
  use('firstHandMc', 'commui/FingerTip', { x: 200, y: 32, touch: false }),
)

export const items = { PlainProgress, FastProgress, SlowProgress, ProgressBarUI, CofeBoxBarUI, RescueUI, PickItem, PickItemUI }
