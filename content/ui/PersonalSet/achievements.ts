/*
 * Builds the achievements page and the dialogs that belong to it: choosing what to show, the list
 * of rewards and the details of one achievement. AchiCom has the level and its next rewards on the
 * left and a list of AchiItemCom on the right. Lists and instances refer to their items by the
 * names exported at the end, so a renamed export needs the same change in those strings. The parts
 * start without values and show their states through controllers, which code has to set together
 * with the texts.
 */
import type { Box } from '../kit/index'
import {
  area,
  bare,
  button,
  chosen,
  claimedMark,
  dialog,
  glow,
  group,
  holder,
  icon,
  iconButton,
  list,
  listRow,
  panel,
  pop,
  progress,
  rich,
  roundSlot,
  rule,
  sealWord,
  stain,
  tag,
  text,
  tile,
  use,
} from '../kit/index'
import { PAGE, tabPage } from './page'

const LEFT = 300
/**
 * The list gets what the left panel and a gap of 16 leave of the page. AchiItemCom is built with
 * the same width, so its rows fill the list.
 */
const LIST = PAGE.w - LEFT - 16
/**
 * Looks for level 0, an achievement without a star yet: the icon turns grey and half transparent.
 */
const unlit = { lv: { 0: { gray: true, alpha: 0.5 } } }

/**
 * A reward with three states: 0 locked, 1 ready to claim, 2 claimed. The words are mapped by their
 * index, so their order is the meaning of the states. The amount is hidden at 2, where the claimed
 * mark takes the box, and the frame and the holder for the dot appear only at 1.
 */
const btnAchiBox = tile(
  '',
  { w: 116, h: 132, controllers: { state: 3 } },
  holder('box', 76, 76, { x: 20, y: 8 }),
  text('amount', '', { optional: true, style: 'label', outline: true, x: 15, y: 56, w: 76, align: 'right', touch: false, show: { state: [0, 1] } }),
  claimedMark(76, { x: 20, y: 8, show: { state: 2 } }),
  chosen({ x: 16, y: 4, w: 84, h: 84, touch: false, show: { state: 1 } }),
  holder('comRed', 24, 24, { x: 86, y: -4, show: { state: 1 } }),
  text('title', '', { style: 'label', color: 'accent', x: 4, y: 96, w: 30, align: 'right' }),
  ...['级解锁', '级可领', '级已领'].map((words, state) => text('', words, { size: 20, x: 38, y: 94, show: { state } })),
)

/**
 * Each star is drawn twice, a faint one that stays and a bright one over it for the levels that
 * have reached it. For star 2 the filter gives [2, 3], so at lv 2 the first two are bright and the
 * third is faint. The stars start at x 254, just after the title, which ends at 250, so a wider
 * title would run into them.
 */
const AchiItemCom = listRow(
  LIST,
  104,
  { cut: { x: 620 }, controllers: { lv: 4, add: 2, new: 2 } },
  holder('iconBox', 88, 88, { x: 14, y: 8, looks: unlit }),
  text('txtTitle', '', { style: 'heading', size: 24, x: 120, y: 14, w: 130 }),
  ...[1, 2, 3].flatMap((star) => [
    icon('star', 22, 'accent', { x: 228 + star * 26, y: 20, alpha: 0.2 }),
    icon('star', 22, 'accent', { x: 228 + star * 26, y: 20, show: { lv: [1, 2, 3].filter((lv) => lv >= star) } }),
  ]),
  text('txtGetTime', '', { style: 'hint', x: 440, y: 18, w: 170, align: 'right' }),
  progress('prog', { x: 120, y: 66, w: 320 }),
  text('txtProg', '', { style: 'hint', color: 'main', x: 452, y: 59, w: 104 }),
  text('txtAdd', '', { style: 'label', size: 18, color: 'good', x: 556, y: 59, w: 54, align: 'right', show: { add: 1 } }),
  tag('', '新', 'news', { x: 8, y: 6, show: { new: 1 } }),
  iconButton('btnShare', 'share', '', { x: LIST - 84, y: 20 }),
)

/**
 * The x of a caption has to match that of the reward below it, 26 or 158. Both are 116 wide, so
 * the words stand centred over the box.
 */
const caption = (words: string, x: number) => text('', words, { style: 'hint', x, y: 262, w: 116, align: 'center' })

/**
 * At full 1 the two numbers and their slash give way to 已满级, while the bar stays, so it still
 * needs a value at the top level. Both rewards are instances of btnAchiBox and have their states
 * set separately.
 */
const AchiCom = tabPage(
  { cut: { x: 800, y: 430 }, controllers: { full: 2 } },
  panel({ w: LEFT, h: PAGE.h }),
  glow(220, { x: 40, y: -14, alpha: 0.3 }),
  roundSlot(116, { x: 92, y: 28 }),
  text('txtLv', '', { style: 'title', size: 52, color: 'accent', x: 92, y: 50, w: 116, align: 'center' }),
  text('', '成就等级', { style: 'label', y: 152, w: LEFT, align: 'center' }),
  progress('progLv', { x: 34, y: 190, w: 232 }),
  group(
    '',
    { y: 208, show: { full: 0 } },
    text('txtProg1', '', { style: 'hint', color: 'main', x: 60, w: 80, align: 'right' }),
    text('', '/', { style: 'hint', x: 140, w: 20, align: 'center' }),
    text('txtProg2', '', { style: 'hint', x: 160, w: 80 }),
  ),
  text('', '已满级', { style: 'hint', y: 208, w: LEFT, align: 'center', show: { full: 1 } }),
  rule(252, { x: 24, y: 248 }),
  caption('等级奖励', 26),
  caption('大奖', 158),
  use('btnNextReward', 'btnAchiBox', { x: 26, y: 294 }),
  use('btnBigReward', 'btnAchiBox', { x: 158, y: 294 }),
  button('btnReward', '奖励一览', { x: 34, y: 436, w: 232 }),
  button('btnShow', '展示成就', { x: 34, y: 508, w: 232 }),
  list('lstItem', 'AchiItemCom', { x: LEFT + 16, w: LIST, h: PAGE.h, select: 'none' }),
)

/**
 * An achievement to choose from. sel is a controller of its own and the list has its selection
 * turned off, so code has to set the mark and keep to the limit of four named in the dialog.
 */
const AchiChangeItem = tile(
  '',
  { w: 156, h: 152, on: 'paper', controllers: { lv: 4, sel: 2 } },
  stain({ x: 6, y: 6, w: 144, h: 140 }),
  holder('comIcon', 92, 92, { x: 32, y: 14 }),
  text('txtTitle', '', { style: 'label', x: 6, y: 110, w: 144, align: 'center' }),
  chosen({ x: 4, y: 4, w: 148, h: 144, touch: false, show: { sel: 1 } }),
  sealWord('展', 32, { x: 10, y: 10, show: { sel: 1 } }),
)

/** A dialog that a touch beside it closes. */
function popup(box: Box): Box {
  // The size comes from the box, so a dialog has to state its w and h. The area behind it reaches
  // 800 units past the sides and 500 past the top and bottom: for a width of 900 it is 2500 wide.
  // It has to come before the box, or it would take the touches meant for the dialog.
  const { w, h } = box
  return bare(
    w,
    h,
    { opaque: false, pivot: [0.5, 0.5], transitions: { show: pop('in'), hide: pop('out') } },
    area('bgCom', { x: -800, y: -500, w: w + 1600, h: h + 1000 }),
    box,
  )
}

const AchiChangeUI = popup(
  dialog(
    '展示成就',
    { icon: 'achieve', w: 900, h: 524 },
    text('', '最多选择4个，其他玩家可以在你的名片上看到', { style: 'hint', x: 50, y: 110 }),
    list('lstItem', 'AchiChangeItem', { x: 44, y: 148, w: 812, h: 248, columns: 5, select: 'none' }),
    button('btnCancel', '取消', { x: 218, y: 420, w: 220 }),
    button('btnOK', '确定', { style: 'primary', x: 462, y: 420, w: 220 }),
  ),
)

/**
 * One level with its rewards. The inner list is scaled by 0.8, so its 400 by 126 units take about
 * 320 by 101 and end near x 524, before the mark at 548. It doesn't scroll, so rewards beyond that
 * width can't be reached.
 */
const AchiRewardItem = bare(
  640,
  96,
  { on: 'paper', controllers: { finish: 2 } },
  text('', '成就等级', { color: 'dim', x: 12, y: 31 }),
  text('txtLv', '', { style: 'dialog', color: 'accent', x: 108, y: 25, w: 70 }),
  list('lstItem', '', { x: 204, y: -3, w: 400, h: 126, scale: 0.8, axis: 'x', gap: 0, scroll: false, select: 'none' }),
  tag('', '已达成', 'done', { x: 548, y: 34, show: { finish: 1 } }),
  text('', '未达成', { style: 'hint', x: 557, y: 35, show: { finish: 0 } }),
  rule(640, { y: 94, alpha: 0.3 }),
)

const AchiRewardUI = popup(
  dialog(
    '奖励一览',
    { icon: 'gift', w: 720, h: 600 },
    text('', '每升一级可得青玉', { x: 52, y: 112 }),
    text('txtReward', '', { style: 'number', color: 'accent', x: 236, y: 113, w: 100 }),
    list('lstReward', 'AchiRewardItem', { x: 40, y: 164, w: 640, h: 400, gap: 0, select: 'none' }),
  ),
)

/**
 * One level of an achievement. At hasGet 0 the icon is greyed and 未达成 stands where the date would
 * be; at 1 the date takes its place.
 */
const AchInfoItem: Box = bare(
  212,
  236,
  { on: 'paper', controllers: { hasGet: 2 } },
  stain({ w: 212, h: 236 }),
  holder('comIcon', 120, 120, { x: 46, y: 20, looks: { hasGet: { 0: { gray: true, alpha: 0.5 } } } }),
  text('', '成就点', { size: 20, color: 'dim', x: 50, y: 152 }),
  text('txtAdd', '', { style: 'label', color: 'accent', x: 118, y: 154, w: 70 }),
  text('txtTime', '', { style: 'hint', color: 'good', y: 192, w: 212, align: 'center', show: { hasGet: 1 } }),
  text('', '未达成', { style: 'hint', y: 192, w: 212, align: 'center', show: { hasGet: 0 } }),
)

/**
 * The three cards start at x 46, 274 and 502. With a width of 212 that leaves gaps of 16 between
 * them and 46 on either side of the dialog. Their names run from comLv1 to comLv3, so they count
 * from 1 like the levels.
 */
const AchInfoUI = popup(
  dialog(
    '成就',
    { icon: 'achieve', w: 760, h: 466 },
    rich('txtDesc', '', { x: 40, y: 122, w: 680, h: 40, align: 'center' }),
    ...[1, 2, 3].map((level) => use(`comLv${level}`, 'AchInfoItem', { x: level * 228 - 182, y: 184 })),
  ),
)

export const achievementItems = {
  AchiCom,
  AchiItemCom,
  btnAchiBox,
  AchiChangeUI,
  AchiChangeItem,
  AchiRewardUI,
  AchiRewardItem,
  AchInfoUI,
  AchInfoItem,
}
