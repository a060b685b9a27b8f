/** Coffins: what one may hold, and what has come out. */
import { plate } from '../kit/hud'
import { area, bare, button, holder, list, markButton, part, screen, text, theme, veil } from '../kit/index'
import { comeIn, line, notice, pivotFor, sentence } from '../kit/notices'

/**
 * Defines a dialog that lists a coffin's contents with buttons to open it or to close the dialog,
 * and two passing notices that take no touches. The dialog and the gift notice both fill their
 * lists with the cell exported as "item", so that key and the name in the lists must stay the
 * same.
 */
const skin = screen(
  {},
  veil(theme.veil[0], 0.4),
  area('bg', { at: 'fill' }),
  part(
    'skin',
    { at: 'center', w: 520, h: 320, pivot: [0.5, 0.5], transitions: { show: comeIn() }, auto: ['show'] },
    plate({ w: 520, h: 320 }),
    text('', '一口棺椁', { style: 'dialog', y: 20, w: 520, color: 'accent', align: 'center' }),
    text('descTxt', '', { x: 24, y: 76, w: 472, align: 'center' }),
    list('list', 'item', { x: 24, y: 130, w: 472, h: 65, axis: 'x', align: 'center', scroll: false }),
    button('openBtn', '开启', { style: 'primary', at: 'bottom', y: -28 }),
    markButton('closeBtn', 'close', { at: 'top-right', x: -4, y: 4 }),
  ),
)

/**
 * Seats are pages 1 to 5 of the six in "human". Page 0 has no look of its own and keeps the
 * general words; page 3 names seat 3.
 */
const SEATS = [1, 2, 3, 4, 5]
/** Below the other notices at the right. */
const GetGift = notice(
  268,
  64,
  { ...pivotFor([640, 140], [928, 242], 268, 64), touch: false, auto: ['t0'] },
  part(
    'titleCom',
    { w: 130, h: 64, controllers: { human: 6 } },
    line('', '有人开棺得到', 14, 116, {
      size: 18,
      looks: { human: Object.fromEntries(SEATS.map((seat) => [seat, { text: `${seat}号开棺得到` }])) },
    }),
  ),
  part('itemsCom', { x: 130, w: 134, h: 64 }, list('itemList', 'item', { w: 134, h: 64, axis: 'x', gap: 2, scroll: false })),
)

/**
 * Two cells of 65 and a gap of 2 take 132, which fits the 134 of the gift list.
 */
export const items = {
  item: bare(65, 65, {}, holder('boxComp', 65, 65)),
  skin,
  GetGift,
  DaZhongZi: sentence(348, 40, { ...pivotFor([640, 140], [466, 576], 348, 40), touch: false, auto: ['t0'] }, 'summon', '棺椁里爬出了僵尸，快躲开！'),
}
