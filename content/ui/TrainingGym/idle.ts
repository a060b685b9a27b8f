/** The page on which trainings are started, and the tasks. */

import type { Box } from '../kit/index'
import {
  bare,
  button,
  closeMark,
  dialog,
  face,
  glow,
  holder,
  icon,
  list,
  loader,
  panel,
  paper,
  part,
  rewardPlace,
  rich,
  screen,
  stain,
  steps,
  text,
  theme,
  tile,
  use,
  veil,
} from '../kit/index'
import { scroll } from '../kit/loading'
import { buttonFace, buttonFaces } from '../kit/surfaces'
import type { accents } from '../kit/theme'

/**
 * As high as OPTION, so that the two cards and the panel beside them end on one line.
 */
const CARD = { w: 330, h: 512 }

/**
 * dbContainer has no size: it only marks the point 140, 350, and what is put into it is drawn from
 * there. Art without its origin at the feet or the lower middle would sit wrongly on the card.
 */
const entryArt = () =>
  bare(CARD.w, 380, { opaque: false }, part('comMC', { w: CARD.w, h: 380, opaque: false }, holder('dbContainer', 0, 0, { x: 140, y: 350 })))
/**
 * The two cards get separate components, so that each can hold its own figure under its own name.
 */
const HumanTrainingEnter = entryArt()
const GhostTrainingEnter = entryArt()

/**
 * The whole card is one button. The art does not take touches, so a touch on the figure counts as
 * a touch on the card. The art is placed after the scroll and before the words, so the title stays
 * readable over it.
 */
const single = (name: string, x: number, accent: keyof typeof accents, art: Box, title: string) =>
  tile(
    name,
    { x, y: 104, ...CARD },
    scroll(CARD.w, CARD.h, accent),
    use('', art, { touch: false }),
    text('', title, { style: 'dialog', y: 384, w: CARD.w, align: 'center' }),
    icon('passTicket', 28, undefined, { x: 78, y: 444 }),
    text('', '每次一张入场券', { size: 20, color: 'dim', x: 114, y: 442 }),
  )

/**
 * iconList creates its rows from this component by name.
 */
const TrainingHeroIcon = bare(
  124,
  150,
  { as: 'label' },
  glow(124, { y: -8, alpha: 0.35 }),
  holder('iconBox', 84, 84, { x: 20, y: 12 }),
  text('title', '', { style: 'heading', size: 24, y: 108, w: 124, align: 'center' }),
)

/**
 * Used for the option and also for the empty panel that stands in for it, so the page keeps its
 * shape when there is no option.
 */
const OPTION = { w: 524, h: 512 }
const shine = steps({
  '': [
    [0, { alpha: 1 }],
    [0.6, { alpha: 0 }],
  ],
})

/**
 * The index in the array of words is the page of "ctrlNum", so the words must keep the order of
 * 'two' and 'three'. Three icons need 3 * 124 + 2 * 24 = 420 and the list is 460 wide, so it does
 * without scrolling. refreshAnimLoader lies over the icons, but starts hidden and lets touches
 * through.
 */
const MultiHeroTraining = bare(
  OPTION.w,
  OPTION.h,
  { cut: { x: 'even' }, controllers: { ctrlNum: ['two', 'three'] } },
  panel({ ...OPTION }),
  text('', '多人训练', { style: 'dialog', y: 36, w: OPTION.w, align: 'center' }),
  ...['两', '三'].map((count, ctrlNum) =>
    text('', `${count}名角色同场训练，需要${count}张入场券`, { size: 20, color: 'dim', y: 90, w: OPTION.w, align: 'center', show: { ctrlNum } }),
  ),
  list('iconList', 'TrainingHeroIcon', { x: 32, y: 168, w: OPTION.w - 64, h: 150, axis: 'x', gap: 24, align: 'center', select: 'none', scroll: false }),
  loader('refreshAnimLoader', { x: 62, y: 110, w: 400, h: 240, url: 'RefreshAnim', hidden: true, touch: false }),
  button('btnFresh', '更换组合', { x: 32, y: 416, w: 218, icon: 'refresh' }),
  button('btnStart', '开始训练', { x: 274, y: 416, w: 218, style: 'primary' }),
)

/**
 * Page 0 shows the empty panel; the other pages show the same single option, whatever number they
 * stand for.
 */
const OFFERED = { ctrlMultiOptionNum: [1, 2, 3] }
/**
 * The words and the time lie over the option without being its children. Following its centre
 * keeps them on it when a wider screen moves it.
 */
const MID_OPTION = { follow: { multiOption0: 'center-center' } } as const

/**
 * The columns fill the 1280 with gaps of 24: 24 + 330 = 354, 378 + 330 = 708, 732 + 524 = 1256. If
 * one width changes, the places after it have to change too.
 */
const IdlePanel = bare(
  1280,
  720,
  { cut: { x: 800 }, opaque: false, controllers: { ctrlMultiOptionNum: 4, ctrlMultiTrainingState: 1 } },
  single('btnTrainingHuman', 24, 'ember', HumanTrainingEnter, '五行者训练'),
  single('btnTrainingGhost', 378, 'moon', GhostTrainingEnter, '审判者训练'),
  panel({ x: 732, y: 104, ...OPTION, show: { ctrlMultiOptionNum: 0 } }),
  text('', '暂时没有多人组合', { color: 'dim', x: 732, y: 340, w: OPTION.w, align: 'center', show: { ctrlMultiOptionNum: 0 } }),
  use('multiOption0', MultiHeroTraining, { x: 732, y: 104, show: OFFERED }),
  text('', '免费更换', { size: 20, color: 'dim', x: 912, y: 456, ...MID_OPTION }),
  text('txtFreshTime', '--:--', { style: 'number', color: 'accent', x: 1006, y: 455, w: 100, ...MID_OPTION }),
  text('', '角色会自己完成比赛，带回经验和铜钱；离开训练馆，训练也会继续。', { color: 'dim', x: 28, y: 647 }),
  button('btnTrainingAsset', '获取入场券', { x: 1016, y: 632, w: 240, icon: 'task' }),
  holder('taskReadPoint', 30, 30, { x: 1234, y: 622, touch: false }),
)

// --- tasks

const ROW = { w: 820, h: 100 }
/** By page of "ctrlState": the button's style and its words. */
const STATES = [['disabled', '未达成'], ['primary', '领取'], null, ['plain', '前往']] as const

/**
 * The index in STATES is the page of "ctrlState", so the order of the entries matters. Each state
 * adds its own boxes to one flat list, and only those of the current page are seen.
 */
const stateLooks = STATES.flatMap((look, ctrlState) => {
  // Neither words nor faces take touches; these are left to btnFinish, which lies over them.
  const words = { style: 'heading', size: 24, at: 'right', x: -20, w: 152, align: 'center', touch: false, show: { ctrlState } } as const
  // The null entry, page 2, is a reward already taken: green words alone, with no button face.
  if (!look) return [text('', '已领取', { ...words, color: 'good' })]
  const [style, title] = look
  // A disabled button has the theme's dim words; the other styles bring their own label colour.
  const color = style === 'disabled' ? theme.words.dim : buttonFaces[style].label
  return [face(buttonFace(style, 64), { at: 'right', x: -20, w: 152, h: 64, touch: false, show: { ctrlState } }), text('', title, { ...words, color })]
})

/**
 * btnFinish has no look of its own and is there on every page, so what a touch does has to be
 * decided from the task's state. The bonuses end 196 from the right: 20 for the margin, 152 for
 * the button and a gap of 24.
 */
const TaskInfo = bare(
  ROW.w,
  ROW.h,
  { on: 'paper', controllers: { ctrlState: STATES.length } },
  stain({ at: 'fill' }),
  text('txtTaskDesc', '', { style: 'number', x: 28, y: 16, w: 400 }),
  rich('txtTaskProgress', '', { size: 20, color: 'dim', x: 28, y: 54, w: 400, h: 31 }),
  list('itemList', 'TaskBonus', { axis: 'x', align: 'right', at: 'right', x: -196, w: 180, h: 76, gap: 12, select: 'none', scroll: false }),
  ...stateLooks,
  button('btnFinish', '', { style: 'bare', at: 'right', x: -20, w: 152, h: 64 }),
)

/**
 * Three rows need 3 * 100 + 2 * 10 = 320 of the 328, so a fourth task is reached by scrolling.
 */
const TrainingAssetPanel = screen(
  {},
  veil(...theme.veil),
  part('bg', { at: 'fill', w: 1280, h: 720 }),
  dialog(
    '训练任务',
    { at: 'center', icon: 'task', w: 900, h: 488 },
    list('taskList', 'TaskInfo', { x: 40, y: 120, w: ROW.w, h: 328, gap: 10, select: 'none' }),
  ),
)

const RulePanel = screen(
  {},
  veil(...theme.veil),
  paper(
    { at: 'center', w: 760, h: 300 },
    text('', '训练馆规则', { style: 'dialog', y: 36, w: 760, align: 'center' }),
    text('', '每名角色训练一次需要一张入场券。比赛由角色自己完成，结束后可以领取经验和铜钱。', { x: 56, y: 120, w: 648, h: 102 }),
    closeMark('btnExit'),
  ),
)

/**
 * TrainingHeroIcon, TaskInfo, TaskBonus and RefreshAnim are also named as strings by the lists and
 * the loader above. A new name here has to be given there as well.
 */
export const idle = {
  HumanTrainingEnter,
  GhostTrainingEnter,
  TrainingHeroIcon,
  MultiHeroTraining,
  IdlePanel,
  TaskInfo,
  TrainingAssetPanel,
  RulePanel,
  RefreshAnim: bare(400, 240, { opaque: false, transitions: { t0: shine } }, glow(400, { h: 240, alpha: 0.9 })),
  TaskBonus: rewardPlace(),
}
