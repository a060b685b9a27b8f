/*
 * Declares a questionnaire in two popups: MainUI shows the rewards and a start button, and TestUI
 * holds the questions in a list that moves sideways by pages. The two kinds of question, select
 * and qa, share one frame and differ in the answer area put into it.
 */
import { popup, rewardList } from './kit/activity'
import type { Box } from './kit/index'
import { bare, button, column, face, input, list, rewardCell, stain, stone, text, theme, uiPackage } from './kit/index'
import { ownRowFace } from './kit/surfaces'

const QUESTION = { w: 820, h: 340 }

/**
 * The unticked ground needs both bg and check at 0; ticking brings the other face and the inner
 * stone. The three stones share a centre: 20 + 14, 23 + 11 and 27 + 7 all give 34.
 */
const option = bare(
  740,
  64,
  { as: 'button', on: 'paper', controllers: { check: 2, bg: 2 } },
  stain({ at: 'fill', show: { bg: 0, check: 0 } }),
  face(ownRowFace(64), { at: 'fill', show: { check: 1 } }),
  stone(28, theme.brass[2], { at: 'left', x: 20 }),
  stone(22, theme.paper[0], { at: 'left', x: 23 }),
  stone(14, theme.seal[1], { at: 'left', x: 27, show: { check: 1 } }),
  text('labOption', '', { size: 24, at: 'left', x: 66, w: 650 }),
)

/**
 * The number ends at 40 + 44 = 84, where the question's words begin; the answer box brings its own
 * place.
 */
function question(answer: Box): Box {
  const heading = { style: 'heading', y: 8 } as const
  return bare(
    QUESTION.w,
    QUESTION.h,
    { on: 'paper' },
    text('labIndex', '', { ...heading, color: 'accent', x: 40, w: 44 }),
    text('labAsk', '', { ...heading, x: 84, w: 690 }),
    answer,
  )
}

/**
 * Four options of 64 with gaps of 4 take 268 of the 272, and the column ends at 336, inside the
 * frame's 340.
 */
const select = question(column({ name: 'grpOption', x: 40, y: 64, w: 740, h: 272, gap: 4, live: true }))
const qa = question(input('txtInput', '想到什么就写什么（可以不填）', { x: 40, y: 64, w: 740, h: 256, lines: 7, size: 22 }))

/**
 * Shared by the next and submit buttons, which take the same corner while btn shows one of them.
 */
const ACTION = { style: 'primary', at: 'bottom-right', x: -48, y: -40, w: 220 } as const

/**
 * The list is exactly as large as one question and has no gap, so a page holds one question; a gap
 * would shift later ones off their pages.
 */
const TestUI = popup(
  '小镇问卷',
  { icon: 'survey', w: 980, h: 600, controllers: { btn: 2 } },
  list('lstQuestion', 'select', { axis: 'x', x: 80, y: 112, ...QUESTION, gap: 0, select: 'none', scroll: { pages: true, bars: 'none' } }),
  button('btnLeft', '', { mark: 'back', x: 32, y: 270, w: 56 }),
  button('btnRight', '', { mark: 'next', x: 892, y: 270, w: 56 }),
  text('', '谢礼', { style: 'label', color: 'dim', x: 56, y: 514 }),
  rewardList('lstReward', 'RewardCell', 76, { x: 112, y: 488, w: 172, align: undefined }),
  text('', '玩家交流群', { style: 'label', color: 'dim', x: 300, y: 514 }),
  text('labQun', '', { style: 'number', x: 412, y: 511, w: 150 }),
  button('btnQun', '复制', { x: 568, y: 502, w: 100, h: 52 }),
  button('btnNext', '下一题', { ...ACTION, show: { btn: 0 } }),
  button('btnSubmit', '提交', { ...ACTION, show: { btn: 1 } }),
)

const MainUI = popup(
  '小镇问卷',
  { icon: 'survey', w: 640, h: 420 },
  text('', '说说当审判者的感受，填完有一份谢礼。', { y: 126, w: 640, align: 'center' }),
  rewardList('lstReward', 'RewardCell', 76, { x: 40, y: 194, w: 560 }),
  button('btnStart', '开始填写', { style: 'primary', at: 'bottom', y: -40, w: 240 }),
)

uiPackage('Survey', { TestUI, MainUI, select, option, qa, RewardCell: rewardCell() })
