/*
 * Declares an activity page where three radio buttons choose a path through btnC, and two task
 * rows below show that path's tasks. Buying swaps the purchase button for a line saying the tasks
 * are unlocked, through hasBuySkin. The jade total in the heading is summed from the activity
 * table when the module loads, so it is fixed text and not something the running page sets.
 */
import { rowsOf } from '#content/tables/rowsOf'
import { activityPage, offer, videoButton } from './kit/activity'
import { bare, button, face, holder, stone, text, uiPackage, use } from './kit/index'
import { buttonFaces, rowFace, rowFaceWithGift } from './kit/surfaces'

/**
 * Rows without a bonus, or whose bonus has no smoney, count as 0: bonuses of 10, none and 5 give
 * 15.
 */
const jadeOfTasks = rowsOf('activity40').reduce((sum, { bonus }) => sum + (bonus?.smoney ?? 0), 0)

/**
 * The three lines of words share one place. hasGetC at 1 shows 已完成 whatever lockC is; at 0, lockC
 * chooses between txtUnLock and 已开放.
 */
const TianLuoButton = bare(
  184,
  112,
  { as: 'radio', controllers: { lockC: 2, hasGetC: 2 } },
  face(rowFace(112), { at: 'fill' }),
  face(rowFaceWithGift(112), { at: 'fill', show: { button: 'selected' } }),
  text('txtAmount', '', { style: 'heading', size: 30, x: 16, y: 16, w: 96, align: 'right' }),
  holder('currencyBox', 36, 36, { x: 118, y: 20 }),
  text('txtUnLock', '', { style: 'hint', y: 70, w: 184, align: 'center', show: { lockC: 1, hasGetC: 0 } }),
  text('', '已开放', { style: 'hint', color: 'accent', y: 70, w: 184, align: 'center', show: { lockC: 0, hasGetC: 0 } }),
  text('', '已完成', { style: 'hint', color: 'good', y: 70, w: 184, align: 'center', show: { hasGetC: 1 } }),
)

/**
 * The right end has one place for three things. The button appears in states 0, 2 and 3 with words
 * to match, and 已领取 in state 4; state 1 leaves the place empty for txtUnLock. That text depends on
 * lockC alone, so lockC at 1 together with another state would draw one over the other.
 */
const TaskItem = bare(
  572,
  96,
  { cut: { x: 400 }, controllers: { lockC: 2, stateC: 5 } },
  face(rowFace(96), { at: 'fill' }),
  face(rowFaceWithGift(96), { at: 'fill', show: { stateC: 3 } }),
  text('txtDesc', '', { style: 'number', at: 'left', x: 24, w: 250 }),
  holder('currencyBox', 36, 36, { at: 'left', x: 284 }),
  text('txtAmount', '', { style: 'number', at: 'left', x: 326, w: 64 }),
  button('btnState', '', {
    at: 'right',
    x: -20,
    w: 152,
    show: { stateC: [0, 2, 3] },
    looks: { stateC: { 0: { text: '解锁' }, 2: { text: '前往' }, 3: { text: '领取' } } },
  }),
  text('txtUnLock', '', { size: 20, color: 'dim', at: 'right', x: -20, w: 152, align: 'center', show: { lockC: 1 } }),
  text('', '已领取', { style: 'heading', size: 24, color: 'good', at: 'right', x: -20, w: 152, align: 'center', show: { stateC: 4 } }),
)

/**
 * The path buttons start at 24, 218 and 412, 10 apart, and button k is linked to page k of btnC.
 * In the purchase button, the stone and the currency box share the centre 63 (36 + 27 and 41 +
 * 22); the box's middle pivot keeps it there when scaled to 0.8.
 */
const MainUI = activityPage(
  { controllers: { btnC: 3, hasBuySkin: 2 } },
  ...offer(
    { accent: 'teal', emblem: 'web', title: '天罗封锁', sentence: '解锁三路任务，朱玉全额返还', seed: 40 },
    // The code's words call the jade coupons.
    text('txtSendQuan', '', { hidden: true }),
    text('', `另得${jadeOfTasks}青玉`, { style: 'heading', color: 'accent', x: 24, y: 20, w: 240 }),
    text('txtEndTime', '', { style: 'hint', x: 276, y: 26, w: 320, align: 'right' }),
    ...[0, 1, 2].map((k) => use(`btnCashBack${k}`, TianLuoButton, { x: 24 + 194 * k, y: 76, link: ['btnC', k] })),
    use('item0', TaskItem, { x: 24, y: 212 }),
    use('item1', TaskItem, { x: 24, y: 320 }),
    button('btnBuy', '', {
      style: 'primary',
      w: 300,
      h: 88,
      at: 'bottom',
      y: -32,
      show: { hasBuySkin: 0 },
      parts: [
        // The code's icon is as pale as the button.
        stone(54, buttonFaces.primary.label, { at: 'left', x: 36 }),
        holder('currencyBox', 44, 44, { at: 'left', x: 41, scale: 0.8, pivot: [0.5, 0.5] }),
        text('title', '', { style: 'title', color: buttonFaces.primary.label, at: 'left', x: 92, w: 80, align: 'center' }),
        text('', '解锁', { style: 'title', color: buttonFaces.primary.label, at: 'left', x: 180 }),
      ],
    }),
    text('', '任务已解锁', { style: 'heading', color: 'good', y: 498, w: 620, align: 'center', show: { hasBuySkin: 1 } }),
  ),
  videoButton('btnVideo', '技能', { x: 136, y: 516 }),
)

uiPackage('TianLuoBlockade', { MainUI, TianLuoButton, TaskItem })
