/** Before anything is spent: what it is, how many, and what it costs. */
import type { Box, Page, Part, Place } from '../kit/index'
import {
  button,
  cellFloor,
  cellFrame,
  face,
  fade,
  icon,
  list,
  named,
  panel,
  part,
  pictureHolder,
  pop,
  rich,
  row,
  rule,
  screen,
  seal,
  text,
  theme,
  use,
} from '../kit/index'
import { kinds } from './badges'
import { WindowFrame } from './windows'

/**
 * Both animations are addressed to the child "winCom", so the part that purchase builds must keep
 * that name. The screen around it stays still and, not being opaque, leaves touches beside the
 * sheet to what lies below.
 */
const opening = { opaque: false, transitions: { show: pop('in', 'winCom'), hide: pop('out', 'winCom') } }

/** A sheet with a price. The cancel button is called "canleBtn" in all of them. */
function purchase(title: string, controllers: Part['controllers'], price: Record<string, Page> | 'in items', ...boxes: Box[]): Box {
  // A price given as a record is a show condition, spread into the label, the coins and the number
  // alike. With { free: 'no' } they give way on the page "yes", where buyOneWindow has its own
  // "免费" at the same spot. An empty record sets no condition.
  const shown = price === 'in items' ? {} : price
  // When the price is paid in items no coin is built at all. ExchItemWindow then puts "exchIcon"
  // at 110, 374, nearly where a coin would stand at 112, 376.
  const coins = price === 'in items' ? [] : kinds
  // The caller's boxes go between the name and the rule at y 318, so they have to end above it.
  // The confirming button takes the first two characters of the title: "兑换道具" gives "兑换", which
  // means that a new title must begin with a verb of two characters. The caller's controllers are
  // spread after ctrlType, so one of the same name would replace it.
  return screen(
    opening,
    part(
      'winCom',
      { at: 'center', w: 760, h: 466, on: 'paper', pivot: [0.5, 0.5], controllers: { ctrlType: named(...kinds), ...controllers } },
      use('winFrame', WindowFrame, { at: 'fill', title, pages: { showTitle: 'usual' } }),
      seal('shop', 48, { x: 36, y: 30 }),
      text('nameTxt', '', { style: 'heading', size: 28, x: 252, y: 118, w: 460 }),
      ...boxes,
      rule(688, { x: 36, y: 318 }),
      text('', '合计', { size: 20, color: 'dim', x: 52, y: 380, show: shown }),
      ...coins.map((kind) => icon(kind, 36, theme.currency[kind].join(' > '), { x: 112, y: 376, show: { ctrlType: kind, ...shown } })),
      text('numTxt', '', { style: 'number', size: 32, x: 158, y: 372, w: 180, show: shown }),
      button('canleBtn', '取消', { at: 'bottom-right', x: -244, y: -40, w: 166 }),
      button('sureBtn', title.slice(0, 2), { at: 'bottom-right', x: -48, y: -40, w: 180, style: 'primary' }),
    ),
  )
}

/**
 * The cell ends at x 216 and y 294, clear of the texts at x 252 and the rule at y 318. A picture
 * shown 104 wide is centred by (168 - 104) / 2 = 32 and lands at 80, 158.
 */
const CELL = { x: 48, y: 126, w: 168, h: 168 } as const
/** A large cell; the code puts the picture into "itemIcon". */
const cell = (picture: number, shown = picture, show?: Record<string, Page>) => [
  face(cellFloor(3, CELL.w), { ...CELL, show }),
  pictureHolder('itemIcon', picture, shown, { x: CELL.x + (CELL.w - shown) / 2, y: CELL.y + (CELL.h - shown) / 2, show }),
  face(cellFrame(3, CELL.w), { ...CELL, show }),
]

/** The item's own cell in the same place. Its square is 110 wide, so it is scaled up. */
const ENLARGED = CELL.w / 110
/**
 * The scale is spread last, so a place cannot change it. A shift in a place is measured outside
 * the scaled child and has to be multiplied by ENLARGED itself, while a pivot is a fraction and
 * needs no such factor.
 */
const itemCell = (item: string, place: Place) => part('itemIcon', { ...CELL, opaque: false }, use(item, item, { ...place, scale: ENLARGED }))

/**
 * The height is left to each window, because it depends on what follows: 130 ends at y 292 above
 * the rule, 64 ends at 226 before the amount row at 238, and 96 ends at 258 before the line at
 * 264.
 */
const describing = { size: 20, color: 'dim', x: 252, y: 162, w: 460, shrink: true } as const

/** A minus button, a bar with the number as its title, and a plus button. */
const howMany = (show?: Record<string, Page>) =>
  row(
    { x: 252, y: 238, gap: 12, show },
    button('subBtn', '', { w: 64, mark: 'minus' }),
    part(
      'slider',
      { as: 'slider', w: 308, h: 64, options: { min: 1, wholeNumbers: true } },
      text('title', '1', { style: 'number', at: 'top', y: -18, w: 80, align: 'center' }),
    ),
    button('addBtn', '', { w: 64, mark: 'plus' }),
  )

/**
 * The frame keeps its own 600 by 344 here, and the rest is placed from the middle of the screen.
 * The seal at -240, -118 therefore comes out 36 from the frame's left edge and 30 from its top, as
 * on the other sheets.
 */
const CostTrainingTicketWindow = screen(
  { opaque: false, transitions: { show: fade(0, 1), hide: fade(1, 0) } },
  use('winFrame', WindowFrame, { at: 'center', title: '参加训练', pages: { showTitle: 'usual' } }),
  seal('gym', 48, { at: 'center', x: -240, y: -118 }),
  // On a dark ground, because the names have a bright colour.
  panel({ at: 'center', y: -8, w: 520, h: 104 }),
  rich('txtContent', '', { size: 24, at: 'center', y: -8, w: 488, grow: true, align: 'center' }),
  button('btnStart', '', { at: 'center', y: 100, w: 220, style: 'primary', icon: 'passTicket' }),
)

/**
 * The reward list of buyRoleWindow is scaled too: 138 by 126 becomes about 211 by 192, so it ends
 * near x 247 and y 306, just short of the texts and the rule. It shares its place with the cell,
 * and ctrlSkin shows one or the other.
 */
export const purchases = {
  buyOneWindow: purchase(
    '购买道具',
    { free: ['no', 'yes'] },
    { free: 'no' },
    ...cell(104),
    text('descLabel', '', { ...describing, h: 130 }),
    text('', '免费', { style: 'number', size: 32, color: 'good', x: 52, y: 372, show: { free: 'yes' } }),
  ),
  buyMoreWindow: purchase('购买道具', {}, {}, ...cell(104), text('descTxt', '', { ...describing, h: 64 }), howMany()),
  buyOneItemWindow: purchase('购买道具', {}, {}, itemCell('ItemBox', { x: -8 * ENLARGED, y: -8 * ENLARGED }), text('descLabel', '', { ...describing, h: 130 })),
  buyRoleWindow: purchase(
    '购买商品',
    { ctrlSkin: ['icon', 'rewards'] },
    {},
    ...cell(104, 162, { ctrlSkin: 'icon' }),
    list('lstReward', 'ItemBox', { x: 36, y: 114, w: 138, h: 126, scale: ENLARGED, axis: 'x', gap: 0, show: { ctrlSkin: 'rewards' } }),
    text('descTxt', '', { ...describing, h: 96 }),
    text('txtDesc', '', { size: 20, color: 'accent', x: 252, y: 264, w: 460, show: { ctrlSkin: 'rewards' } }),
  ),
  ExchItemWindow: purchase(
    '兑换道具',
    { isBatch: ['no', 'yes'] },
    'in items',
    itemCell('ItemBaseBox', { pivot: [8 / 126, 8 / 126, 1] }),
    text('descCom', '', { ...describing, h: 64 }),
    howMany({ isBatch: 'yes' }),
    pictureHolder('exchIcon', 71, 40, { x: 110, y: 374 }),
  ),
  CostTrainingTicketWindow,
}
