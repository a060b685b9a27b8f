/** The town's help book: questions as short chats, strategies with rewards, and the quiz. */

import { ELEMENTS } from './kit/elements'
import type { Box } from './kit/index'
import {
  bare,
  button,
  closeMark,
  column,
  dialog,
  drawing,
  face,
  fade,
  holder,
  icon,
  list,
  loader,
  page,
  panel,
  part,
  pop,
  redDot,
  SELECTED,
  screen,
  screenHead,
  seal,
  slip,
  stain,
  text,
  theme,
  tile,
  uiPackage,
  use,
  well,
} from './kit/index'
import { lettering } from './kit/lettering'
import { stage } from './kit/results'
import { disc, mark, marks } from './kit/svg'

/**
 * Spread into whatever can carry a red dot; the dot itself is added separately and shows on page
 * 'yes'.
 */
const NEW = { controllers: { new: ['no', 'yes'] } }
const TREE = 320
/**
 * Both contents of the right side are built to this size, and the chat bubbles share its width.
 */
const RIGHT = { x: 400, y: 120, w: 832, h: 560 }

// --- the questions

function entry(w: number, details: object, ...more: Box[]): Box {
  // The selected entry gets a slip behind its title, so the words turn to ink there to stay
  // readable. The slip has to come before the text, or it would cover it.
  const looks = { button: { selected: { color: theme.ink[0] }, disabled: { color: theme.words.off } } }
  return bare(w, 60, { as: 'radio', ...details }, slip({ at: 'fill', show: SELECTED }), text('title', '', { at: 'left', x: 20, w: w - 40, looks }), ...more)
}

/**
 * `select` is a controller of its own, apart from the button states; page 1 gives the title the
 * accent colour.
 */
const camp = (name: string, sign: string, title: string) =>
  tile(
    name,
    { w: TREE, h: 68, controllers: { select: 2 } },
    well({ at: 'fill' }),
    icon(sign, 36, undefined, { at: 'left', x: 16 }),
    text('', title, { style: 'heading', at: 'left', x: 66, looks: { select: { 1: { color: 'accent' } } } }),
  )

/**
 * The two groups start empty and are as wide as the `tree2` entries. They stand in a live column,
 * so the second camp moves down as the first group grows.
 */
const LeftTree = bare(
  TREE,
  RIGHT.h,
  { cut: { y: RIGHT.h }, scroll: 'y', controllers: { title: 1 } },
  column(
    { live: true, gap: 8 },
    camp('btnHuman', 'human', '五行者'),
    column({ name: 'grpHuman', live: true, w: TREE, gap: 0 }),
    camp('btnGhost', 'ghost', '审判者'),
    column({ name: 'grpGhost', live: true, w: TREE, gap: 0 }),
  ),
)

/**
 * `as const` keeps 'height' a literal type instead of widening it to string.
 */
const STRETCHES = { follow: { '': 'height' } } as const

/**
 * The text grows with its words and the bubble follows the height of the whole chat, so the
 * margins hold. At the start the bubble runs from x 240 to 740 and the text from 260 to 720, an
 * inset of 20 on both sides.
 */
const MyChat = bare(
  RIGHT.w,
  104,
  { cut: { x: 100 } },
  text('txtName', '', { style: 'hint', x: 430, w: 300, align: 'right' }),
  holder('comAvatar', 72, 72, { x: 754, y: 14 }),
  part('bubble', { x: 240, y: 30, w: 500, h: 66, follow: { '': ['right-right', 'height'] } }, slip({ at: 'fill' })),
  text('txtContent', '', { x: 260, y: 48, w: 460, grow: true, color: theme.ink[0] }),
)

const AIChat = bare(
  RIGHT.w,
  104,
  {},
  seal('lamp', 64, { x: 4, y: 8 }),
  text('', '老灯匠', { style: 'hint', x: 88 }),
  part('bubble', { x: 84, y: 30, w: 620, h: 66, ...STRETCHES }, well({ at: 'fill' })),
  text('txtContent', '', { x: 104, y: 48, w: 580, grow: true }),
  loader('ldrImg', { x: 104, y: 90, w: 580, h: 80, align: 'left' }),
)

/**
 * The width has room for five discs: the fifth is centred on 444 and ends at 476 of 480.
 */
const order = drawing(
  480,
  72,
  ELEMENTS.map(({ name, light, main, deep }, i) => {
    // Discs of radius 32 stand 102 apart, which leaves a gap of 38 before each one. The 24 wide
    // arrow starting at x - 63 is centred in it, and the first disc has no arrow because nothing
    // precedes it.
    const x = 36 + 102 * i
    return (
      disc(x, 36, 32, `${light} > ${main}`, { line: deep, width: 2 }) +
      lettering(name, 34, x, 48, deep) +
      (i > 0 ? mark(marks.next, x - 63, 24, 24, theme.brass[2]) : '')
    )
  }).join(''),
)

// --- the strategies

const StrategyUI = bare(
  RIGHT.w,
  RIGHT.h,
  { cut: { x: 560, y: 430 }, controllers: { empty: ['no', 'yes'] } },
  list('lstItem', 'StraItem', { w: 270, h: RIGHT.h, gap: 4, select: 'none' }),
  well({ x: 286, w: 546, h: 420 }),
  holder('comImg', 546, 420, { x: 286 }),
  text('', '多打几局自由赛，神秘人就会带着秘籍来找你', { color: 'dim', x: 286, y: 190, w: 546, align: 'center', show: { empty: 'yes' } }),
  list('lstBonus', 'commui/ItemBox', { axis: 'x', x: 286, y: 440, w: 546, h: 126, gap: 60, select: 'none', scroll: false }),
)

// --- the quiz

const QUIZ = { w: 900, h: 640 }
/**
 * The index is the page of `check` in TestOption: 0 an empty ring, 1 a tick, 2 a cross. The
 * controller takes its page count from this array, so reordering it changes what a page means.
 */
const TICKS = [
  drawing(32, 32, disc(16, 16, 15, '#FFFCF2', { line: theme.brass[2], width: 2.5 })),
  drawing(32, 32, disc(16, 16, 15, '#FFE29A > #F39A3C', { line: '#C56A1E', width: 2.5 }) + mark(marks.tick, 7, 7, 18, theme.inkOnLamp, 4.4)),
  drawing(32, 32, disc(16, 16, 15, theme.seal[1]) + mark(marks.close, 8, 8, 16, '#FFF4E4', 4.4)),
]

const TestOption = bare(
  812,
  52,
  { on: 'paper', controllers: { check: TICKS.length, bg: 2 } },
  stain({ at: 'fill', show: { bg: 0 } }),
  ...TICKS.map((tick, check) => face(tick, { at: 'left', x: 16, show: { check } })),
  text('txtOption', '', { at: 'left', x: 64, w: 730 }),
)

/**
 * Scaled by 1.62, the reward list of 200 by 63 covers about 324 by 102, which has to stay clear of
 * the button at x 636.
 */
const TestUI = dialog(
  '小镇问答',
  { icon: 'survey', close: false, ...QUIZ, transitions: { t1: pop('out') } },
  closeMark(),
  list('lstQuestion', 'TestQuestion', { x: 44, y: 112, w: 812, h: 412, gap: 16, select: 'none' }),
  text('', '全部答对可得', { x: 44, y: 559 }),
  // The boxes are made at half their size, so the list is scaled up.
  list('lstReward', 'commui/ItemBox', { axis: 'x', x: 190, y: 525, w: 200, h: 63, scale: 1.62, gap: -51, select: 'none', scroll: false }),
  button('btnSubmit', '交卷', { style: 'primary', x: 636, y: 544, w: 220 }),
)

/**
 * The two buttons leave 84 at either side and 32 between them.
 */
const strategyTip = dialog(
  '新的秘籍',
  { icon: 'story', close: false, w: 640, h: 360 },
  text('', '神秘人留下了一页秘籍，还有一份谢礼。', { x: 40, y: 150, w: 560, align: 'center' }),
  button('btnClose', '以后再说', { x: 84, y: 254, w: 220 }),
  button('btnGo', '去看看', { style: 'primary', x: 336, y: 254, w: 220 }),
)

/**
 * The dialog is wrapped in a screen so that `t0` fades the wrapper together with the sheet in it.
 */
const StrategyTipUI = screen({ opaque: false, transitions: { t0: fade(0, 1) } }, use('sheet', strategyTip, { at: 'center' }))

/** What the window's loader shows for the questions. */
const QuestionUI = bare(RIGHT.w, RIGHT.h, { cut: { x: 100, y: 100 } }, list('lstRight', 'AIChat', { w: RIGHT.w, h: RIGHT.h, select: 'none' }))

/**
 * The doors are 200 wide and placed from the right edge, so -24 and -240 leave 16 between them.
 */
const door = (name: string, sign: string, title: string, x: number) =>
  button(name, title, { at: 'top-right', x, y: 20, w: 200, icon: sign, ...NEW, parts: [redDot({ at: 'top-right', x: 6, y: -6, show: { new: 'yes' } })] })

/**
 * The right side is one loader that changes its address with `page`: QuestionUI by default and
 * StrategyUI on 'strategies'. Its offset of 6 centres it in the panel: the panel spans 388 to 1256
 * and the loader 406 to 1238, 18 from either edge.
 */
const FAQUI = screen(
  { cut: { x: 800, y: 560 }, controllers: { page: ['questions', 'strategies'] } },
  page(),
  ...screenHead('btnBack', 'story', '小镇攻略'),
  door('btnStra', 'story', '秘籍', -24),
  door('btnQA', 'survey', '有奖问答', -240),
  stage(
    panel({ x: 24, y: 104, w: TREE + 32, h: RIGHT.h + 32 }),
    use('', 'LeftTree', { x: 40, y: RIGHT.y }),
    panel({ x: RIGHT.x - 12, y: 104, w: RIGHT.w + 36, h: RIGHT.h + 32 }),
    loader('ldrRight', {
      ...RIGHT,
      x: RIGHT.x + 6,
      follow: { '': ['width', 'height'] },
      url: 'QuestionUI',
      looks: { page: { strategies: { url: 'StrategyUI' } } },
    }),
  ),
)

// The lists, the loader and `use('', 'LeftTree')` refer to these keys as strings, so a renamed key
// must be changed there too. StraItem is 270 wide to match `lstItem`, and TestQuestion 812 to
// match `lstQuestion`.
uiPackage('FAQ', {
  FAQUI,
  LeftTree,
  MyChat,
  AIChat,
  order,
  StrategyUI,
  TestUI,
  TestOption,
  strategyTip,
  StrategyTipUI,
  QuestionUI,
  tree2: entry(TREE, {}),
  StraItem: entry(270, NEW, redDot({ at: 'right', x: -8, show: { new: 'yes' } })),
  TestQuestion: bare(812, 44, { on: 'paper' }, text('txtAsk', '', { style: 'label', size: 22, y: 4, w: 812 })),
})
