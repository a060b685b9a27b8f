/*
 * Builds the daily task page: a bar of activity points with four boxes along it, and the task list
 * underneath. Each box is registered as a component of its own, box1 to box4, and placed on the
 * bar under the same name. The list is pushed down by 128, which is the 120 of the panel and a gap
 * of 8.
 */
import { activityPage, BELOW, oneKeyButton } from './kit/activity'
import { banner, bare, glow, holder, icon, list, panel, part, progress, rewardCell, taskRow, text, tile, uiPackage, use } from './kit/index'

/** Places of the boxes, in per cent of the bar. */
const STOPS = [20, 50, 80, 100]
const BAR = { x: 168, y: 86, w: 770 }

/**
 * State 0 shows a dull coffer, 1 a bright one with a glow, 2 an open one.
 */
const pointsBox = () =>
  bare(
    120,
    108,
    { opaque: false, controllers: { state: 3 } },
    glow(104, { x: -16, y: 0, alpha: 0.8, touch: false, show: { state: 1 } }),
    icon('coffer', 56, 'off', { x: 8, y: 16, show: { state: 0 } }),
    icon('coffer', 56, 'accent', { x: 8, y: 16, show: { state: 1 } }),
    icon('cofferOpen', 56, 'good', { x: 8, y: 16, alpha: 0.6, show: { state: 2 } }),
    text('txtNeed', '', { optional: true, style: 'label', size: 18, outline: true, y: 76, w: 72, align: 'center' }),
    tile('btnBox', { w: 72, h: 108 }),
    part('comBubble', { x: 72, y: 16 }, holder('comBubIcon', 48, 48, { x: -3, y: -3, scale: 1.09 })),
  )

const boxes = Object.fromEntries(STOPS.map((_, i) => [`box${i + 1}`, pointsBox()]))

/**
 * Each box is centred on its stop by taking off half its width of 72. The stop at 20 gives 168 +
 * 154 - 36 = 286. The last one moves 16 further left. The controller box has one page more than
 * there are stops.
 */
const MainUI = activityPage(
  { cut: { y: 480 }, controllers: { box: STOPS.length + 1 } },
  banner({ accent: 'jade', emblem: 'tea', title: '每日任务', sentence: '每天零点重置，攒活跃度开宝箱', seed: 7 }, oneKeyButton()),
  panel(
    { ...BELOW, h: 120 },
    text('', '今日活跃', { style: 'hint', x: 24, y: 20, w: 120, align: 'center' }),
    text('labAct', '0', { style: 'title', color: 'accent', x: 24, y: 50, w: 120, align: 'center' }),
    part('', { ...BAR, h: 20, opaque: false, cut: { x: 'even' } }, progress('progAct', { at: 'fill', w: BAR.w, h: 20 })),
    ...STOPS.map((stop, i) => use(`box${i + 1}`, `box${i + 1}`, { x: BAR.x + (BAR.w * stop) / 100 - 36 - (stop === 100 ? 16 : 0), y: 6 })),
  ),
  list('lstTask', '领取底板', { ...BELOW, y: BELOW.y + 128, h: BELOW.h - 128, select: 'none' }),
)

const row = taskRow('RewardCell', BELOW.w, { names: { title: 'labDesc', bonusList: 'lstbonus', btnGo: 'btnGo' } })

uiPackage('Activity7', { MainUI, ...boxes, 领取底板: row, RewardCell: rewardCell() })
