/** The shop whose stock changes. */
import { bare, button, holder, icon, list, oldPrice, part, row, text, theme } from '../kit/index'
import { face } from '../kit/pictures'
import { buttonFace, disabledLabel, panelFace } from '../kit/surfaces'
import type { Currency } from './common'
import { cardFace, coin, coins, GROWS, PAGE, shopPage, WIDENS } from './common'

/**
 * Three cells and two gaps of 16 take 3 × 334 + 32 = 1034 of the page's 1036; a wider cell would
 * no longer fit three in a row.
 */
const CELL = { w: 334, h: 236 }
/**
 * Starts 16 below the head of 88 and ends at 104 + 488 = 592, the foot of the page.
 */
const SHELF = { y: 104, w: PAGE.w, h: 488 }
const KINDS = ['money', 'smoney', 'emoney'] as const
/**
 * The plate covers y 160 to 224 of the cell: 236 - 12 - 64 = 160. The coin and the price are
 * placed by numbers of their own around its middle at 192, so they have to move along with it.
 */
const PRICE = { at: 'bottom', y: -12, w: CELL.w - 24, h: 64 } as const
const words = { style: 'heading', at: 'center', w: 280, align: 'center' } as const

/**
 * "buyed" outranks "free": on its page 1 the sold plate shows whatever "free" says, and on page 0
 * "free" chooses between price and gift. The coin needs "moneyType" to match as well. Each quality
 * has its own ground, and one without a colour takes a tone of the night.
 */
export const BinfenItem = bare(
  CELL.w,
  CELL.h,
  { controllers: { quality: theme.quality.length, free: 2, moneyType: [...KINDS], buyed: 2 } },
  ...theme.quality.map((color, quality) => cardFace(CELL.w, CELL.h, color || theme.night[4], 148, { show: { quality } })),
  holder('box', 126, 126, { x: 12, y: 12, looks: { buyed: { 1: { gray: true } } } }),
  // Free goods get a pointing hand below the words.
  text('txtName', '', { style: 'heading', size: 24, x: 148, y: 34, w: 176, looks: { free: { 1: { y: 12 } } } }),
  oldPrice('txtPrice2', { x: 148, y: 82, w: 170, looks: { free: { 1: { y: 46 } } } }),
  part('', { ...PRICE, show: { buyed: 1 } }, face(buttonFace('disabled', 64), { at: 'fill' }), text('', '已购买', { ...words, color: disabledLabel })),
  face(buttonFace('plain', 64), { ...PRICE, show: { buyed: 0, free: 0 } }),
  ...coins(KINDS, 30, { x: 118, y: 177 }, { buyed: 0, free: 0 }),
  text('txtPrice1', '', { style: 'number', size: 26, x: 156, y: 174, w: 140, show: { buyed: 0, free: 0 } }),
  part(
    '',
    { ...PRICE, show: { buyed: 0, free: 1 } },
    face(buttonFace('primary', 64), { at: 'fill' }),
    text('', '免费领取', { ...words, color: theme.inkOnLamp }),
  ),
)

/**
 * `x` counts from the page's right edge, so it is negative. The buttons are 184 wide; at -12 and
 * -212 they stand 16 apart.
 */
const refresh = (name: string, kind: Currency, x: number) =>
  button(name, '', {
    at: 'top-right',
    x,
    y: 12,
    w: 184,
    parts: [
      text('', '刷新', { style: 'heading', size: 24, at: 'left', x: 28, w: 52 }),
      coin(kind, 28, { at: 'left', x: 88 }),
      text('title', '', { style: 'number', at: 'left', x: 122, w: 54 }),
    ],
  })

/**
 * `comAni` has the same place and growth as the list and comes after it, so an animation in it
 * plays over the goods. It takes no touches, or it would keep taps from the cells beneath.
 */
export const binfenPage = () =>
  shopPage(
    {},
    face(panelFace(88), { w: PAGE.w, h: 88, ...WIDENS }),
    part(
      'autoRefreshCom',
      { x: 24, y: 26, w: 280, h: 36, opaque: false },
      icon('time', 28, 'accent', { at: 'left' }),
      text('', '下次上新', { at: 'left', x: 38 }),
      text('txtRefreshTime', '', { style: 'number', color: 'accent', at: 'left', x: 136, w: 130 }),
    ),
    row(
      { live: true, x: 320, y: 30, gap: 4 },
      text('', '再刷新', { size: 20, color: 'dim' }),
      text('txtRefreshCount', '5', { style: 'label', color: 'accent' }),
      text('', '次必有免费好物', { size: 20, color: 'dim' }),
    ),
    refresh('btnRefresh2', 'jingcui', -212),
    refresh('btnRefresh1', 'emoney', -12),
    list('lstItem', 'BinfenItem', { ...SHELF, ...GROWS, columns: 3, gap: 16, select: 'none' }),
    part('', { ...SHELF, ...GROWS, clip: true, opaque: false, touch: false }, holder('comAni', SHELF.w, SHELF.h, { at: 'fill' })),
  )
