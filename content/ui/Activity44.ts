/*
 * Builds a lottery board: ten prize cells run around a pool display, with buttons for one or five
 * draws below. RING gives each cell its place and its name at once, since the index in the array
 * becomes n0 to n9. Cells and pool follow the invisible board area, so they move together when the
 * panel grows.
 */
import { activityPage, BESIDE, rewardList } from './kit/activity'
import { area, banner, button, chosen, icon, panel, part, rewardCell, text, theme, uiPackage, well } from './kit/index'

/** Column and line of each cell, clockwise from the upper left. */
const RING = [...[0, 1, 2, 3].map((x) => [x, 0]), [3, 1], ...[3, 2, 1, 0].map((x) => [x, 2]), [0, 1]]
const POOL_CELL = 4
/**
 * A cell of 128 plus a gap of 16. Four columns give 3 * 144 + 128 = 560 and three lines give 416,
 * the size of the board area.
 */
const PITCH = 144
const [LEFT, TOP] = [BESIDE.x + 30, 28]

/** The ring keeps its size in the middle of a panel that grows. */
const ON_BOARD = { follow: { board: ['center-center', 'middle-middle'] } } as const

const poolShare = well(
  { x: 4, y: 4, w: 128, h: 128 },
  icon('smoney', 56, theme.currency.smoney[0], { x: 36, y: 20 }),
  text('', '奖池一成', { style: 'label', color: 'accent', y: 84, w: 128, align: 'center' }),
)

const cell = ([column, line]: number[], i: number) =>
  part(
    `n${i}`,
    { x: LEFT + column * PITCH - 4, y: TOP + line * PITCH - 4, w: 136, h: 136, unbound: true, controllers: { c1: 2 }, ...ON_BOARD },
    ...(i === POOL_CELL ? [poolShare] : []),
    rewardList('lstPrize', 'RewardCell', 128, { x: 4, y: 4, w: 128, optional: true }),
    chosen({ w: 136, h: 136, touch: false, show: { c1: 1 } }),
  )

const mainUI = activityPage(
  { controllers: { running: 2 } },
  banner({ accent: 'violet', emblem: 'random', title: '灯谜夺宝', sentence: '灯停在哪，奖就是哪', seed: 44, tall: true }),
  panel(BESIDE),
  area('board', { x: LEFT, y: TOP, w: 560, h: 416, touch: false }),
  ...RING.map(cell),
  well(
    { x: LEFT + PITCH, y: TOP + PITCH, w: 272, h: 128, ...ON_BOARD },
    text('', '青玉奖池', { color: 'dim', y: 16, w: 272, align: 'center', ...ON_BOARD }),
    text('poolLab', '', { style: 'title', color: 'accent', y: 56, w: 272, align: 'center', ...ON_BOARD }),
  ),
  text('', '每次50青玉，五次230青玉', { style: 'hint', x: LEFT, y: 464, w: 240, align: 'center' }),
  button('btnRun', '抽1次', { x: LEFT, y: 496, w: 240 }),
  button('btnRun5', '抽5次', { style: 'primary', x: LEFT + 260, y: 472, w: 300, h: 88 }),
  button('btnPass', '跳过动画', { x: 100, y: 508, w: 200, show: { running: 1 } }),
)

uiPackage('Activity44', { mainUI, RewardCell: rewardCell(128) })
