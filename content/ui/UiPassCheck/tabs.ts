/** The tabs beside the reward track: a panel with the level at the left, and a list at the right. */
import {
  bare,
  button,
  face,
  glow,
  holder,
  icon,
  iconButton,
  list,
  listRow,
  loop,
  panel,
  part,
  pulse,
  redDot,
  rich,
  row,
  tag,
  text,
  theme,
  tile,
  well,
} from '../kit/index'
import { MIDDLE } from '../kit/results'
import { rowFaceWithGift } from '../kit/surfaces'
import type { Box, Controllers, Place } from '../kit/types'
import { BELOW_CHART, buyPass, chart, levelCom, passBought, seasonTime, shortcuts, tab } from './pieces'

const { lamp } = theme
/**
 * The right column. It starts 16 after the left panel's end at 400 and ends at 1256, which leaves
 * 24 at the edge of a width of 1280.
 */
const RIGHT = { x: 416, w: 840 }
/**
 * The default height brings the panel down to 104 + 592 = 696, level with the end of the task and
 * challenge lists. The exchange tab passes 244 to make room for a second panel below. Without a
 * level, undefined goes on to levelCom.
 */
const leftPanel = (level?: Parameters<typeof levelCom>[0], h = 592) => [panel({ x: 24, y: 104, w: 376, h }), levelCom(level)]
/**
 * Stands just above the lists, which start at about y 180. Give a name and empty words where the
 * text is filled in later, or words and no name where it is fixed.
 */
const heading = (name: string, words: string) => text(name, words, { style: 'heading', x: RIGHT.x + 8, y: 142, w: 400 })
/**
 * Every such button takes the same place at the row's right end, so the pages in `show` must not
 * overlap between the buttons of one row.
 */
const lastButton = (name: string, words: string, show: Record<string, string | string[]>, style: 'plain' | 'primary' = 'plain') =>
  button(name, words, { style, at: 'right', x: -20, w: 132, show })

/**
 * The common row for tasks and challenges. `ground` is drawn before the well and the texts and so
 * lies behind them, while `more` lies over them. The names txtExp, txtTitle and txtContent are
 * thus the same in both kinds of row.
 */
function taskRow(controllers: Controllers, ground: Box[], ...more: Box[]): Box {
  return listRow(
    RIGHT.w,
    96,
    { controllers },
    ...ground,
    well({ x: 16, y: 12, w: 96, h: 72 }),
    text('txtExp', '', { style: 'number', color: lamp[1], x: 16, y: 18, w: 96, align: 'center' }),
    text('', '经验', { style: 'hint', x: 16, y: 52, w: 96, align: 'center' }),
    text('txtTitle', '', { style: 'heading', size: 24, x: 132, y: 14, w: 300 }),
    rich('txtContent', '', { style: 'label', color: 'dim', x: 132, y: 54, w: 340, h: 30 }),
    ...more,
  )
}

/**
 * showC decides only what stands at the right end: the button on 'countAndWay' and 'way', the
 * words on 'earlier', and nothing on 'count' and 'nothing'. The count and the refresh button have
 * no condition here. Measured from the right edge, the button takes 20 to 152, the refresh mark
 * starts at 164 and the count at 240, so the three don't collide.
 */
const TaskListItem = taskRow(
  { showC: ['countAndWay', 'count', 'way', 'nothing', 'earlier'], aniC: 2 },
  [],
  glow(800, { x: 20, h: 96, alpha: 0.5, touch: false, show: { aniC: 1 } }),
  text('txtFinishNum', '', { style: 'label', color: 'good', at: 'right', x: -240, w: 140, align: 'right' }),
  iconButton('btnRefresh', 'refresh', '', { at: 'right', x: -164 }),
  lastButton('btnGo', '前往', { showC: ['countAndWay', 'way'] }),
  text('', '已结束', { color: 'off', at: 'right', x: -20, w: 132, align: 'center', show: { showC: 'earlier' } }),
)

/**
 * Each of the four pages puts exactly one thing at the right end. 'ready' also lays the special
 * face behind the row, which is why that face is passed as ground.
 */
const ChallengeItem = taskRow(
  { typeC: ['underWay', 'way', 'ready', 'taken'] },
  [face(rowFaceWithGift(96), { at: 'fill', show: { typeC: 'ready' } })],
  lastButton('btnGo', '前往', { typeC: 'way' }),
  lastButton('btnGet', '领取', { typeC: 'ready' }, 'primary'),
  text('', '进行中', { color: 'dim', at: 'right', x: -20, w: 132, align: 'center', show: { typeC: 'underWay' } }),
  text('', '已领取', { color: 'good', at: 'right', x: -20, w: 132, align: 'center', show: { typeC: 'taken' } }),
)

/**
 * The looping transition finds the icon by the name 'sign', so the part and the string must change
 * together. The icon sits in a part whose pivot is its middle, so the effect plays around the
 * centre. The two lines at y 66 take turns by c1. The holder over the whole tile takes no touches,
 * or it would keep them from the tile.
 */
const weekSign = tile(
  'btnWeekSign',
  { x: 48, y: 420, w: 328, h: 120, controllers: { c1: 2, upC: 2 }, transitions: { t0: loop(pulse('sign')) } },
  well({ at: 'fill' }),
  part('sign', { x: 24, y: 28, w: 64, h: 64, pivot: [0.5, 0.5] }, icon('signIn', 64, lamp[1])),
  text('', '每周签到', { style: 'heading', x: 108, y: 22, w: 200 }),
  text('', '点击领取通行证经验', { style: 'label', color: lamp[1], x: 108, y: 66, w: 210, show: { c1: 0 } }),
  text('', '本周已签到', { style: 'label', color: 'good', x: 108, y: 66, w: 210, show: { c1: 1 } }),
  tag('', '进阶', 'news', { at: 'top-right', x: -8, y: 8, show: { upC: 1 } }),
  holder('fingerBox', 328, 120, { touch: false }),
)

/**
 * Has the size and text positions of the tile above it, and follows 16 below: 420 + 120 + 16 =
 * 556.
 */
const challenges = tile(
  'btnChallenge',
  { x: 48, y: 556, w: 328, h: 120, controllers: { isRedC: 2 } },
  well({ at: 'fill' }),
  icon('rank', 64, theme.brass[1], { x: 24, y: 28 }),
  text('', '赛季挑战', { style: 'heading', x: 108, y: 22, w: 200 }),
  text('title', '', { style: 'label', color: 'dim', x: 108, y: 66, w: 200 }),
  redDot({ x: 74, y: 18, show: { isRedC: 1 } }),
)

/**
 * The week's heading and experience start empty. The two week buttons stand above the list, which
 * takes its x and width from RIGHT and ends at 184 + 512 = 696, like the panel.
 */
const PassCheckTaskUI = tab(
  { cut: { x: 780, y: 410 } },
  ...leftPanel(),
  seasonTime('txtEndTime'),
  button('btnBuyLevel', '购买等级', { x: 48, y: 260, w: 328 }),
  text('', '本周经验', { color: 'dim', x: 48, y: 356, w: 120 }),
  rich('txtWeekExp', '', { x: 176, y: 356, w: 200, h: 36, align: 'right' }),
  weekSign,
  challenges,
  heading('txtWeek', ''),
  // Right of the middle, over which the way back to a room may lie. Each keeps its place, so that it can be tapped several times.
  button('btnLeft', '上一周', { x: 784, y: 104, w: 140 }),
  button('btnRight', '下一周', { x: 936, y: 104, w: 140 }),
  list('taskList', 'TaskListItem', { ...RIGHT, y: 184, h: 512, select: 'none' }),
)

/** On high screens it stays in the middle of the panel. */
const MID_PANEL = { follow: { '': 'middle-middle' } } as const

/**
 * The count is three texts, so that the slash stays put however many digits there are: the left
 * number is aligned right and ends at 196, the slash takes 200 to 224, and the right number begins
 * at 228. All is centred on the panel's middle, 24 + 376 / 2 = 212. Each part carries MID_PANEL,
 * so that they move together.
 */
const PassCheckChallengeUI = tab(
  { cut: { x: 800, y: 410 } },
  ...leftPanel('ChallengeExpCom'),
  icon('rank', 140, theme.brass[2], { x: 142, y: 300, ...MID_PANEL }),
  text('', '已完成的挑战', { color: 'dim', x: 48, y: 470, w: 328, align: 'center', ...MID_PANEL }),
  text('txtChallenge', '', { style: 'title', color: lamp[1], x: 120, y: 510, w: 76, align: 'right', ...MID_PANEL }),
  text('', '/', { style: 'title', x: 200, y: 510, w: 24, align: 'center', ...MID_PANEL }),
  text('txtMaxNum', '', { style: 'title', x: 228, y: 510, w: 76, ...MID_PANEL }),
  text('txtSeasonTIme', '', { style: 'hint', x: 36, y: 640, w: 352, align: 'center' }),
  heading('', '赛季挑战'),
  list('itemList', 'ChallengeItem', { ...RIGHT, y: 184, h: 512, select: 'none' }),
)

/** Sizes of the pictures that code shows there. */
const GOODS = 168 * 0.7
/**
 * The shown size of the ticket in a price, 34. Dividing the wanted size by it gives the scale: 40
 * / 34 is about 1.18.
 */
const PRICE_TICKET = 68 * 0.5
/**
 * The same ticket is shown smaller in the balance, 27.2, and so needs the larger scale 40 / 27.2,
 * about 1.47, to look equally big.
 */
const TICKET = 68 * 0.4
/**
 * The holder keeps its box of 40 while the scale enlarges the picture inside; the pivot in the
 * middle makes it grow evenly to all sides.
 */
const ticket = (place: Place) => holder('box', 40, 40, { ...place, pivot: MIDDLE, touch: false })
/**
 * Put into the buy button, whose own label is empty, so that the ticket and the number stand
 * together as its face.
 */
const cost = row({ at: 'center', y: -1, gap: 8, live: true }, ticket({ scale: 40 / PRICE_TICKET }), text('title', '0', { style: 'heading' }))

/**
 * typeC and ctrlState are independent: the first chooses the line at y 134, the second which of
 * two buttons stands at the same place. The width fits the list exactly: 3 * 272 + 2 * 12 = 840.
 * With a height of 244 and a gap of 12, the third row would begin at 512, past the list's height
 * of 504; check this when changing the size.
 */
const ExchItem = bare(
  272,
  244,
  { controllers: { typeC: ['open', 'locked', 'limited'], ctrlState: ['sold', 'soldOut'] } },
  panel({ at: 'fill' }),
  text('txtTitle', '', { style: 'heading', size: 24, y: 14, w: 272, align: 'center' }),
  holder('imgPos', 88, 88, { x: 92, y: 46, scale: 88 / GOODS, pivot: MIDDLE }),
  rich('limitLabel', '', { style: 'hint', y: 134, w: 272, h: 26, align: 'center', show: { typeC: 'limited' } }),
  text('', '进阶通行证专享', { style: 'hint', color: lamp[1], y: 134, w: 272, align: 'center', show: { typeC: 'locked' } }),
  icon('lock', 28, 'dim', { x: 226, y: 16, show: { typeC: 'locked' } }),
  button('btnBuy', '', { x: 46, y: 168, w: 180, show: { ctrlState: 'sold' }, parts: [cost] }),
  button('btnSellOut', '已兑完', { x: 46, y: 168, w: 180, alpha: 0.5, show: { ctrlState: 'soldOut' } }),
)

/**
 * The first panel ends at 348 and the second begins 16 below, at 364. The chart and the buy button
 * lie in one clipped part, so on page 1 of upC the smaller height cuts off what lies lower.
 * passBought is placed outside that part, or it would be cut as well.
 */
const PassCheckExchUI = tab(
  { cut: { x: 800, y: 640 }, controllers: { upC: 2 } },
  ...leftPanel('ExchangeExpCom', 244),
  seasonTime('txtSeasonTime', true),
  ...shortcuts(),
  panel({ x: 24, y: 364, w: 376, h: 244 }),
  // Ends above the button for those who have bought the pass.
  part('chartCom', { x: 24, y: 364, w: 376, h: 244, clip: true, looks: { upC: { 1: { h: BELOW_CHART } } } }, ...chart('chartBox', 'ExchChartTips'), buyPass()),
  passBought(24, 364),
  heading('', '通行券兑换'),
  part(
    'quanLabel',
    { as: 'label', x: 1076, y: 112, w: 180, h: 48 },
    well({ at: 'fill' }),
    ticket({ x: 10, y: 4, scale: 40 / TICKET }),
    text('title', '', { style: 'number', at: 'right', x: -16, w: 110, align: 'right' }),
  ),
  // It ends before the third row's edge.
  list('itemList', 'ExchItem', { ...RIGHT, y: 180, h: 504, columns: 3, gap: 12, select: 'none' }),
)

export const items = { TaskListItem, ChallengeItem, ExchItem, PassCheckTaskUI, PassCheckChallengeUI, PassCheckExchUI }
