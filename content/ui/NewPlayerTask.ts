/*
 * Builds the page of tasks for new players: a row of days above, a list of tasks below, and a
 * popup that points to the stories of characters. A day button doesn't draw its ground and number
 * itself; it loads them by name from this package and swaps the names when selected. stateC at 0
 * adds the panel for the first day and moves the task list down to make room.
 */
import { activityPage, BELOW, PAGE, popup, taskItems } from './kit/activity'
import { banner, bare, button, face, holder, icon, list, loader, panel, part, progress, redDot, row, text, theme, uiPackage, use, well } from './kit/index'
import { pageGround } from './kit/pageGround'
import { slipFace } from './kit/surfaces'
import type { Box } from './kit/types'

/**
 * Shared by the grounds, the numbers and the loaders that show them, so that they keep one size.
 */
const DAY = { w: 152, h: 64 }
const DayGround = bare(DAY.w, DAY.h, {}, well({ at: 'fill', ...DAY }))
const ChosenDayGround = bare(DAY.w, DAY.h, {}, well({ at: 'fill', ...DAY }), face(slipFace(DAY.h), { at: 'fill' }))

/** The code writes the number. */
function numberOfDay(color: string): Box {
  const style = { style: 'heading', color } as const
  return bare(DAY.w, DAY.h, { as: 'label' }, row({ at: 'center', gap: 0, live: true }, text('', '第', style), text('title', '1', style), text('', '天', style)))
}

/**
 * The lock and the tick share one spot, so locked and isGouC shouldn't both be 1.
 */
const BtnDay = bare(
  160,
  80,
  { as: 'radio', controllers: { isRedC: 2, isGouC: 2, locked: 2 } },
  loader('bgLoader', { y: 10, ...DAY, url: 'DayGround', looks: { button: { selected: { url: 'ChosenDayGround' } } } }),
  loader('dayLoader', { y: 10, ...DAY, url: 'DayNumber', looks: { button: { selected: { url: 'ChosenDayNumber' } } } }),
  icon('lock', 24, 'off', { x: 122, y: 30, show: { locked: 1 } }),
  icon('confirm', 24, '#4FA377', { x: 122, y: 30, show: { isGouC: 1 } }),
  redDot({ x: 136, show: { isRedC: 1 } }),
)

/**
 * The holder takes 110 * 0.7 = 77 and ends at 87, inside the 96. At progressC 0 the claim button
 * turns grey.
 */
const FirstDayTask = bare(
  PAGE.w,
  96,
  { cut: { x: 600 }, controllers: { progressC: 2 } },
  panel({ at: 'fill' }),
  holder('roleBox', 110, 110, { x: 24, y: 10, scale: 0.7 }),
  text('', '完成首日任务，永久获得五行者祁翔', { style: 'heading', size: 24, x: 124, y: 14 }),
  progress('taskBar', { x: 124, y: 62, w: 320 }),
  text('txtProgress', '', { style: 'hint', x: 456, y: 55, w: 80 }),
  button('btnCartoon', '他的故事', { at: 'right', x: -188, w: 152 }),
  button('btnGet', '领取', { style: 'primary', at: 'right', x: -20, w: 152, looks: { progressC: { 0: { gray: true } } } }),
)

/**
 * The first task is 96 high and needs 8 more as a gap, so the list moves from 104 to 208 below
 * BELOW.y. Its height shrinks by the same 104, which keeps the lower edge where it was.
 */
const MainUI = activityPage(
  { cut: { y: 480 }, controllers: { stateC: 2 } },
  pageGround(),
  banner({ accent: 'gold', emblem: 'firework', title: '新手任务', sentence: '每天几件小事，慢慢熟悉小镇', seed: 5 }),
  part('taskAfterCom', { x: 572, y: 84, opaque: false }, button('btnOneKey', '一键领取', { w: 168 })),
  list('dayList', 'BtnDay', { axis: 'x', y: BELOW.y + 4, w: PAGE.w, h: 80 }),
  use('firstDayTask', FirstDayTask, { y: BELOW.y + 104, show: { stateC: 0 } }),
  list('taskList', 'TaskListItem', {
    y: BELOW.y + 104,
    w: PAGE.w,
    h: BELOW.h - 104,
    select: 'none',
    looks: { stateC: { 0: { y: BELOW.y + 208, h: BELOW.h - 208 } } },
  }),
)

/**
 * The index is the page of titleC, which has two; a third hint needs a third page.
 */
const HINTS = ['有些角色藏着自己的故事。\n在角色页点“故事”就能读到。', '角色升级后会解锁新的故事章节。\n读完一章，别忘了领取奖励。']

const StoryGuideWin = popup(
  '角色故事',
  { icon: 'story', w: 600, h: 344, controllers: { titleC: 2 } },
  ...HINTS.map((words, titleC) => text('', words, { size: 24, x: 40, y: 126, w: 520, align: 'center', show: { titleC } })),
  button('btnGo', '前往', { style: 'primary', at: 'bottom', y: -40, w: 220 }),
)

/** Nothing opens it yet. */
const ItemBox = bare(
  126,
  126,
  {},
  holder('itemBgCom', 126, 126),
  holder('box', 92, 92, { x: 17, y: 17 }),
  text('txtNum', '', { style: 'number', x: 8, y: 92, w: 110, align: 'right' }),
)

uiPackage('NewPlayerTask', {
  MainUI,
  DayGround,
  ChosenDayGround,
  DayNumber: numberOfDay('dim'),
  ChosenDayNumber: numberOfDay(theme.ink[0]),
  BtnDay,
  FirstDayTask,
  StoryGuideWin,
  ItemBox,
  ...taskItems(1036, { names: { btnGet: 'btnCom', state: 'stateC', taskBar: 'taskBar', txtProgress: 'txtProgress' }, explains: true }),
})
