/** Packs for real money, the season card and the VIP level. */
import { MoneyName } from '#common/define/Enums'
import type { Box, Place } from '../kit/index'
import { bare, button, holder, icon, list, numberFont, part, progress, row, rule, tag, text, theme, use } from '../kit/index'
import { face } from '../kit/pictures'
import { buttonFaces, panelFace, tagFace } from '../kit/surfaces'
import { cardFace, coin, PAGE, shopPage, WIDENS } from './common'

/**
 * The grid in the single window steps by this size plus a gap of 16, so a change here also calls
 * for new numbers in PACKS_AT.
 */
export const PACK = { w: 216, h: 232 }
/**
 * Room for three packs across and two down with gaps of 16: 3 * 216 + 2 * 16 = 680 and 2 * 232 +
 * 16 = 480.
 */
export const PACKS_AT = { y: 112, w: 680, h: 480 }
/**
 * As high as the block of packs and placed at the same y, so the upper and lower edges of the two
 * line up.
 */
const SEASON = { w: 340, h: 480 }

/** More for each dearer pack: how many stand in front, how many behind, and their size. They stay below the tag of a gift. */
const HEAPS = [
  [1, 0, 72],
  [2, 0, 64],
  [3, 0, 58],
  [3, 1, 52],
  [3, 2, 50],
  [4, 3, 48],
]

/** The heap of the pack with this index. */
export function packHeap(index: number, place: Place = {}): Box {
  // An index past the table takes the last row, so a seventh pack gets [4, 3, 48] like the sixth.
  // A negative index finds no row, and the destructuring throws.
  const [front, behind, size] = HEAPS[Math.min(index, HEAPS.length - 1)]
  // Spreads the coins evenly about the middle, each 0.96 of a coin from the next so that they
  // overlap a little. Three coins of 58 get x = -55.68, 0 and 55.68. A count of 0 gives an empty
  // list, which is how the first three packs have no back row.
  const line = (count: number, y: number) =>
    Array.from({ length: count }, (_, i) => coin('emoney', size, { at: 'bottom', x: (i - (count - 1) / 2) * 0.96 * size, y }))
  // The back row goes first so that the front row is drawn over it, and it is raised by two thirds
  // of a coin: 31.68 for coins of 48. The top of that heap is then at 79.68, inside the height of
  // 104.
  return part('', { w: 180, h: 104, opaque: false, ...place }, ...line(behind, -0.66 * size), ...line(front, 0))
}

/** A pack's card without its heap and its price. `extra`: when the gift on top is shown. */
export const packCard = (extra: Place['show']): Box[] => [
  cardFace(PACK.w, PACK.h, theme.currency.emoney[1], 156),
  text('txtMoney', '', { style: 'heading', size: 24, at: 'top', y: 118, w: PACK.w - 20, align: 'center' }),
  part(
    '',
    { x: 8, y: 8, w: 84, h: 28, opaque: false, show: extra },
    face(tagFace('news'), { at: 'fill' }),
    row({ live: true, at: 'center', gap: 2 }, text('', '赠', { style: 'label', size: 18 }), text('txtSend', '0', { style: 'label', size: 18 })),
  ),
]

/**
 * The lines for the three states lie in one place, and `show` is the index of the page of `full`
 * on which a line is seen: 0 for 'rising', 1 for 'top', 2 for 'dropped'. The order of those names
 * in vipCom must therefore match the numbers passed here.
 */
const line = (show: number, ...boxes: Box[]) =>
  part('', { x: 300, y: 14, w: 520, h: 36, opaque: false, show: { full: show } }, row({ live: true, at: 'left', gap: 6 }, ...boxes))
const figure = (name: string) => text(name, '0', { style: 'number', color: 'accent' })

/**
 * The page refers to this by the string 'vipCom', so it has to be published under that key, as
 * rechargeItems does.
 */
const vipCom = bare(
  PAGE.w,
  96,
  { controllers: { full: ['rising', 'top', 'dropped'] } },
  face(panelFace(96), { at: 'fill' }),
  holder('vipIcon', 112, 80, { x: 16, y: 8 }),
  row({ live: true, x: 140, y: 28, gap: 6 }, text('', '贵族', { style: 'heading' }), text('labLevel', '0', { style: 'heading', color: 'accent' })),
  line(0, text('', '再充值'), figure('labEmoney'), text('', `${MoneyName.emoney}即可成为贵族`), figure('labNextLevel')),
  line(1, text('', '已是最高等级的贵族')),
  line(2, text('', '任意充值即可恢复到贵族'), figure('labDownLevel')),
  progress('progress', { x: 300, y: 60, w: 520 }),
  button('', '查看特权', { at: 'right', x: -16, w: 168 }),
)

/** The cell in it only shows its glow, so this item has a sign of its own. */
const giveItem = bare(
  300,
  50,
  { controllers: { showDayC: 2, nameC: ['none', 'flow', 'other'] } },
  holder('itemBox', 56, 50, { x: 3, y: 1, scale: 0.9 }),
  icon('recommend', 32, undefined, { x: 12, y: 9, show: { nameC: 'flow' } }),
  icon('gift', 32, undefined, { x: 12, y: 9, show: { nameC: 'other' } }),
  text('txtName', '', { style: 'label', at: 'left', x: 64, w: 160, optional: true }),
  tag('txtDay', '90天', 'time', { at: 'right', w: 64, show: { showDayC: 1 } }),
)

/**
 * The rewards' list is laid out for three cells of 126 and then scaled: 386 * 0.8 is about 309,
 * which fits in the card's 340. The list of gifts holds two rows of giveItem: 2 * 50 + 2 = 102 of
 * its 104. It finds its cell by name, so giveItem must be in the same package.
 */
const seasonCard = part(
  'seasonCard',
  { at: 'top-right', y: PACKS_AT.y, ...SEASON },
  cardFace(SEASON.w, SEASON.h, theme.quality[5], 92),
  holder('flowCom', SEASON.w, 92),
  text('', '季卡', { style: 'dialog', x: 24, y: 6 }),
  row(
    { live: true, x: 24, y: 54, gap: 4 },
    text('', '总价值', { size: 20 }),
    text('txtTotal', '0', { style: 'label', color: 'accent' }),
    text('', '元，立省', { size: 20 }),
    text('txtSheng', '0', { style: 'label', color: 'accent' }),
    text('', '元', { size: 20 }),
  ),
  text('', '每日可领', { style: 'hint', x: 24, y: 100 }),
  list('lstMonthReward', 'commui/ItemBox', { axis: 'x', x: 16, y: 134, w: 3 * 126 + 8, h: 126, scale: 0.8, gap: 0, select: 'none' }),
  rule(SEASON.w - 48, { x: 24, y: 252 }),
  text('', '购卡即送', { style: 'hint', x: 24, y: 260 }),
  list('giveList', 'giveItem', { x: 20, y: 288, w: 300, h: 104, gap: 2, select: 'none' }),
)

/**
 * One colour for the words on the main button and for the glyphs of PriceFont, so the price and
 * the text that replaces it match.
 */
const { label } = buttonFaces.primary

/** `packs`: the part of the page that shows the six packs. */
export function rechargePage(pkgName: string, ...packs: Box[]): Box {
  // The font is looked up by its package, so pkgName must be the package that rechargeItems goes
  // into. The glyphs get their colour when the font is built, which is why the text itself is
  // plain white.
  const price = { font: `ui://${pkgName}/PriceFont`, size: 28, color: '#FFFFFF', at: 'center', w: 280, h: 40, align: 'center' } as const
  // The button comes after the season card because it lies on top of it: 300 wide and 20 from the
  // right, it is centred in the card's 340. The price and the words for collecting share its
  // middle, and `c1` shows one or the other.
  return shopPage(
    {},
    use('comVip', 'vipCom', WIDENS),
    ...packs,
    seasonCard,
    button('emoneyMouth', '', {
      style: 'primary',
      at: 'top-right',
      x: -20,
      y: 512,
      w: 300,
      controllers: { c1: ['onSale', 'owned'] },
      parts: [
        text('title', '', { ...price, show: { c1: 'onSale' } }),
        text('', '前往领取', { style: 'heading', color: label, at: 'center', w: 280, align: 'center', show: { c1: 'owned' } }),
      ],
    }),
  )
}

/**
 * A text in PriceFont writes the letter y to show 元 and the letter q to show the whole phrase
 * 前往领取, so code that fills such a text must use the letters and not the characters.
 */
export const rechargeItems = { vipCom, giveItem, PriceFont: numberFont({ y: '元', q: '前往领取' }, 28, label) }
