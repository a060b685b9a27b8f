/** The end of a training, and leaving one. */

import {
  area,
  bare,
  brush,
  button,
  check,
  glow,
  holder,
  icon,
  loader,
  panel,
  paper,
  part,
  pill,
  progress,
  rule,
  screen,
  steps,
  tag,
  text,
  theme,
  use,
  veil,
} from '../kit/index'
import { MOONLIGHT } from '../kit/people'
import { appear, MIDDLE, stamp } from '../kit/results'
import { TOLD } from './elements'

const BOX = { w: 300, h: 400 }
/**
 * From one box's left edge to the next: the width of 300 and a gap of 24.
 */
const PITCH = 324

/**
 * Both captions stand in the same place, and the page of "ctrlRoleType" picks one: 1 for the human
 * side, 2 for the ghost. On page 0 neither is seen. The number is shared, so its meaning changes
 * with the role.
 */
const count = (name: string, y: number, human: string, ghost: string) => [
  ...[human, ghost].map((words, i) => text('', words, { color: 'dim', x: 32, y, show: { ctrlRoleType: i + 1 } })),
  text(name, '', { style: 'number', x: 168, y: y + 1, w: 100, align: 'right' }),
]

/**
 * The empty key stands for the part that owns the transition. Only alpha is changed, so
 * levelUpAnim, which starts hidden, has to be made visible before this is played.
 */
const glowing = steps({
  '': [
    [0, { alpha: 1 }],
    [1, { alpha: 0 }],
  ],
})

/**
 * coinLoader loads this by its name, as levelComLoader does RoleLevel; the strings there have to
 * match the keys of `ending`.
 */
const CoinCount = bare(100, 31, TOLD, text('title', '0', { style: 'number', color: 'accent', w: 100, align: 'right' }))
const RoleLevel = bare(60, 31, TOLD, text('title', '', { style: 'number', w: 60 }))

/**
 * The gained experience and the full level mark share the place at the right of the level. The
 * mark needs page 1 of "ctrlFullLevel" and page 0 of "ctrlAddExp", so the two are never seen
 * together, even when the last level is reached in this training. Page 2 of "ctrlCoin" dims the
 * coins but leaves them readable.
 */
const SettleInfoContent = bare(
  BOX.w,
  BOX.h,
  { controllers: { ctrlRoleType: 3, ctrlCoin: 3, ctrlFullLevel: 2, ctrlAddExp: 2 } },
  panel({ ...BOX }),
  glow(180, { x: 60, y: -12, alpha: 0.35 }),
  holder('iconBox', 84, 84, { x: 108, y: 34 }),
  text('txtName', '', { style: 'heading', y: 124, w: BOX.w, align: 'center', optional: true }),
  ...count('txtScore1', 172, '开启玄关', '击倒'),
  ...count('txtScore2', 210, '救起队友', '淘汰'),
  icon('money', 28, theme.currency.money.join(' > '), { x: 32, y: 252 }),
  text('', '铜钱', { color: 'dim', x: 68, y: 248 }),
  loader('coinLoader', { x: 168, y: 249, w: 100, h: 31, url: 'CoinCount', looks: { ctrlCoin: { 2: { alpha: 0.4 } } } }),
  rule(236, { x: 32, y: 298 }),
  text('', '等级', { color: 'dim', x: 32, y: 312 }),
  loader('levelComLoader', { x: 84, y: 313, w: 60, h: 31, url: 'RoleLevel' }),
  text('txtExpAdd', '', { style: 'number', color: 'good', x: 168, y: 313, w: 100, align: 'right', show: { ctrlAddExp: 1 } }),
  part(
    'fullLevel',
    { x: 168, y: 315, w: 100, h: 28, opaque: false, show: { ctrlFullLevel: 1, ctrlAddExp: 0 } },
    text('', '已满级', { style: 'label', color: 'accent', w: 100, align: 'right' }),
  ),
  progress('expProgress', { x: 32, y: 354, w: 236, h: 20 }),
  part('levelUpAnim', { y: 290, hidden: true, touch: false, transitions: { t0: glowing } }, glow(BOX.w, { h: 110, alpha: 1 })),
)

/** The code plays the transition with the box's number. */
const SettleInfoBox = bare(
  BOX.w,
  BOX.h,
  { transitions: Object.fromEntries([0, 1, 2].map((i) => [`t${i}`, steps({ content: appear(0.2 * i) })])) },
  use('content', SettleInfoContent),
)

/** Keeps the boxes in the middle, however many there are. */
const boxAt = (i: number) => {
  // A page of "ctrlNum" is the number of boxes less one, so box i is shown from page i on: the
  // first on 0, 1 and 2, the third only on 2.
  const pages = [0, 1, 2].slice(i)
  // The panel is 948 wide. One box stands at 324, two at 162 and 486, three at 0, 324 and 648; the
  // space left and right is equal each time.
  const looks = Object.fromEntries(pages.map((page) => [page, { x: PITCH * (i + 1 - page / 2) }]))
  return use(`settleInfoBox${i + 1}`, SettleInfoBox, { x: PITCH * i, show: { ctrlNum: pages }, looks: { ctrlNum: looks } })
}

const goOn = (words: string) => text('', words, { color: 'dim', at: 'center', y: 300, w: 400, align: 'center' })

/**
 * "ctrlResult" belongs to the screen, but "ctrlNum" belongs to settleInfoPanel and has to be set
 * there. blurBgBox comes first so that the veil, the title and the boxes lie over whatever is put
 * in it.
 */
const SettlementPanel = screen(
  { controllers: { ctrlResult: ['lost', 'won'] } },
  holder('blurBgBox', 0, 0),
  veil(...theme.veil),
  brush('训练失利', 76, { at: 'center', y: -250, show: { ctrlResult: 'lost' } }, undefined, MOONLIGHT),
  brush('训练获胜', 76, { at: 'center', y: -250, show: { ctrlResult: 'won' } }),
  part('settleInfoPanel', { at: 'center', y: 36, w: 2 * PITCH + BOX.w, h: BOX.h, controllers: { ctrlNum: 3 } }, boxAt(0), boxAt(1), boxAt(2)),
  goOn('点击任意位置继续'),
)

const TrainingEndPanel = screen(
  {},
  veil(...theme.veil),
  glow(640, { at: 'center', alpha: 0.3 }),
  brush('训练结束', 110, { at: 'center', y: -20 }),
  goOn('点击任意位置领取奖励'),
)

/**
 * t0 starts by itself when the mark appears, so no code has to play it. The pivot in the middle
 * keeps the mark in place while it is stamped.
 */
const bestMark = (words: string) =>
  bare(106, 28, { pivot: MIDDLE, transitions: { t0: steps({ '': stamp(0.6) }) }, auto: ['t0'] }, tag('', words, 'time', { w: 106 }))

const ExitableTips = bare(
  500,
  88,
  { opaque: false },
  pill({ y: 11, w: 500, h: 64, solid: true }),
  text('', '可以随时暂离，训练会在后台继续', { x: 26, y: 26 }),
  button('btnClose', '知道了', { x: 372, y: 17, w: 116, h: 52 }),
)

/**
 * The two buttons are set evenly on the sheet of 600: 64 + 220 = 284, a gap of 32, then 316 + 220
 * = 536, which leaves 64 again.
 */
const ExitConfirm = screen(
  {},
  area('', { at: 'fill' }),
  part(
    'content',
    { at: 'center', w: 600, h: 300, on: 'paper' },
    paper({ w: 600, h: 300 }),
    text('', '暂离后将在后台继续训练，确定暂离吗?', { y: 56, w: 600, align: 'center' }),
    check('toggleNomore', '不再提示', { at: 'top', y: 108 }),
    button('btnCancel', '取消', { x: 64, y: 196, w: 220 }),
    button('btnSure', '确定', { x: 316, y: 196, w: 220, style: 'primary' }),
  ),
)

/**
 * These keys are the names by which loaders and code find the components, so they are more than
 * local names.
 */
export const ending = {
  CoinCount,
  RoleLevel,
  SettleInfoContent,
  SettleInfoBox,
  SettlementPanel,
  TrainingEndPanel,
  ExitableTips,
  ExitConfirm,
  MvpAnim: bestMark('全场最佳'),
  SvpAnim: bestMark('虽败犹荣'),
}
