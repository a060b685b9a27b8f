/*
 * Describes a season-end sprint in two views: a page with a task list, and a popup that announces
 * it. Both take their time lines from countdown, which reads a todayOpen controller, so each view
 * has to declare one. The rows come from TaskListItem, which takes its words, colours and pages
 * from STATES.
 */
import { BELOW, contentPage, popup, sentence, testerButtons } from './kit/activity'
import { banner, button, check, icon, list, listRow, progress, rewardCell, rich, text, uiPackage } from './kit/index'

/**
 * The first two entries share one place and todayOpen picks one of them. The opening time has no
 * condition and stands 44 lower, so a y of 40 puts it at 84.
 */
const countdown = (x: number, y: number) => [
  sentence({ x, y, show: { todayOpen: 0 } }, { style: 'heading' }, '本赛季还剩', ['txtDaysLeft', '0'], '天'),
  text('', '本赛季今天结束', { style: 'heading', x, y, show: { todayOpen: 1 } }),
  sentence({ x, y: y + 44 }, {}, '新赛季', ['txtOpenTime', '0:00'], '开启'),
]

/**
 * The order of the keys gives the page of state: 未开始 is 0, 已过期 1, 进行中 2 and 已完成 3. A key put in
 * before the last one moves 已完成, and DONE has to move with it.
 */
const STATES = { 未开始: 'off', 已过期: 'off', 进行中: 'accent', 已完成: 'good' }
const DONE = 3

/** Like other tasks, but rewards come by themselves, so that the row has no button. */
const TaskListItem = listRow(
  BELOW.w,
  96,
  { as: 'label', controllers: { state: Object.keys(STATES).length, debug: 2 } },
  rich('title', '', { style: 'number', x: 32, y: 16, w: 640, h: 32, looks: { state: { [DONE]: { alpha: 0.6 } } } }),
  progress('barTask', { optional: true, x: 32, y: 60, w: 280 }),
  text('txtTime', '', { style: 'hint', x: 336, y: 54, hidden: true }),
  text('dbgTxt', '', { style: 'hint', x: 620, y: 8, w: 120, h: 80, show: { debug: 1 } }),
  list('lstRewards', 'RewardCell', { optional: true, axis: 'x', align: 'right', at: 'right', x: -204, w: 164, h: 76, gap: 12, select: 'none', scroll: false }),
  ...Object.entries(STATES).map(([words, color], state) =>
    text('', words, { style: 'heading', size: 24, color, at: 'right', x: -20, w: 152, align: 'center', show: { state } }),
  ),
)

const ActivityUI = contentPage(
  { cut: { y: 480 }, controllers: { todayOpen: 2 } },
  banner({ accent: 'ember', emblem: 'time', title: '赛季冲刺', sentence: '赛季末开放，奖励以信件寄达', seed: 14 }, ...countdown(380, 40)),
  list('lstTask', 'TaskListItem', { ...BELOW, select: 'none' }),
  testerButtons({ dbgAddNum: '加一', dbgReset: '重置' }, { x: 620, y: 4 }),
)

/**
 * The popup gets its own copy of the countdown at (290, 150), so its opening time stands at y 194,
 * right of the icon.
 */
const PopupWindow = popup(
  '赛季冲刺',
  { icon: 'time', hasContent: true, w: 680, h: 400, controllers: { todayOpen: 2 } },
  icon('achieve', 120, 'accent', { x: 120, y: 132 }),
  ...countdown(290, 150),
  check('cboxDontShow', '不再提示', { x: 48, y: 296 }),
  button('btnDetail', '查看详情', { style: 'primary', x: 420, y: 296, w: 220 }),
)

uiPackage('Activity14', { ActivityUI, PopupWindow, TaskListItem, RewardCell: rewardCell() })
