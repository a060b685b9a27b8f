/*
 * Builds the window for giving a present to another player and the one that confirms it. The giver
 * picks a present from a row of cells and a number from the count box, and the send button shows
 * the price. Controllers on the window choose the note under that button, and one on each cell
 * chooses between its price and the number already owned. The count box comes from a shared
 * builder, with this package's own set of numbers.
 */
import {
  bare,
  button,
  chosen,
  holder,
  list,
  loader,
  markButton,
  numberFont,
  paper,
  part,
  pop,
  rich,
  row,
  rule,
  sheetHead,
  text,
  theme,
  uiPackage,
  use,
} from './kit/index'
import { face } from './kit/pictures'
import { countBoxItems, darkScreen } from './kit/social'
import { rowFace } from './kit/surfaces'

const W = 1040
const CELL = { w: 148, h: 248 }

/**
 * The cell is larger than its face by 12 and 24, which gives room for the frame of 154 by 254 and
 * makes the gaps between neighbours. That is why lstGift has gap 0: its 960 hold exactly six cells
 * of 160. The count is written in HeldFnt, whose colour is already in the font, and white leaves
 * that as it is.
 */
const GiftListItem = bare(
  CELL.w + 12,
  CELL.h + 24,
  { as: 'radio', controllers: { owned: 2 } },
  face(rowFace(CELL.h), { at: 'center', ...CELL }),
  chosen({ at: 'center', w: CELL.w + 6, h: CELL.h + 6, show: { button: 'selected' } }),
  holder('iconContainer', 124, 124, { at: 'top', y: 20, touch: false }),
  text('title', '', { style: 'heading', size: 24, at: 'top', y: 142, w: 136, align: 'center' }),
  row({ at: 'top', y: 178, gap: 4, live: true }, text('', '壕气+', { style: 'hint' }), text('txtRichVal', '0', { style: 'hint' })),
  row(
    { at: 'top', y: 214, gap: 6, live: true, show: { owned: 0 } },
    holder('currencyIconBox', 28, 28, { touch: false }),
    text('costNum', '0', { style: 'number', size: 22 }),
  ),
  text('txtNum', '', { font: 'ui://Gift/HeldFnt', size: 22, color: '#FFFFFF', at: 'top', y: 212, w: 136, h: 32, align: 'center', show: { owned: 1 } }),
)

/**
 * Each label stands for the number beside it. The result holds more than one use: CountBox goes
 * into the window, and the whole record is registered below.
 */
const counts = countBoxItems('Gift', { 一心一意: 1, 十全十美: 10, 六六大顺: 66, 天长地久: 99, 我喜欢你: 520, 一生一世: 1314 })

/**
 * On "free" the coin and the price are hidden, and the live row closes up around the word. The
 * visible word is part of that row, so the button's own "title" is kept but hidden; showing it
 * would print over the row.
 */
const btnSend = button('btnSend', '赠送', {
  style: 'primary',
  x: W - 320,
  y: 440,
  w: 280,
  controllers: { type: ['costs', 'free'] },
  parts: [
    row(
      { at: 'center', gap: 8, live: true },
      holder('currencyIconBox', 30, 30, { touch: false, show: { type: 'costs' } }),
      rich('txtCostMoney', '0', { style: 'number', color: theme.inkOnLamp, touch: false, show: { type: 'costs' } }),
      text('', '赠送', { style: 'heading', color: theme.inkOnLamp }),
    ),
    text('title', '', { hidden: true }),
  ],
})

/**
 * The two notes under the button share one place and cannot meet: the red one needs hasEnoughMoney
 * at 0, the other needs it at 1 together with showCost at 1. With enough money and showCost at 0
 * there is no note.
 */
const uiCom = part(
  'uiCom',
  { at: 'center', w: W, h: 556, on: 'paper', controllers: { showCost: 2, hasEnoughMoney: 2 } },
  paper({ at: 'fill' }),
  ...sheetHead('gift', '赠送礼物', W),
  markButton('btnClose', 'close', { x: W - 90, y: 18 }),
  holder('moneyBox', 528, 64, { x: W - 640, y: 22 }),
  list('lstGift', 'GiftListItem', { axis: 'x', x: 40, y: 116, w: W - 80, h: CELL.h + 24, gap: 0 }),
  rule(W - 80, { x: 40, y: 404 }),
  holder('avatarBox', 76, 76, { x: 44, y: 434 }),
  text('', '送给', { style: 'hint', x: 136, y: 440 }),
  text('txtReceiver', '', { style: 'number', x: 136, y: 470, w: 250, optional: true }),
  use('cbbSendNum', counts.CountBox, { x: W - 624, y: 440 }),
  btnSend,
  text('', '背包里不够的部分需要购买', { style: 'hint', x: W - 320, y: 508, w: 280, align: 'center', show: { showCost: 1, hasEnoughMoney: 1 } }),
  text('', '余额不足', { style: 'hint', color: 'danger', x: W - 320, y: 508, w: 280, align: 'center', show: { hasEnoughMoney: 0 } }),
)

const GiftListWindow = darkScreen(undefined, uiCom)

/**
 * The pivot is in the middle so that t1 shrinks or grows the window about its centre. The {v} in
 * txtRichVal is a slot for the value, so it has to stay in the text.
 */
const GiftSentWindow = bare(
  520,
  440,
  { pivot: [0.5, 0.5], transitions: { t1: pop('out') } },
  text('', '礼物已送出', { style: 'title', at: 'top', outline: true }),
  loader('icon', { at: 'top', y: 72, w: 180, h: 180 }),
  text('txtSendNum', '', { style: 'number', size: 40, color: 'accent', x: 360, y: 190, w: 160, outline: true }),
  text('txtRichVal', '壕气值+{v}', { style: 'number', at: 'top', y: 280, w: 400, align: 'center', outline: true }),
  button('btnOK', '好的', { style: 'primary', at: 'bottom', y: -24, w: 220 }),
)

/**
 * The letter B stands for the word before the number, so a text such as B12 is drawn as that word
 * and 12.
 */
const HeldFnt = numberFont({ B: '拥有 ' }, 22, theme.words.good)

uiPackage('Gift', { ...counts, GiftListItem, GiftListWindow, GiftSentWindow, HeldFnt })
