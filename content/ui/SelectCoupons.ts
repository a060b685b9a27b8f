/*
 * Builds the window in which a player picks a coupon before paying. Two lists of the same item
 * stand side by side, usable coupons at the left and the others at the right, with the sum to pay
 * and the buttons below. The texts start empty or at zero and the states are controllers, so the
 * running program fills in coupons, counts and prices.
 */
import { bare, button, check, holder, icon, list, panel, paper, part, pop, row, rule, SELECTED, screen, seal, text, uiPackage } from './kit/index'
import { face } from './kit/pictures'
import { ownRowFace, stainFace } from './kit/surfaces'
import { coins } from './Store/common'

/**
 * The order matters: it numbers the pages of moneyType, both on a coupon and in the sum to pay.
 */
const KINDS = ['money', 'smoney', 'emoney', 'stone'] as const
/**
 * Two of these fill the sheet: 40 to 480 and 504 to 944, which leaves 40 at the right as well.
 */
const LINE = { w: 440, h: 96 }
const SHEET = { w: 984, h: 600 }

/**
 * Texts that exclude each other share one place: conditionC picks either the coupon's own terms or
 * the words for none. Page 0 of `ends` hides the label and the date together.
 */
const SelectCouponsItem = bare(
  LINE.w,
  LINE.h,
  { as: 'check', on: 'paper', controllers: { conditionC: 2, showOuttimeC: 2, isShow: 2, ends: 2 } },
  face(stainFace, { at: 'fill', looks: { isShow: { 0: { alpha: 0.4 } } } }),
  face(ownRowFace(LINE.h), { at: 'fill', show: SELECTED }),
  panel({ x: 10, y: 12, w: 72, h: 72 }),
  holder('pos', 100, 100, { x: 11, y: 13 }),
  text('title', '', { style: 'label', size: 22, x: 96, y: 6, w: 200 }),
  text('txtDesc', '', { style: 'hint', x: 96, y: 36, w: 290, show: { conditionC: 1 } }),
  text('', '无使用门槛', { style: 'hint', x: 96, y: 36, w: 290, show: { conditionC: 0 } }),
  text('txtNum', '', { style: 'hint', x: 96, y: 62, w: 120 }),
  text('', '有效期', { style: 'hint', x: 222, y: 62, w: 56, show: { ends: 1 } }),
  text('txtOuttime', '', { style: 'hint', x: 282, y: 62, w: 104, show: { ends: 1 } }),
  text('', '已过期', { style: 'hint', color: 'danger', x: 388, y: 62, w: 54, show: { showOuttimeC: 1 } }),
  part(
    'costLabel',
    { at: 'top-right', x: -12, y: 8, w: 110, h: 32, opaque: false, controllers: { moneyType: [...KINDS] } },
    text('txtCost', '', { style: 'number', color: 'accent', w: 74, align: 'right' }),
    ...coins(KINDS, 28, { at: 'right' }),
  ),
  icon('confirm', 32, 'good', { at: 'bottom-right', x: -12, y: -10, show: SELECTED }),
)

/**
 * The list itself selects nothing, although its items are checks.
 */
const shelf = (x: number, title: string, counter: string, name: string) => [
  row({ live: true, x, y: 110, gap: 8 }, text('', title, { style: 'label', size: 22 }), text(counter, '0', { style: 'label', size: 22, color: 'accent' })),
  list(name, 'SelectCouponsItem', { x, y: 150, w: LINE.w, h: 304, select: 'none' }),
]

const payCom = part(
  'payCom',
  { x: 40, y: 496, w: 420, h: 64, opaque: false, controllers: { moneyType: [...KINDS], ctrl: 2 } },
  row(
    { live: true, at: 'left', gap: 8 },
    text('', '应付'),
    ...coins(KINDS, 32),
    text('txtPay', '0', { style: 'number', size: 32 }),
    text('', '　已优惠', { color: 'good', show: { ctrl: 1 } }),
    text('txtSave', '0', { style: 'number', color: 'good', show: { ctrl: 1 } }),
  ),
)

/**
 * The pivot lies in the middle, so that the window pops from there. Both transitions of MainUI
 * find it by this name.
 */
const uiCom = part(
  'uiCom',
  { at: 'center', ...SHEET, on: 'paper', pivot: [0.5, 0.5] },
  paper({ at: 'fill' }),
  seal('coupon', 48, { x: 36, y: 30 }),
  text('', '选择优惠券', { style: 'dialog', x: 100, y: 32 }),
  check('btnNoUse', '不使用优惠券', { at: 'top-right', x: -40, y: 22 }),
  rule(SHEET.w - 72, { x: 36, y: 94 }),
  ...shelf(40, '可用', 'txtUseNum', 'useList'),
  ...shelf(504, '不可用', 'txtNoUseNum', 'noUseList'),
  rule(SHEET.w - 72, { x: 36, y: 472 }),
  payCom,
  row({ at: 'bottom-right', x: -40, y: -40, gap: 24 }, button('btnCancel', '取消', { w: 200 }), button('btnSure', '确定', { w: 200, style: 'primary' })),
)

uiPackage('SelectCoupons', { MainUI: screen({ transitions: { show: pop('in', 'uiCom'), hide: pop('out', 'uiCom') } }, uiCom), SelectCouponsItem })
