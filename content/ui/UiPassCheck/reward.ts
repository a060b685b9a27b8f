/*
 * Describes the tab with the row of level rewards, and only describes it: nothing here sets a page
 * or fills a text. The small pieces at the top are put together into RewardItem, which the list
 * repeats and RewardBigItem wraps once more for the fixed place at the right. Each part shows or
 * changes by the pages of controllers, some declared on the part itself and some on the whole tab.
 * Items refer to each other by strings such as 'LevelStoneLit', so these strings must equal the
 * keys exported at the end. Later children lie over earlier ones, so their order matters.
 */
import {
  bare,
  button,
  check,
  drawing,
  face,
  glow,
  group,
  holder,
  icon,
  list,
  loader,
  loop,
  panel,
  part,
  SELECTED,
  steps,
  stone,
  tag,
  text,
  theme,
  tile,
  trackAndBar,
  use,
  well,
} from '../kit/index'
import { figureSpot } from '../kit/roles'
import { box, mark, marks } from '../kit/svg'
import { buyPass, chart, levelCom, passBought, seasonTime, shortcuts, stepBar, tab } from './pieces'

/**
 * The width of one step of the track. The list is six of these wide, 6 * 160 = 960, and has no
 * gap, which the bars between the levels rely on.
 */
const SLOT = 160
/**
 * The side of the square reward cell. It stands at x 28 in a slot, which centres it: 28 + 104 + 28
 * = 160.
 */
const CELL = 104
const { lamp, night, words } = theme

/**
 * A dark sheet over the whole cell with the tick in its middle: 26 + 52 + 26 = 104. Being partly
 * transparent, it lets the reward show through.
 */
const ticked = drawing(CELL, CELL, box(0, 0, CELL, CELL, 14, '#070B18', { alpha: 0.62 }) + mark(marks.tick, 26, 26, 52, words.good), { name: 'taken' })
/**
 * The frame is 16 larger than the cell, so it must be placed at -8, -8 to stand out equally on all
 * sides. The inset of 2 keeps the line of width 3 inside the drawing.
 */
const beckoning = drawing(CELL + 16, CELL + 16, box(2, 2, CELL + 12, CELL + 12, 20, 'none', { line: lamp[1], width: 3 }), { name: 'beckoning' })
/**
 * All captions share one line below the cell, at y 114, so their conditions must exclude each
 * other. When `show` names two controllers, both must be on a fitting page.
 */
const caption = (said: string, color: string, show: Record<string, string | string[]>) =>
  text('', said, { style: 'label', color, y: CELL + 10, w: CELL, align: 'center', show })

/**
 * typeC tells how far the claim is and isLock whether the paid lock lies on it; the two change
 * independently. A locked cell that is 'ready' therefore shows the lock together with the caption
 * for claiming, not the one for the paid pass. The lock stays during 'opening', when a glow joins
 * it. The lock is centred on its stone by the offset (34 - 22) / 2 = 6, so move both together.
 */
const itemIcon = part(
  'itemIcon',
  {
    as: 'button',
    x: 28,
    y: 86,
    w: CELL,
    h: CELL + 40,
    touch: false,
    controllers: { typeC: ['notYet', 'ready', 'taken'], isLock: ['open', 'locked', 'opening'] },
  },
  face(beckoning, { x: -8, y: -8, show: { typeC: 'ready' } }),
  holder('box', CELL, CELL),
  text('txtAmount', '', { style: 'label', outline: true, x: 8, y: CELL - 30, w: 90, align: 'right' }),
  face(ticked, { show: { typeC: 'taken' } }),
  glow(150, { x: CELL - 77, y: -73, show: { isLock: 'opening' } }),
  stone(34, night[0], { x: CELL - 19, y: -12, show: { isLock: ['locked', 'opening'] } }),
  icon('lock', 22, theme.paper[1], { x: CELL - 13, y: -6, show: { isLock: ['locked', 'opening'] } }),
  caption('可领取', lamp[1], { typeC: 'ready' }),
  caption('已领取', 'good', { typeC: 'taken' }),
  caption('进阶', 'dim', { typeC: 'notYet', isLock: 'locked' }),
)

/** The level on a stone, which is lit when the player has reached it. */
const levelStone = (fill: string, color: string) =>
  bare(52, 52, { as: 'label', opaque: false }, stone(52, fill), text('title', '', { style: 'number', size: 22, color, y: 11, w: 52, align: 'center' }))

/**
 * The bar runs from this level's stone to that of the next slot, and so leaves its own item. It
 * starts at x 104, 2 under this stone's edge at 106, and is 112 long, ending at 216, 2 past the
 * next stone's edge at 160 + 54 = 214. A gap in the list would tear it off. The cord likewise
 * overlaps the stone and the cell by 2 each, from y 58 to 88. Page 1 of hideBg takes away the bar
 * and the selection glow, as is needed for a slot without a neighbour.
 */
const RewardItem = tile(
  '',
  { as: 'radio', w: SLOT, h: 232, controllers: { hideBg: 2, reached: 2 } },
  glow(220, { x: -30, y: 28, alpha: 0.35, touch: false, show: { hideBg: 0, ...SELECTED } }),
  stepBar('expBar', { x: SLOT / 2 + 24, y: 29, w: SLOT - 48, touch: false, show: { hideBg: 0 } }, trackAndBar(SLOT - 48, 10)),
  face(drawing(2, 30, box(0, 0, 2, 30, 0, theme.brass[2]), { name: 'cord' }), { x: 79, y: 58 }),
  loader('levelLoader', { x: 54, y: 8, w: 52, h: 52, url: 'LevelStone', looks: { reached: { 1: { url: 'LevelStoneLit' } } } }),
  // Other packages write the level in texts of their own.
  ...['txtLevel', 'txtLevel1', 'txtLevel2'].map((name) => text(name, '', { hidden: true, x: 54, w: 52 })),
  itemIcon,
  holder('fingerBox', CELL, CELL, { x: 28, y: 86, touch: false }),
)

/**
 * The wrapper gives the same item a name of its own, 'btnItem', inside the fixed place, and is as
 * high as the well behind it, 228.
 */
const RewardBigItem = bare(SLOT, 228, {}, use('btnItem', 'RewardItem'))

/**
 * Two counts, one under the gift and one under the lock. 'both' shows the two pairs; each other
 * page leaves one pair, which keeps its place. It ends at x 112, just before the list at 116.
 */
const passed = tile(
  'rewardCom',
  { x: 34, y: 458, w: 78, h: 228, controllers: { c1: ['both', 'claimable', 'locked'] } },
  well({ at: 'fill' }),
  text('', '前面还有', { style: 'hint', size: 17, y: 16, w: 78, align: 'center' }),
  icon('gift', 28, theme.brass[1], { x: 25, y: 50, show: { c1: ['both', 'claimable'] } }),
  text('txtNum', '', { style: 'label', color: lamp[1], y: 82, w: 78, align: 'center', show: { c1: ['both', 'claimable'] } }),
  icon('lock', 28, 'dim', { x: 25, y: 130, show: { c1: ['both', 'locked'] } }),
  text('txtLock', '', { style: 'label', color: 'dim', y: 162, w: 78, align: 'center', show: { c1: ['both', 'locked'] } }),
)

/**
 * The first and last steps are equal, so the loop restarts without a jump. The key 'box' names the
 * child that moves; 'otherDbBox' beside it stays still.
 */
const hovering = loop(
  steps({
    box: [
      [0, { y: 0 }],
      [1, { y: -8 }],
      [2, { y: 0 }],
    ],
  }),
)

/**
 * These parts stand in a group of 1280 by 720, and the glow, the figure and the item box share the
 * middle x 640, for example 556 + 84. Their standC, showC and qualityC are declared on the tab, so
 * they work only inside it. 'labelUpLevel' has an upC of its own, which must be set separately
 * from the tab's.
 */
const preview = [
  glow(380, { x: 450, y: 56, alpha: 0.3, touch: false, looks: { standC: { 1: { alpha: 0.55 } } } }),
  figureSpot('dbBox', 1, { x: 640, y: 384 }),
  part(
    'itemBox',
    { x: 556, y: 168, w: 168, h: 168, touch: false, transitions: { t0: hovering } },
    // The code gives it other sizes for some rewards, and its middle stays.
    holder('box', 168, 168, { x: 84, y: 84, pivot: [0.5, 0.5, 1] }),
    holder('otherDbBox', 1, 1, { x: 84, y: 84 }),
  ),
  text('txtAmount', '', { style: 'number', outline: true, x: 700, y: 322, w: 110 }),
  tag('', '赛季大奖', 'news', { x: 424, y: 112, show: { showC: 1 } }),
  part(
    'labelUpLevel',
    { as: 'label', x: 440, y: 404, w: 140, h: 32, controllers: { upC: 2, showUpC: 2 } },
    well({ at: 'fill' }),
    text('', 'Lv.', { style: 'label', x: 12, y: 2, w: 34 }),
    text('title', '', { style: 'label', x: 42, y: 2, w: 44 }),
    text('', '免费', { style: 'label', color: 'dim', x: 88, y: 2, w: 48, show: { showUpC: 0 } }),
    text('', '进阶', { style: 'label', color: 'dim', x: 88, y: 2, w: 48, show: { showUpC: 1 }, looks: { upC: { 1: { color: lamp[1] } } } }),
  ),
  text('txtName', '', { style: 'heading', outline: true, x: 592, y: 400, w: 270, looks: { qualityC: { 5: { color: lamp[1] } } } }),
]

/**
 * The preview comes first, so that the panels and buttons lie over it. The place at the right
 * lines up by numbers: the glow's middle is 1064 + 100 = 1164 and 496 + 100 = 596, which is the
 * middle of the big item's cell, 1084 + 80 and 458 + 86 + 52. Moving bigItem means moving its glow
 * and well too.
 */
const PassCheckRewardUI = tab(
  { cut: { x: 640, y: 356 }, controllers: { upC: 2, showExpC: 2, showBigItemC: 2, qualityC: 7, showC: 2, standC: 2, itemBoxC: 2 } },
  group('', { at: 'center', w: 1280, h: 720 }, ...preview),
  panel({ x: 24, y: 104, w: 376, h: 244 }),
  levelCom('RewardExpBarCom'),
  seasonTime('txtCheckTime'),
  ...shortcuts(),
  panel({ x: 880, y: 104, w: 376, h: 244 }),
  ...chart('chartPos', 'RewardChartTips', 880, 104),
  buyPass(880, 104, { upC: 0 }),
  passBought(880, 104),
  check('btnBigReward', '全部等级', { x: 32, y: 368 }),
  button('btnExpCard', '使用经验', { x: 204, y: 368, w: 196, show: { showExpC: 1 } }),
  button('btnGetRole', '获取角色', { x: 880, y: 368, w: 148 }),
  panel({ x: 24, y: 448, w: 1232, h: 248 }),
  passed,
  list('rewardList', 'RewardItem', { x: 116, y: 458, w: 6 * SLOT, h: 232, axis: 'x', gap: 0, select: 'none', scroll: { bars: 'none' } }),
  well({ x: 1082, y: 458, w: 164, h: 228 }),
  glow(200, { x: 1064, y: 496, alpha: 0.4, touch: false, show: { showBigItemC: 0 } }),
  use('bigItem', 'RewardBigItem', { x: 1084, y: 458 }),
  // Its pointing hand reaches over the panel.
  button('btnOneGet', '一键领取', { style: 'primary', x: 1036, y: 368, w: 220, parts: [holder('fingerBox', 220, 64, { touch: false })] }),
)

export const items = {
  LevelStone: levelStone(night[5], words.main),
  LevelStoneLit: levelStone(lamp[1], theme.ink[0]),
  RewardItem,
  RewardBigItem,
  PassCheckRewardUI,
}
