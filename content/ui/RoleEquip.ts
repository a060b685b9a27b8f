/*
 * Lays out the equipment window of a role as nested boxes and registers them as the package
 * RoleEquip. The camp tabs set ctrlPage, which decides which of the two role lists is visible. The
 * slot board stands in the middle, and the right side holds the score with the effect list or,
 * over both, the bag of items that can be chosen. Rows of lists and contents of loaders are named
 * by strings, and each such name has to be a key in the uiPackage call at the end.
 */
import { attributeSigns, attributeTile } from './kit/attributes'
import { topTabFace } from './kit/controls'
import {
  area,
  bare,
  button,
  check,
  chosen,
  dotPlace,
  drawing,
  glow,
  holder,
  icon,
  iconButton,
  list,
  listRow,
  loader,
  markButton,
  moneyPlace,
  page,
  panel,
  part,
  progress,
  rich,
  rule,
  screen,
  screenHead,
  slide,
  slip,
  steps,
  text,
  theme,
  tile,
  uiPackage,
  use,
  well,
} from './kit/index'
import { giftButton } from './kit/itemScreens'
import { appear, MIDDLE, vanish } from './kit/results'
import { equipItem, equipSlot, slotBoard, slotLines } from './kit/slotBoard'
import { box } from './kit/svg'

/**
 * Shared corner and width of the right-hand panels. On a screen 1280 wide they end at 876 + 380 =
 * 1256, which leaves the same margin of 24 as the left column has.
 */
const SIDE = { x: 876, y: 104, w: 380 } as const
/**
 * Used for the row, for its drawn grounds and for the width of equipList, so the three stay in
 * step.
 */
const ROW = { w: 348, h: 120 }

// --- roles

const TAB = 114
/**
 * Two tabs fill the well in MainWindow exactly: 6 + 114 + 114 + 6 = 240. A change of TAB needs a
 * new width for that well.
 */
const CampTab = bare(TAB, 52, { as: 'radio' }, ...topTabFace(TAB), dotPlace(89, -13))

/**
 * txtLevel appears only on page 1 of showTxtC, while the bar below it stays visible on both pages.
 * The frame from chosen follows the radio button's own selected state, so no extra controller is
 * needed for it.
 */
const RoleItem = listRow(
  240,
  92,
  { as: 'radio', controllers: { showTxtC: 2 } },
  holder('roleImg', 176, 72, { x: 10, y: 10 }),
  text('txtLevel', '', { style: 'label', size: 18, color: 'accent', x: 96, y: 42, w: 130, show: { showTxtC: 1 } }),
  progress('levelBar', { x: 96, y: 68, w: 130, h: 12 }),
  chosen({ x: 2, y: 2, w: 236, h: 88, show: { button: 'selected' } }),
  dotPlace(209, 1),
)
/**
 * The box is 22 wider than its list of 240. Both camps use this one component, so a change here
 * alters both lists.
 */
const RoleList = bare(
  262,
  500,
  { opaque: false, transitions: { t0: steps({ '': appear(0) }), t1: steps({ '': vanish(0) }) } },
  list('roleList', 'RoleItem', { w: 240, h: 500 }),
)

// --- what fits a slot

const EntryLine = bare(
  236,
  24,
  { grow: 'h' },
  area('bgImg', { w: 236, h: 24, touch: false }),
  rich('txtEntry', '', { style: 'hint', w: 236, h: 24, grow: true }),
)

/**
 * entryList doesn't scroll and is 48 high, which is room for two EntryLine rows of 24. It takes no
 * touches, so that a tap on it counts for the whole row.
 */
const DescItem = tile(
  '',
  ROW,
  loader('bgLoader', { at: 'fill', fit: 'stretch' }),
  part('equipItem', { x: 8, y: 14, w: 92, h: 92, opaque: false, touch: false }, holder('iconContainer', 92, 92)),
  rich('txtName', '', { style: 'label', size: 22, x: 106, y: 8, w: 170 }),
  text('', '×', { style: 'label', color: 'dim', x: 286, y: 9 }),
  text('txtAmount', '', { style: 'label', x: 304, y: 9, w: 38 }),
  text('txtDesc', '', { size: 20, color: 'dim', x: 106, y: 37, w: 236 }),
  list('entryList', 'EntryLine', { x: 106, y: 66, w: 236, h: 48, gap: 0, scroll: false, touch: false }),
)

/**
 * One ground for each quality from 1 to 5, as pairs of name and drawing that Object.fromEntries
 * turns into package entries. Quality 3, for example, becomes DescItemBg3 with the line colour
 * theme.quality[3].
 */
const descGrounds = [1, 2, 3, 4, 5].map((quality) => [
  `DescItemBg${quality}`,
  drawing(ROW.w, ROW.h, box(0, 0, ROW.w, ROW.h, 14, '#222D59 > #192147', { line: theme.quality[quality], width: 2 })),
])

/**
 * Placed at SIDE, it covers the score panel and the effect panel together: 112 + a gap of 16 + 464
 * = 592. If one of those heights changes, this one has to follow. It slides in from the right but
 * leaves by fading out.
 */
const BagPanel = bare(
  SIDE.w,
  592,
  { cut: { y: 300 }, transitions: { transIn: slide('right'), transOut: steps({ '': vanish(0, 0.14) }) } },
  panel({ at: 'fill' }),
  text('', '选择装备', { style: 'heading', x: 20, y: 22 }),
  check('btnSelectEquip', '适合该角色', { x: 146, y: 8 }),
  markButton('btnHide', 'close', { x: 302, y: 4 }),
  list('equipList', 'DescItem', { x: 12, y: 80, w: ROW.w, h: 498, select: 'none' }),
)

/** The code puts its corner on the middle of a slot, which stays free. */
const operationPanel = part(
  'operationPanel',
  { w: 344, h: 160, opaque: false },
  // Takes the taps between the buttons, which would else reach the open bag.
  part('', { x: 52, w: 292, h: 160 }, slip({ at: 'fill' })),
  button('btnUpgradeEquip', '升级', { style: 'primary', x: 64, y: 12 }),
  button('btnChangeEquip', '更换', { x: 204, y: 12 }),
  button('btnEquipItemInfo', '详情', { x: 64, y: 84 }),
  button('btnUnloadEquip', '卸下', { x: 204, y: 84 }),
)

// --- what it adds up to

const EffectRow = attributeTile(174, 24, (name, value) => [
  rich('txtDesc', '', { ...name, style: 'label' }),
  rich('txtValue', '', { ...value, style: 'heading', size: 24 }),
])

/**
 * Page 1 of the controller empty shows the hint to tap an empty slot, in the area of descList. Two
 * columns of EffectRow take 2 × 174 = 348 of the list's 356, so a wider row would no longer fit
 * twice.
 */
const EffectPanel = bare(
  SIDE.w,
  464,
  { cut: { y: 300 }, controllers: { empty: 2 } },
  panel({ at: 'fill' }),
  text('', '装备效果', { style: 'heading', x: 24, y: 20 }),
  rule(332, { x: 24, y: 70 }),
  list('descList', 'EffectRow', { x: 12, y: 82, w: 356, h: 370, columns: 2, select: 'none' }),
  text('', '点击空槽放入装备', { color: 'off', y: 230, w: SIDE.w, align: 'center', show: { empty: 1 } }),
)

/**
 * Has the same size as the loader finishDegree, which fetches it by the name Score.
 */
const Score = bare(130, 46, { as: 'label', opaque: false }, text('title', '0', { style: 'title', color: 'accent', w: 130 }))

/**
 * The loader ends at 146 + 130 = 276, 16 before the share button, so a longer score has to fit
 * into 130.
 */
const FinishDegree = bare(
  SIDE.w,
  112,
  {},
  panel({ at: 'fill' }),
  text('', '装备评分', { style: 'heading', x: 24, y: 38 }),
  loader('finishDegree', { x: 146, y: 31, w: 130, h: 46, url: 'Score' }),
  iconButton('btnShare', 'share', '', { x: 292, y: 24 }),
)

/**
 * The icon is scaled twice: 102 × 0.7 is about 71, and two thirds of that about 48. The scaled box
 * of 48 at 16, 8 then sits in the middle of the well of 64 that begins at x 8. The number is
 * aligned right and ends at 68, just where the plus sign of addCtrl page 1 begins.
 */
const ExpBook = tile(
  '',
  { w: 80, h: 92, controllers: { addCtrl: 2 } },
  well({ x: 8, w: 64, h: 64 }),
  part('', { x: 16, y: 8, w: 72, h: 72, opaque: false, scale: 2 / 3 }, holder('iconPos', 102, 102, { scale: 0.7 })),
  text('txtNum', '', { style: 'label', size: 18, outline: true, x: 20, y: 40, w: 48, align: 'right' }),
  text('', '+', { style: 'label', size: 18, outline: true, x: 68, y: 40, show: { addCtrl: 1 } }),
  text('', '经验书', { style: 'label', size: 18, outline: true, y: 66, w: 80, align: 'center' }),
)

/**
 * Grows from 0.3 to 1.5 of the size, is fully visible at 0.6 and has faded out again at 1.2. The
 * key light has to be the name of a part in the component that plays it.
 */
const bloom = steps({
  light: [
    [0, { scale: 0.3, alpha: 0 }],
    [0.6, { scale: 1.2, alpha: 1 }],
    [1.2, { scale: 1.5, alpha: 0 }],
  ],
})
/**
 * The light of 200 is set at -52, so its middle falls on 48, the middle of the 96 box. The pivot
 * in the middle makes the bloom spread evenly from there.
 */
const UnLockAni = bare(
  96,
  96,
  { opaque: false, transitions: { t1: bloom } },
  part('light', { x: -52, y: -52, w: 200, h: 200, pivot: MIDDLE, touch: false }, glow(200, { alpha: 1 }), icon('unlock', 48, undefined, { at: 'center' })),
)

/**
 * Its y is minus its own height, so it ends at the upper edge of the button it is handed to. It's
 * hidden on page 0 of equipTipC and takes no touches.
 */
const tipCom = part(
  'tipCom',
  { x: -190, y: -52, w: 270, h: 52, touch: false, transitions: { t0: steps({ '': appear(0) }) }, show: { equipTipC: [1, 2] } },
  slip({ at: 'fill' }, text('', '在这里可以获得更多装备', { size: 20, y: 10, w: 270, align: 'center' })),
)

/**
 * Item, slot and board are built in this order because each one is passed to the next.
 */
const EquipItem = equipItem()
const EquipSlot = equipSlot(EquipItem, 'check')
const SlotPanel = slotBoard(EquipSlot)
/**
 * Measures from a point 66 left of the screen's middle. At a width of 1280 that is x 574, close to
 * the middle between the left column, which ends at 264, and the side panels from 876.
 */
const corner = (x: number, y: number) => ({ at: 'center', x: x - 66, y }) as const

/**
 * Later boxes lie above earlier ones. The bag therefore comes after the score and effect panels,
 * and operationPanel comes last, to stay above the open bag. On the page none of ctrlPage neither
 * role list is shown.
 */
const MainWindow = screen(
  { cut: { x: 640, y: 500 }, controllers: { ctrlPage: ['none', 'human', 'ghost'], ctrlRoleType: 3, isIOS: 2 } },
  loader('bgLoader', { at: 'fill', align: 'top-left', url: 'Ground' }),
  ...screenHead('btnClose', 'equip', '装备'),
  moneyPlace(),
  well(
    { x: 24, y: 112, w: 240, h: 64 },
    use('btnHumanPage', CampTab, { x: 6, y: 6, title: '五行者', link: ['ctrlPage', 'human'] }),
    use('btnGhostPage', CampTab, { x: 6 + TAB, y: 6, title: '审判者', link: ['ctrlPage', 'ghost'] }),
  ),
  use('humanPage', RoleList, { x: 24, y: 196, show: { ctrlPage: 'human' } }),
  use('ghostPage', RoleList, { x: 24, y: 196, show: { ctrlPage: 'ghost' } }),
  holder('roleNameImg', 240, 64, { at: 'top', x: -66, y: 24 }),
  use('slotPanel', SlotPanel, corner(0, 44)),
  iconButton('btnRule', 'help', '规则', corner(-252, -204)),
  iconButton('btnSkill', 'skill', '技能', corner(252, -204)),
  use('expCom', ExpBook, corner(-252, 288)),
  giftButton(corner(252, 288), tipCom),
  use('finishDegree', FinishDegree, SIDE),
  use('equipsEffectPanel', EffectPanel, { ...SIDE, y: 232 }),
  use('equipBagPanel', BagPanel, SIDE),
  operationPanel,
)

// Keys have to match the names used above, such as Ground for bgLoader or EntryLine for entryList.
// Renaming a constant in the short form renames its entry too.
uiPackage('RoleEquip', {
  MainWindow,
  Ground: screen({}, page()),
  CampTab,
  RoleList,
  RoleItem,
  UnLockAni,
  ExpBook,
  SlotPanel,
  SlotLines: slotLines(),
  EquipSlot,
  EquipItem,
  BagPanel,
  DescItem,
  EntryLine,
  EffectPanel,
  EffectRow,
  FinishDegree,
  Score,
  ...Object.fromEntries(descGrounds),
  ...attributeSigns(),
})
