/*
 * Builds the screen for raising the level of equipment: a list under tabs at the left, and
 * UpdatePanel with the item's present and next values at the right. The screen and the panel have
 * separate controllers: state on the screen swaps the upgrade button for a note at the top level,
 * while tipsC on the panel hides the next values and the cost. Both have to be set for an item
 * that can rise no further.
 */
import { barTitle } from './kit/controls'
import {
  bare,
  button,
  face,
  glow,
  holder,
  icon,
  list,
  moneyPlace,
  page,
  panel,
  part,
  picture,
  progress,
  rich,
  rule,
  screen,
  screenHead,
  steps,
  tabs,
  text,
  theme,
  uiPackage,
  use,
  well,
} from './kit/index'
import { giftButton } from './kit/itemScreens'
import { appear, MIDDLE, stage, vanish } from './kit/results'
import { barFace, pillFace, trackFace } from './kit/surfaces'

/**
 * Ends at 1256, so 24 stay free at the right, as they do at the left of the item list. updateBtn
 * and its neighbours are placed on the screen over the lower part of this panel and have to move
 * with it.
 */
const SIDE = { x: 690, y: 104, w: 566, h: 592 }
const INNER = { x: 28, w: 510 }
/**
 * Ends at 538, where INNER ends too: 244 + 294 = 28 + 510.
 */
const BAR = { x: 244, y: 96, w: 294, h: 22 }

/**
 * The index is the page of tipsC that shows the text, so the order matters. Page 0 has to remain
 * the one for the top level: in BELOW_TOP, 0 || [] adds nothing, which leaves pages 1 to 4.
 */
const TIPS = [
  '额外属性已全部激活',
  '突破IV级，将随机激活以下任一角色的属性',
  '突破V级，将再随机激活以下任一角色的属性',
  '突破IV级，将激活该角色的1条属性',
  '突破V级，将再激活该角色的1条属性',
]

/** Equipment of the highest level has no next step, and nothing to pay. */
const BELOW_TOP = { tipsC: TIPS.flatMap((_, page) => page || []) }

/**
 * The holder of 84 is shrunk by 64 / 84, about 0.76, to fill the well. The 8 left over of the 72
 * widen the list's gap of 4 to 12.
 */
const RoleItem = bare(
  72,
  64,
  { controllers: { showC: ['open', 'closed'], lineC: 2 } },
  well({ w: 64, h: 64 }),
  part('box', { w: 64, h: 64, opaque: false, pivot: [0.5, 0.5], show: { showC: 'open' } }, holder('box', 84, 84, { scale: 64 / 84 })),
  icon('lock', 30, 'off', { x: 17, y: 17, show: { showC: 'closed' } }),
)
/**
 * Two entries of one line take 32 + 2 + 32 = 66 of the list's 68, and the list doesn't scroll.
 */
const EntryItem = bare(INNER.w, 32, { grow: 'h' }, rich('txtEntry', '', { size: 20, w: INNER.w, h: 32, grow: true }))

/**
 * Moves the child called light, so both circleCom and barLight can use it. It starts and ends at
 * alpha 0, so nothing of the light stays behind.
 */
const flare = steps({
  light: [
    [0, { alpha: 0 }],
    [0.2, { alpha: 1 }],
    [0.5, { alpha: 0 }],
  ],
})

const UpdatePanel = bare(
  SIDE.w,
  SIDE.h,
  { cut: { y: 490 }, controllers: { money: ['none', 'enough', 'short'], entryC: 3, tipsC: TIPS.length } },
  panel({ at: 'fill' }),
  part(
    'circleCom',
    { x: 28, y: 24, w: 144, h: 144, transitions: { t0: flare } },
    holder('itemContainer', 144, 144),
    part('light', { x: -48, y: -48, w: 240, h: 240, alpha: 0, pivot: MIDDLE, touch: false }, glow(240, { alpha: 1 })),
  ),
  text('nameTxt', '', { optional: true, style: 'title', x: 196, y: 32, w: 230 }),
  text('lvTxt', '', { style: 'title', color: 'accent', x: 430, y: 32, w: 108, align: 'right' }),
  text('', '当前', { style: 'hint', x: 196, y: 94 }),
  text('', '之后', { style: 'hint', color: 'good', x: 196, y: 128, show: BELOW_TOP }),
  progress('curExpBar', { ...BAR, title: 'valueAndMax' }),
  progress('nextExpBar', { ...BAR, y: 130, color: 'good', title: 'valueAndMax', show: BELOW_TOP }),
  // The bar changes its colour with each level gained.
  part(
    'nextExpBar2',
    { ...BAR, y: 130, as: 'progress', options: { titleType: 'valueAndMax' }, opaque: false, controllers: { c1: ['even', 'odd'] } },
    // The channel lets some light through, and the other bar lies below it.
    face(pillFace('cover', BAR.h, '#1F2850', 'none', 0, 1), { at: 'fill' }),
    face(trackFace(BAR.h), { at: 'fill' }),
    picture('bar', barFace('pale', BAR.h - 6), { at: 'left', x: 3, w: BAR.w - 6, color: theme.lamp[1], looks: { c1: { odd: { color: theme.quality[2] } } } }),
    barTitle(BAR),
  ),
  part('barLight', { ...BAR, touch: false, transitions: { t0: flare } }, part('light', { y: -20, alpha: 0 }, glow(BAR.w, { h: 62, alpha: 1 }))),
  text('descTxt', '', { ...INNER, y: 186 }),
  text('nextDescTxt', '', { ...INNER, color: 'good', y: 222 }),
  rule(INNER.w, { x: INNER.x, y: 272 }),
  ...TIPS.map((words, tipsC) => text('', words, { ...INNER, size: 20, color: 'dim', y: 286, show: { tipsC } })),
  list('roleList', 'RoleItem', { ...INNER, y: 328, h: 64, axis: 'x', gap: 4, select: 'none' }),
  list('entryList', 'EntryItem', { ...INNER, y: 406, h: 68, gap: 2, scroll: false, show: { entryC: [1, 2] } }),
  text('', '花费', { color: 'dim', x: 28, y: 510, show: BELOW_TOP }),
  icon('money', 30, theme.currency.money.join(' > '), { x: 82, y: 512, show: BELOW_TOP }),
  text('costTxt', '0', { style: 'number', x: 120, y: 511, w: 120, show: BELOW_TOP, looks: { money: { short: { color: 'danger' } } } }),
)

/** Nothing opens it yet. */
const ItemUpdateBox = bare(
  126,
  150,
  { controllers: { quality: 6 } },
  ...[1, 2, 3, 4, 5].map((quality) => glow(126, { show: { quality }, touch: false }, theme.quality[quality])),
  holder('itemContainer', 126, 126),
  progress('expBar', { x: 4, y: 130, w: 118, h: 16 }),
)

/**
 * Its size is that of degreeBox on the screen. The holder's 440 by 480 shrink to 88 by 96, and x 4
 * centres them in the 96 of rolePos.
 */
const finishDegree = bare(
  380,
  112,
  { controllers: { ctrlRoleType: 3 }, transitions: { t0: steps({ '': appear(0) }), t1: steps({ '': vanish(0.8) }) } },
  panel({ at: 'fill' }),
  part('rolePos', { x: 10, y: 8, w: 96, h: 96, opaque: false }, holder('box', 440, 480, { x: 4, scale: 0.2 })),
  text('', '装备评分', { style: 'heading', x: 122, y: 38 }),
  text('txtDegree', '', { style: 'title', color: 'accent', x: 242, y: 31, w: 120 }),
)

const uiCom = screen(
  { cut: { x: 658, y: 540 }, controllers: { tab: 6, state: ['raising', 'top'], btnSelectC: 5, isIOS: 2 } },
  page(),
  ...screenHead('backBtn', 'levelUp', '装备升级'),
  moneyPlace(),
  stage(
    panel({ x: 24, y: 104, w: 650, h: 592 }),
    tabs('btnSelectC', { btn0: '全部', btn1: '1级', btn2: '2级', btn3: '3级', btn4: '4级' }, { x: 40, y: 116, w: 618 }),
    list('itemList', 'commui/ItemBox', { x: 29, y: 186, w: 630, h: 504, columns: 5, gap: 0, select: 'none' }),
    use('itemUpdateCom', UpdatePanel, SIDE),
    giftButton({ x: 920, y: 590 }),
    button('updateBtn', '升级', { style: 'primary', x: 1012, y: 598, w: 216, show: { state: 'raising' } }),
    text('', '已升至满级', { style: 'heading', color: 'accent', x: 1012, y: 612, w: 216, align: 'center', show: { state: 'top' } }),
    holder('degreeBox', 380, 112, { x: 160, y: 560, touch: false }),
  ),
)

uiPackage('ItemUpdate', { uiCom, UpdatePanel, RoleItem, EntryItem, ItemUpdateBox, finishDegree })
