/** The list of trials: those for beginners by grade, and those of each camp. */
import type { Box, Place } from './kit/index'
import {
  banner,
  bare,
  button,
  chosen,
  claimedMark,
  face,
  glow,
  group,
  holder,
  icon,
  list,
  moneyPlace,
  named,
  page,
  panel,
  part,
  progress,
  rewardPlace,
  screen,
  screenHead,
  steps,
  tabs,
  text,
  theme,
  tile,
  uiPackage,
  use,
} from './kit/index'
import { MIDDLE, stage } from './kit/results'
import { rowFace, rowFaceWithGift } from './kit/surfaces'

/**
 * Left edge and width shared by the banner, lists, cards and foot, so that they line up on both
 * tabs.
 */
const [X, W] = [220, 1036]
/**
 * Three rows of 86 with two gaps of 8 take 274 of the 292 units. The remaining 18 show the top of
 * a fourth row, a sign that the list scrolls. The list ends at 576, 10 above the foot.
 */
const ROWS = { x: X, y: 284, w: W, h: 292, gap: 8, select: 'none' } as const
const FOOT = { x: X, y: 586, w: W, h: 112 }
/**
 * Page numbers of every state controller in this package. Code that sets the state of a row or a
 * claim button relies on this order.
 */
const [OPEN, CLAIMABLE, CLAIMED] = [0, 1, 2]

/**
 * Needs a parent with a state controller. The place is spread last, so its values win over the
 * defaults here.
 */
const claimed = (place: Place) => text('', '已领取', { style: 'heading', size: 24, color: 'good', w: 152, align: 'center', show: { state: CLAIMED }, ...place })
/**
 * Both numbers of a row lie in the same spot, and camp shows one of them.
 */
const number = (name: string, camp: string, color: string) =>
  text(name, '', { style: 'number', size: 30, color, x: 16, y: 22, w: 36, h: 42, align: 'center', show: { camp } })

/**
 * One row for all three task lists. The camp picks the number and the sign, the state picks the
 * face and what stands at the right end. Both buttons and the claimed words are 152 wide and 20
 * from the edge. The rewards end 196 from it, which leaves a gap of 24.
 */
const taskItem = bare(
  W,
  86,
  { controllers: { state: 3, camp: named('1', '2') } },
  face(rowFace(86), { at: 'fill', show: { state: [OPEN, CLAIMED] } }),
  face(rowFaceWithGift(86), { at: 'fill', show: { state: CLAIMABLE } }),
  number('labIdxB', '1', '#8FD3FF'),
  number('labIdxR', '2', '#FF8A6C'),
  icon('human', 44, undefined, { at: 'left', x: 58, show: { camp: '1' } }),
  icon('ghost', 44, undefined, { at: 'left', x: 58, show: { camp: '2' } }),
  text('labTask', '', { style: 'label', size: 24, x: 122, y: 10, w: 500 }),
  text('labTip', '', { style: 'hint', x: 122, y: 48, w: 500, h: 28, shrink: true }),
  list('lstBonus', 'RewardCell', { axis: 'x', align: 'right', at: 'right', x: -196, w: 210, h: 66, gap: 6, select: 'none', scroll: false }),
  button('btnEnter', '挑战', { at: 'right', x: -20, w: 152, show: { state: OPEN } }),
  button('btnRecv', '领取', { at: 'right', x: -20, w: 152, style: 'primary', show: { state: CLAIMABLE } }),
  claimed({ at: 'right', x: -20 }),
)

/**
 * The tile takes the press in every state, because the buttons drawn inside have touch turned off.
 * Code therefore listens to the given name and has to check the state itself. At x 1084 and 152
 * wide it ends 20 before the right edge of the foot, and 24 remain above and below.
 */
const claimButton = (name: string) =>
  tile(
    name,
    { x: X + W - 172, y: FOOT.y + 24, w: 152, h: 64, controllers: { state: 3 } },
    button('', '未达成', { w: 152, touch: false, alpha: 0.6, show: { state: OPEN } }),
    button('', '领取', { w: 152, style: 'primary', touch: false, show: { state: CLAIMABLE } }),
    claimed({ at: 'center' }),
  )

/** One of two sentences, by a controller that says whether all is passed. */
const verdict = (controller: string, words: [open: string, done: string], place: Place) =>
  words.map((one, page) => text('', one, { style: 'label', size: 22, color: page ? 'good' : 'main', ...place, show: { [controller]: page } }))

/**
 * Joins the colours of the currency with the sign that separates the stops of a gradient. The
 * amount starts 36 to the right of its icon.
 */
const total = (name: string, currency: 'money' | 'smoney', x: number) => [
  icon(currency, 30, theme.currency[currency].join(' > '), { x, y: 212 }),
  text(name, '', { style: 'number', size: 22, x: x + 36, y: 211, w: 80, outline: true }),
]

/**
 * Content of the first tab. The finishNew controller swaps the sentence in the foot, and the hint
 * about the substitute reward goes away with the open one. The claim button has a state of its
 * own, so finishNew alone doesn't change it.
 */
const graded = group(
  'pageNew',
  { show: { tab: '1' } },
  banner({ x: X, y: 104, accent: 'lake', emblem: 'lamp', title: '新手试炼', sentence: '领完一阶的奖励，就能开启下一阶', seed: 7 }),
  text('', '任务奖励共计', { style: 'hint', x: 682, y: 214, w: 120, align: 'right', outline: true }),
  ...total('txtNewMoney1', 'money', 812),
  ...total('txtNewMoney2', 'smoney', 920),
  list('lstTaskNew', 'taskItem', ROWS),
  panel(FOOT),
  ...verdict('finishNew', ['通过全部新手试炼可得', '新手试炼已全部通过'], { x: X + 32, y: FOOT.y + 12, w: 380 }),
  text('', '已有松涛则得20精粹', { style: 'hint', x: X + 32, y: FOOT.y + 43, w: 380, show: { finishNew: 0 } }),
  progress('progPercent', { x: X + 32, y: FOOT.y + 70, w: 300 }),
  text('txtNewProg', '', { style: 'hint', x: X + 344, y: FOOT.y + 63, w: 80 }),
  list('lstNewBonus', 'ItemBox', { axis: 'x', align: 'right', x: X + 440, y: FOOT.y + 18, w: 400, h: 76, gap: 10, select: 'none', scroll: false }),
  claimButton('btnGetNew'),
)

/**
 * Scales the component that owns the transition, in 0.3 seconds.
 */
const growth = (from: number, to: number) =>
  steps({
    '': [
      [0, { scale: from }],
      [0.3, { scale: to, ease: 'backOut' }],
    ],
  })
/**
 * Two cards take 1020 of the 1036 units, so 16 remain between them.
 */
const CARD = { w: 510, h: 168 }

/**
 * A card that works as a radio button for one camp. The emblem is a part of its own, so that it
 * can grow while the panel and the words keep their size.
 */
function campCard(sign: string, name: string, words: string): Box {
  // The second transition runs the first one backwards, from 1.1 to 0.85, so playing them in turn
  // returns to the start. The middle pivot keeps the emblem in place as it grows, and with touch
  // off a press on it goes to the card.
  const emblem = part(
    'btnTestIcon',
    { x: 36, y: 24, w: 120, h: 120, pivot: MIDDLE, touch: false, transitions: { t0: growth(0.85, 1.1), t1: growth(1.1, 0.85) } },
    glow(180, { at: 'center' }, theme.lamp[1]),
    icon(sign, 100, undefined, { at: 'center' }),
  )
  return bare(
    CARD.w,
    CARD.h,
    { as: 'radio', cut: { x: 500 } },
    panel(CARD),
    emblem,
    text('', name, { style: 'title', x: 188, y: 38 }),
    text('', words, { color: 'dim', x: 188, y: 98, w: 300 }),
    chosen({ ...CARD, at: 'fill', show: { button: 'selected' } }),
  )
}

/**
 * These two are registered by name and also handed to use as boxes, so the placed cards and the
 * exported ones come from one definition.
 */
const btnTestHuman = campCard('human', '五行者试炼', '逃得快，救得稳')
const btnTestGhost = campCard('ghost', '审判者试炼', '设好伏，守住门')

/**
 * The side goes into four names: for Human these are pageHuman, lstTaskTestHuman, finishHuman and
 * btnGetTitleHuman. MainUI must declare the finish controller with the same spelling.
 */
const camp = (testTab: number, side: string, title: string) =>
  group(
    `page${side}`,
    { show: { testTab } },
    list(`lstTaskTest${side}`, 'taskItem', ROWS),
    ...verdict(`finish${side}`, [`通过本阵营的全部试炼，获得称号「${title}」`, `已全部通过，称号「${title}」是你的了`], { x: X + 108, y: FOOT.y + 40, w: 520 }),
    claimButton(`btnGetTitle${side}`),
  )

/**
 * The page in each link must equal the first argument of the matching camp: 0 for Human, 1 for
 * Ghost. Both cards follow lstTaskTestHuman, the Ghost card too, so renaming that list breaks the
 * layout of both.
 */
const byCamp = group(
  'pageTest',
  { show: { tab: '2' } },
  // Together as wide as the list.
  use('btnTestHuman', btnTestHuman, { x: X, y: 104, link: ['testTab', 0], follow: { lstTaskTestHuman: ['left-left', 'width%'] } }),
  use('btnTestGhost', btnTestGhost, { x: X + W - CARD.w, y: 104, link: ['testTab', 1], follow: { lstTaskTestHuman: ['right-right', 'width%'] } }),
  panel(FOOT),
  icon('title', 60, undefined, { x: X + 32, y: FOOT.y + 26 }),
  text('', '两个阵营都已出师', { style: 'hint', color: 'good', x: X + 660, y: FOOT.y + 43, w: 180, align: 'right', show: { finishTest: 1 } }),
  camp(0, 'Human', '点灯人'),
  camp(1, 'Ghost', '夜巡使'),
)

/**
 * Holds all controllers that the two groups refer to. The pages of tab are names, which is why the
 * groups ask for the strings 1 and 2, while testTab goes by number from 0.
 */
const MainUI = screen(
  { cut: { x: 738, y: 420 }, controllers: { tab: named('1', '2'), testTab: 2, finishNew: 2, finishHuman: 2, finishGhost: 2, finishTest: 2 } },
  page(),
  ...screenHead('btnBack', 'achieve', '进阶试炼'),
  moneyPlace(),
  tabs('tab', { btnTabNew: '新手试炼', btnTabTest: '阵营试炼' }, { x: 24, y: 104, icons: { btnTabNew: 'star', btnTabTest: 'mode' } }),
  button('btnGetGhost', '获得残灯', { x: 24, y: FOOT.y + 24, w: 180, size: 24 }),
  stage(graded, byCamp),
)

/**
 * Cell of the final reward list. The amount is optional, and page 1 of get lays the claimed mark
 * over the item.
 */
const ItemBox = bare(
  76,
  76,
  { controllers: { get: 2 } },
  holder('box', 76, 76),
  text('amount', '', { style: 'label', outline: true, at: 'bottom-right', x: -5, w: 76, align: 'right', touch: false, optional: true }),
  claimedMark(76, { show: { get: 1 } }),
)

// The lists look up taskItem, RewardCell and ItemBox by these keys.
uiPackage('AdvancedTest', { MainUI, taskItem, btnTestHuman, btnTestGhost, RewardCell: rewardPlace(66), ItemBox })
