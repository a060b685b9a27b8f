/*
 * Builds the bag screen and the compose screen, together with the item parts they show. Both put a
 * five-column grid beside a paper sheet of the same place and size. In the bag, the info page
 * decides whether the sheet shows an empty note or an item, and the op page picks the buttons at
 * its foot. In the compose screen the sheet holds three slots and the cost.
 */
import type { Picture } from './kit/Book'
import {
  bare,
  button,
  drawing,
  face,
  glow,
  holder,
  icon,
  list,
  moneyPlace,
  page,
  panel,
  paper,
  part,
  rich,
  rule,
  screen,
  screenHead,
  stain,
  steps,
  tabs,
  text,
  theme,
  tile,
  uiPackage,
  use,
} from './kit/index'
import { MIDDLE, stage } from './kit/results'
import { cloud, roofPath } from './kit/scenery'
import { emptyNote } from './kit/social'
import { box, clipped, disc, path } from './kit/svg'

/**
 * The list inside is 630 wide, exactly five BagItems of 126 without a gap. Four rows take 4 * 126
 * + 3 * 7 = 525 of its 534 units, and a fifth would begin at 532.
 */
const GRID = { x: 216, y: 104, w: 650, h: 592 }
const SHEET = { x: 878, y: 104, w: 378, h: 592 }
/**
 * The width left on the sheet after a margin of 26 on both sides: 378 - 52.
 */
const INNER = 326

/** Four whole rows, also on phones, where they are a little larger: the list ends before the badges of the next one. */
const grid = (item: string) => [panel(GRID), list('itemList', item, { x: GRID.x + 5, y: 152, w: 630, h: 534, columns: 5, gap: 0, lineGap: 7, select: 'none' })]

/** Digits lie on the picture of the item, so they bring a dark corner along, as wide as they are. */
const corner: Picture = {
  ...drawing(40, 31, path('M0 31V12A12 12 0 0 1 12 0H40V19A12 12 0 0 1 28 31Z', theme.night[0], { alpha: 0.82 }), { name: 'amount' }),
  slice: [14, 0, 14, 0],
}
/**
 * Shared by the dark corner and the digits, so that they appear and vanish together.
 */
const several = { show: { several: 'yes' } }

/**
 * The amount is anchored by its right edge at x 107, so longer numbers grow to the left. The
 * corner follows its left edge and its width, and is listed first to lie beneath the digits.
 */
const BagItem = bare(
  126,
  126,
  { controllers: { several: ['no', 'yes'] } },
  use('', 'commui/ItemBox'),
  face(corner, { optional: true, x: 91, y: 84, w: 24, ...several, touch: false, follow: { txtAmount: ['left-left', 'width'] } }),
  text('txtAmount', '', { optional: true, style: 'label', size: 22, x: 107, y: 84, h: 31, pivot: [1, 0, 1], touch: false, ...several }),
)

/**
 * The two pages exclude each other: an open place shows its picture, a closed one a lock, on the
 * same stain.
 */
const AttachedPicItem = bare(
  50,
  50,
  { controllers: { state: ['open', 'closed'] } },
  stain({ at: 'fill' }),
  holder('iconCom', 48, 48, { x: 1, y: 1, show: { state: 'open' } }),
  icon('lock', 28, 'off', { at: 'center', show: { state: 'closed' } }),
)

/**
 * The stripe and the words stay on both pages; the portrait page adds a small picture at the
 * right.
 */
const AttachedPropItem = bare(
  INNER,
  70,
  { on: 'paper', controllers: { state: ['portrait', 'words'] } },
  stain({ at: 'fill' }),
  face(drawing(5, 70, box(0, 0, 5, 70, 2, theme.brass[2]), { name: 'stripe' })),
  holder('iconCom', 48, 48, { at: 'right', x: -8, show: { state: 'portrait' } }),
  rich('propTxt', '', { style: 'label', size: 20, x: 12, y: 7, w: INNER - 20, h: 62 }),
)

/** The page is the number of bonuses that are active. The last page shows nothing. */
const ItemAttachedCom = bare(
  INNER,
  240,
  { on: 'paper', controllers: { state: 4 } },
  list('roleList', 'AttachedPicItem', { w: INNER, h: 50, axis: 'x', gap: 12, align: 'center', scroll: false, show: { state: [0, 1, 2] } }),
  part('txtCom', { y: 56, w: INNER, h: 54, show: { state: [0, 1] } }, text('tipTxt', '', { style: 'hint', w: INNER, h: 54, align: 'center' })),
  list('propList', 'AttachedPropItem', { y: 116, w: INNER, h: 148, gap: 8, scroll: false, show: { state: [1, 2] }, looks: { state: { 2: { y: 66 } } } }),
)

/** The head of the sheet: a strip of the night with hollowed corners, in which the item's own colours shine. */
function nightBand(w: number, h: number) {
  const r = 14
  // The corner arcs run with sweep flag 0, which bends them inward. Both sides must be longer than
  // 2 * r = 28, or the straight edges would run backward.
  const edge = `M${r} 0H${w - r}A${r} ${r} 0 0 0 ${w} ${r}V${h - r}A${r} ${r} 0 0 0 ${w - r} ${h}H${r}A${r} ${r} 0 0 0 0 ${h - r}V${r}A${r} ${r} 0 0 0 ${r} 0Z`
  // A house is drawn around its own origin and then moved. The walls are 40 high and start at y
  // 112 or lower, so they reach past the 140 units of the band, down to 168 for the first. The
  // places are fixed numbers and don't adapt to another width or height.
  const roofs = [
    [60, 128],
    [196, 112],
    [296, 124],
  ].map(([x, y]) => `<g transform="translate(${x} ${y})">${path(roofPath(128, 24), theme.night[1])}${box(-40, 0, 80, 40, 0, theme.night[1])}</g>`)
  // Later shapes cover earlier ones: ground, disc, cloud, then the roofs in front.
  const inside =
    box(0, 0, w, h, 0, `${theme.night[3]} > ${theme.night[2]}`) +
    disc(w - 46, 44, 70, theme.night[4], { alpha: 0.5 }) +
    cloud(120, 96, 0.8, 0.1) +
    roofs.join('')
  // Clipping is needed, not just for the corners: the disc and the walls extend beyond the band.
  return drawing(w, h, clipped('band', edge, inside), { name: 'band' })
}

/**
 * Page 0 of state has no role line, so the name moves from y 26 to 50, nearer the middle of the
 * band. The description grows with its text and pushes the rule down, while the container below
 * stays at y 234.
 */
const itemInfoCom = part(
  'itemInfoCom',
  { x: SHEET.x + 26, y: SHEET.y + 26, w: INNER, h: 466, on: 'paper', controllers: { state: 2 }, show: { info: 1 } },
  face(nightBand(INNER, 140)),
  holder('itemInfoBox', 104, 104, { x: 16, y: 18 }),
  text('nameTxt', '', { style: 'heading', size: 28, color: theme.words.main, x: 136, y: 26, w: 180, looks: { state: { 0: { y: 50 } } } }),
  text('roleTxt', '', { size: 20, color: theme.brass[0], x: 136, y: 74, w: 180, show: { state: 1 } }),
  // A number that says nothing to a player.
  text('itemId', '', { x: 136, y: 104, w: 180, hidden: true }),
  rich('descTxt', '', { style: 'heading', size: 22, x: 8, y: 154, w: INNER - 16, align: 'center', grow: true }),
  rule(INNER - 20, { x: 10, y: 194, follow: { descTxt: 'top-bottom' } }),
  rich('txtUseCnt', '', { style: 'number', y: 424, w: INNER, align: 'center' }),
  holder('attachedContainer', INNER, 240, { y: 234, touch: false }),
)

/**
 * Divides the sheet's inner width into three columns of 111 with gaps of 7. foot(1, 2) gives x 878
 * + 26 + 111 = 1015 and width 215; foot(0, 3) gives 333 - 7 = 326, the full inner width.
 */
const foot = (third: number, thirds = 1) => ({ x: SHEET.x + 26 + 111 * third, y: 602, w: 111 * thirds - 7, size: 24 })
/**
 * Ties a button to an item being shown and to the given op pages, so none of them stands beside
 * the empty note.
 */
const on = (...op: number[]) => ({ show: { info: 1, op } })

/**
 * Four tabs share a controller of five pages because firstPage 1 leaves page 0 without a tab. The
 * op pages keep the foot free of overlaps: on page 2, for example, sell, upgrade and equip take
 * one column each, while on page 5 the exchange button has the whole width to itself. Page 0 shows
 * no button there.
 */
const BagUI = screen(
  { cut: { x: 600, y: 590 }, controllers: { tab: 5, info: 2, op: 6, isIOS: 2 } },
  page(),
  ...screenHead('backBtn', 'bag', '背包'),
  moneyPlace(),
  stage(
    tabs(
      'tab',
      { tabAllBtn: '全部', tabFiveEleBtn: '五行者', tabJudgeBtn: '审判者', tabOtherBtn: '其他' },
      { x: 24, y: 112, firstPage: 1, icons: { tabAllBtn: 'bag', tabFiveEleBtn: 'human', tabJudgeBtn: 'ghost', tabOtherBtn: 'more' } },
    ),
    ...grid('BagItem'),
    text('', '背包容量', { color: 'dim', x: 240, y: 118 }),
    text('totalTxt', '', { style: 'number', x: 340, y: 119, w: 200 }),
    paper(SHEET),
    part('', { ...SHEET, on: 'paper', opaque: false, touch: false, show: { info: 0 } }, emptyNote('bag', '这里还没有物品', { at: 'center' })),
    itemInfoCom,
    button('sellBtn', '出售', { ...foot(0), ...on(1, 2, 3, 4) }),
    button('useBtn', '使用', { ...foot(1, 2), style: 'primary', ...on(1) }),
    button('updateBtn', '升级', { ...foot(1), ...on(2) }),
    button('useBtn2', '装备', { ...foot(2), style: 'primary', ...on(2) }),
    button('useBtn3', '使用', { ...foot(1), ...on(3) }),
    button('composeBtn', '合成', { ...foot(2), style: 'primary', ...on(3) }),
    text('', '已过期', { style: 'heading', color: theme.seal[1], ...foot(1, 2), h: 64, align: 'center', ...on(4) }),
    button('exchBtn', '兑换', { ...foot(0, 3), style: 'primary', controllers: { color: 2 }, ...on(5) }),
  ),
)

/**
 * The potion marks a slot that still waits for an item; the container replaces it on the filled
 * page.
 */
const ComposeBox = tile(
  '',
  { w: 126, h: 126, controllers: { state: ['empty', 'filled'] } },
  stain({ x: 8, y: 8, w: 110, h: 110 }),
  icon('potion', 44, theme.brass[2], { at: 'center', show: { state: 'empty' } }),
  holder('itemContainer', 126, 126, { touch: false, show: { state: 'filled' } }),
)

/**
 * The key must match the name of the glow in composeCom. The last step ends at alpha 0, so the
 * glow doesn't stay on the slots after 1.2 seconds.
 */
const flash = steps({
  effectCom: [
    [0, { scale: 0.3, alpha: 0 }],
    [0.4, { scale: 1.2, alpha: 1 }],
    [1.2, { scale: 1.4, alpha: 0 }],
  ],
})

/**
 * The upper slot is centred at 126 + 63 = 189, half of the sheet's width, and the lower two at 113
 * and 265, 76 to either side. The glow shares that middle: 39 + 150 = 189. Of the money pages,
 * short alone recolours the cost.
 */
const composeCom = part(
  'composeCom',
  { x: SHEET.x, y: SHEET.y, w: SHEET.w, h: 490, on: 'paper', controllers: { money: ['missing', 'enough', 'short'] }, transitions: { t0: flash } },
  text('', '三件合为一件', { style: 'heading', y: 32, w: SHEET.w, align: 'center' }),
  use('part0', ComposeBox, { x: 126, y: 84 }),
  use('part1', ComposeBox, { x: 50, y: 216 }),
  use('part2', ComposeBox, { x: 202, y: 216 }),
  part('effectCom', { x: 39, y: 70, w: 300, h: 300, pivot: MIDDLE, touch: false }, glow(300, { alpha: 1 })),
  text('needtxt', '', { color: 'dim', y: 366, w: SHEET.w, align: 'center' }),
  rule(318, { x: 30, y: 420 }),
  text('', '合成花费', { color: 'dim', x: 40, y: 440 }),
  icon('money', 30, theme.currency.money[1], { x: 240, y: 442 }),
  text('costTxt', '0', { style: 'number', x: 276, y: 441, w: 70, looks: { money: { short: { color: 'danger' } } } }),
)

/**
 * The two purchase buttons can share one place because they belong to different tab pages, and
 * both need isIOS to be 0. The grid takes the common item box directly, without the amount that
 * BagItem adds.
 */
const ComposeUI = screen(
  { cut: { x: 620, y: 596 }, controllers: { tab: 3, state: 2, isIOS: 2 } },
  page(),
  ...screenHead('backBtn', 'swap', '合成'),
  moneyPlace(),
  stage(
    tabs('tab', { tabGhostBtn: '诡具', tabHumanBtn: '道具' }, { x: 24, y: 112, firstPage: 1, icons: { tabGhostBtn: 'ghost', tabHumanBtn: 'human' } }),
    ...grid('commui/ItemBox'),
    text('', '白色和绿色品质的物品可以合成', { color: 'dim', x: 240, y: 118 }),
    button('buyJudgeBtn', '购买诡具', { x: 24, y: 624, w: 180, show: { tab: 1, isIOS: 0 } }),
    button('buyFiveBtn', '购买道具', { x: 24, y: 624, w: 180, show: { tab: 2, isIOS: 0 } }),
    holder('buyFingerBox', 180, 64, { x: 24, y: 604, touch: false }),
    paper(SHEET),
    composeCom,
    button('composeBtn', '合成', { ...foot(0, 3), style: 'primary' }),
  ),
)

// The lists refer to their items by these names as strings, so renaming a key means changing those
// strings too.
uiPackage('Bag', { BagUI, BagItem, ItemAttachedCom, AttachedPropItem, AttachedPicItem, ComposeUI, ComposeBox })
