/*
 * Builds three windows for buying a gift bag, all on one frame. bagWindow lays out the sheet, the
 * list of possible contents and the buttons for one or five bags; each caller adds what stands on
 * the dark plate and says whether the odds can be looked up. That same choice decides where the
 * price goes: a window with odds shows it through PriceCom, one without puts it in the button's
 * title beside a coin.
 */
import type { Box } from './kit/index'
import {
  area,
  bare,
  button,
  closeMark,
  glow,
  holder,
  icon,
  list,
  panel,
  paper,
  part,
  pop,
  row,
  rule,
  screen,
  seal,
  tag,
  text,
  theme,
  uiPackage,
  use,
} from './kit/index'
import { coin } from './Store/common'

const SHEET = { w: 1000, h: 600 }
const SHOW = { x: 40, y: 118, w: 280, h: 442 }
/**
 * The buttons start at 344 and 664. At 296 wide they leave 24 between them and 40 to the sheet's
 * right edge.
 */
const BUY = { y: 496, w: 296 }

/** With a ticket for the whole bag, its sign is shown in place of the price. */
const PriceCom = bare(
  220,
  40,
  { opaque: false, controllers: { free: ['no', 'yes'], quan: ['no', 'yes'] } },
  row(
    { name: 'grpPrice', live: true, at: 'left', gap: 4 },
    holder('currencyIcon', 40, 40, { y: 5, show: { free: 'no', quan: 'no' } }),
    text('txtPrice', '0', { style: 'number', size: 26, show: { free: 'no', quan: 'no' } }),
    text('', '免费', { style: 'number', color: 'good', show: { free: 'yes', quan: 'no' } }),
    holder('quanIcon', 36, 36, { show: { quan: 'yes' } }),
    text('', '余', { size: 20, show: { quan: 'yes' } }),
    text('txtQuan', '0', { style: 'number', color: 'accent', show: { quan: 'yes' } }),
  ),
)

/**
 * `floor` lays a panel under the item, in the same rectangle as the holder.
 */
const dropCell = (floor: boolean) =>
  bare(
    136,
    148,
    { on: 'paper', controllers: { ctrlType: 3 } },
    ...(floor ? [panel({ at: 'top', y: 4, w: 104, h: 104 })] : []),
    holder('itemContainer', 104, 104, { at: 'top', y: 4 }),
    text('txtName', '', { style: 'label', at: 'bottom', y: -6, w: 132, align: 'center' }),
  )

/** `inTitle`: the price is the button's title, in money. */
function buyButton(name: string, words: string, x: number, inTitle: boolean): Box {
  const onNight = theme.words.main
  // Ends at x 136, clear of the price that begins at 150. `as const` keeps 'heading' and 'left' as
  // literal types when the object is spread.
  const label = { style: 'heading', size: 24, color: onNight, at: 'left', x: 24, w: 112 } as const
  // The coin gives way to the words for paying with a ticket when `quan` is 1; the title hides on
  // that page too.
  const beside = [
    coin('money', 30, { at: 'left', x: 152, show: { quan: 0 } }),
    text('', '用券一张', { ...label, color: theme.words.accent, x: 160, show: { quan: 1 } }),
  ]
  // priceCom and `title` are created in both kinds of button, so either can be found by name.
  // Without `inTitle` the title just starts out empty; with it priceCom is hidden.
  return button(name, '', {
    ...BUY,
    x,
    controllers: { quan: 2 },
    parts: [
      text('', `购买${words}`, { ...label, show: { quan: 0 } }),
      text('', `兑换${words}`, { ...label, show: { quan: 1 } }),
      use('priceCom', 'PriceCom', { at: 'left', x: 150, touch: false, hidden: inTitle }),
      text('title', '', { style: 'number', size: 26, color: onNight, at: 'left', x: 192, w: 90, show: { quan: 0 } }),
      ...(inTitle ? beside : []),
    ],
  })
}

/** `shown`: what stands on the dark plate at the left. */
function bagWindow(cell: string, hasOdds: boolean, ...shown: Box[]): Box {
  // The transitions name only uiCom, and its pivot in the middle makes it pop from its centre. The
  // two camp tags stand outside it, share one spot and are told apart by `ctrlType`. In the list,
  // four cells of 136 and three gaps of 16 fill the 592 exactly.
  return screen(
    { controllers: { ctrlType: ['none', 'human', 'ghost'] }, transitions: { show: pop('in', 'uiCom'), hide: pop('out', 'uiCom') } },
    area('bgCom', { at: 'fill' }),
    part(
      'uiCom',
      { at: 'center', ...SHEET, on: 'paper', pivot: [0.5, 0.5] },
      paper({ at: 'fill' }),
      seal('luck', 48, { x: 36, y: 30 }),
      text('txtBag', '', { style: 'dialog', x: 100, y: 32, w: 500, optional: true }),
      closeMark(),
      rule(SHEET.w - 72, { x: 36, y: 94 }),
      panel(
        SHOW,
        glow(280, { at: 'top', y: 50, alpha: 0.35 }),
        ...shown,
        ...(hasOdds ? [button('btnShowRate', '按住看概率', { style: 'link', at: 'bottom-right', x: -8, y: -8 })] : []),
      ),
      text('', '可能获得', { style: 'label', size: 22, x: 352, y: 114 }),
      list('itemList', cell, { x: 344, y: 152, w: 592, h: 324, columns: 4, gap: 16, select: 'none' }),
      buyButton('btnBuyOne', '1份', 344, !hasOdds),
      buyButton('btnBuySome', '5份', 664, !hasOdds),
    ),
    tag('', '五行者', 'time', { at: 'center', x: -412, y: -156, show: { ctrlType: 'human' } }),
    tag('', '审判者', 'plain', { at: 'center', x: -412, y: -156, show: { ctrlType: 'ghost' } }),
  )
}

// GifBagWindow4 is the one without odds, so it alone has its price in the button titles.
uiPackage('BuyGiftBag', {
  GifBagWindow3: bagWindow(
    'EquipsListItem',
    true,
    part('roleIcon', { at: 'top', y: 60, w: 280, h: 250, opaque: false }, holder('box', 310, 278)),
    holder('roleNameIcon', 200, 36, { at: 'top', y: 312 }),
    holder('goodsIcon', 72, 64, { at: 'bottom-left', x: 16, y: -20 }),
  ),
  GifBagWindow4: bagWindow('EquipsListItem', false, holder('goodsIcon', 200, 160, { at: 'top', y: 120 })),
  GifBagWindow5: bagWindow(
    'CommItem',
    true,
    holder('goodsIcon', 200, 160, { at: 'top', y: 120 }),
    icon('luck', 160, undefined, { at: 'top', y: 100 }),
    text('txtDesc', '每份随机开出一件', { size: 20, color: 'dim', at: 'top', y: 286, w: 240, align: 'center' }),
  ),
  EquipsListItem: dropCell(false),
  CommItem: dropCell(true),
  PriceCom,
})
