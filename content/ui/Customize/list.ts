/*
 * Defines the item list of the customization window and the cell it repeats. The cell shows
 * quality, lock and use through its controllers. The panel puts the list above a footer with the
 * chosen item's name and one action or status, picked by combining several controllers.
 */
import {
  bare,
  button,
  cellFloor,
  cellFrame,
  chosen,
  face,
  fade,
  group,
  holder,
  icon,
  input,
  list,
  panel,
  pictureHolder,
  rich,
  rule,
  sealWord,
  steps,
  tag,
  text,
  theme,
  toggle,
} from '../kit/index'
import { appear } from '../kit/results'

const CELL = 116
/**
 * Centres the cell across the item: 14 + 116 + 14 = 144.
 */
const cell = { x: 14, y: 10 }
const LOCKED = { isLocked: 1 }

/**
 * Each quality draws its own floor and frame on its own page. The pages of isLocked differ more: 1
 * dims the picture and adds the lock, 2 and 4 show the tag for "can be unlocked", 3 the one for
 * "unlocked", and 0 none of these.
 */
const ListItem = bare(
  144,
  192,
  { as: 'radio', controllers: { debug: 2, isLocked: 5, isUsing: 2, isExclusive: 2, quality: theme.quality.length }, transitions: { show: fade(0, 1) } },
  ...theme.quality.flatMap((_, quality) => [cellFloor, cellFrame].map((drawn) => face(drawn(quality, CELL), { ...cell, show: { quality } }))),
  pictureHolder('icon', 96, 76, { x: 34, y: 30, looks: { isLocked: { 1: { alpha: 0.5 } } } }),
  icon('lock', 26, 'main', { x: 98, y: 16, show: LOCKED }),
  // Below the tags, which reach over the cell's edge.
  chosen({ x: 9, y: 5, w: CELL + 10, h: CELL + 10, touch: false, show: { button: 'selected' } }),
  tag('', '可解锁', 'time', { x: 36, y: 106, show: { isLocked: [2, 4] } }),
  tag('', '已解锁', 'done', { x: 36, y: 106, show: { isLocked: 3 } }),
  tag('', '专属', 'news', { x: 76, y: 4, show: { isExclusive: 1 } }),
  sealWord('用', 32, { x: 18, y: 14, show: { isUsing: 1 } }),
  text('title', '', { style: 'label', y: 136, w: 144, align: 'center' }),
  rich('txtSubtitle', '', { style: 'hint', y: 163, w: 144, align: 'center', touch: false }),
  text('dbgTxt', '', { style: 'hint', x: 18, y: 60, outline: true, show: { debug: 1 } }),
  holder('redDotBox', 24, 24, { x: 116, y: 0 }),
)

/**
 * The buttons and the status words share this place, so their show conditions have to keep them
 * apart.
 */
const action = { x: 256, y: 504, w: 200 }
/**
 * The y after the spread overrides that of action, setting the words 15 lower than a button's top.
 */
const says = (words: string, color: string, show: Record<string, number>) => text('', words, { color, ...action, y: 519, align: 'right', show })

/**
 * For a locked item exactly one footer entry shows. canCombine 1 gives combining and 2 gives
 * unlocking; at 0, canGo2Get 1 gives the way to get it, and otherwise allowCombine picks between
 * the two hints. For an unlocked item with bySlots 0, isRandom is decided first, then isUsing.
 * Three columns of 144 with two gaps of 4 fill the list's 440.
 */
const ListPanel = bare(
  480,
  592,
  {
    cut: { x: 250, y: 300 },
    controllers: { debug: 2, allowRandom: 2, allowCombine: 2, isLocked: 2, isUsing: 2, bySlots: 2, canCombine: 3, canGo2Get: 2, isRandom: 2 },
    transitions: { showDetail: steps({ txtName: appear(0, 0.16) }) },
  },
  panel({ w: 480, h: 592 }),
  text('txtHasNum', '已拥有 {count}/{total}', { style: 'label', color: 'dim', x: 28, y: 26, w: 260 }),
  text('', '随机使用', { size: 20, x: 292, y: 24, show: { allowRandom: 1 } }),
  toggle('btnRandom', { x: 384, y: 8, show: { allowRandom: 1 } }),
  list('lst', 'ListItem', { x: 20, y: 76, w: 440, h: 400, columns: 3, gap: 4 }),
  rule(432, { x: 24, y: 484 }),
  text('txtName', '', { style: 'heading', size: 28, x: 28, y: 516, w: 216 }),
  button('btnUse', '使用', { style: 'primary', ...action, show: { isLocked: 0, isUsing: 0, isRandom: 0 } }),
  says('使用中', 'good', { isLocked: 0, isUsing: 1, bySlots: 0, isRandom: 0 }),
  says('随机使用中', 'good', { isLocked: 0, isRandom: 1 }),
  says('点击左侧放入', 'dim', { isLocked: 0, bySlots: 1 }),
  button('btnCombine', '合成', { style: 'primary', ...action, show: { ...LOCKED, canCombine: 1 } }),
  button('btnUseItem', '解锁', { style: 'primary', ...action, show: { ...LOCKED, canCombine: 2 } }),
  button('btnGo2Get', '前往获得', { ...action, show: { ...LOCKED, canCombine: 0, canGo2Get: 1 } }),
  says('集齐碎片可合成', 'dim', { ...LOCKED, canCombine: 0, canGo2Get: 0, allowCombine: 1 }),
  says('暂时无法获得', 'dim', { ...LOCKED, canCombine: 0, canGo2Get: 0, allowCombine: 0 }),
  group(
    '',
    { x: 24, y: 360, show: { debug: 1 } },
    text('dbgTxt', '', { style: 'hint', w: 432, h: 56, touch: false }),
    input('dbgInput', '数量', { y: 62, w: 140, h: 52 }),
    button('dbgBtnAddMaterial', '加材料', { x: 152, y: 62, w: 132, h: 52 }),
    button('dbgBtnAddCustomize', '加定制', { x: 296, y: 62, w: 132, h: 52 }),
  ),
)

export const listItems = { ListPanel, ListItem }
