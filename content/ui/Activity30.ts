/*
 * Describes a growth page for one role: the player buys her, gains levels through daily tasks and
 * takes a reward for each level. On the page, state swaps the buy button for the days left, and
 * full swaps the experience numbers for 已满级. The two lists take rewardItem and taskItem, which
 * have a state of their own, apart from the page's. The rules stand in a popup, RuleUI.
 */
import { activityPage, BESIDE, digits, digitsFont, digitsUnderTitle, figureHolder, flashing, helpButton, popup, priceButton, sentence } from './kit/activity'
import { banner, bare, chosen, holder, iconButton, list, panel, part, progress, row, taskRow, text, theme, uiPackage } from './kit/index'
import { claimedMark } from './kit/tasks'

const PKG = 'Activity30'

/**
 * Page 1 of state adds the frame and page 2 the claimed mark. The amount is shown on 0 and 1 only,
 * so it does not run into the mark, which covers the same 76 units as the box. The frame is 84
 * wide and starts 4 before the box, which leaves an even edge of 4 around it.
 */
const rewardItem = bare(
  100,
  120,
  { controllers: { state: 3 } },
  chosen({ x: 8, y: 4, w: 84, h: 84, show: { state: 1 } }),
  holder('box', 76, 76, { x: 12, y: 8 }),
  text('amount', '', {
    style: 'label',
    outline: true,
    x: 12,
    y: 56,
    w: 71,
    align: 'right',
    touch: false,
    optional: true,
    show: { state: [0, 1] },
  }),
  claimedMark(76, { x: 12, y: 8, show: { state: 2 } }),
  digits(PKG, 'txtLv', { size: 20, color: theme.words.dim, y: 88, w: 100, h: 30, align: 'center' }),
  flashing('comUnlock', 100, {}),
)

/**
 * Used for the place of the outer part and for the size of the bar inside, which have to match. It
 * ends at 124 + 330 = 454, 14 before the experience numbers.
 */
const BAR = { x: 124, y: 34, w: 330, h: 20 }

/**
 * txtLevel names its own font, Level, while the other digits here name none. That name has to
 * match the key in the package. The panel is 272 high and the task list starts at 288, so a taller
 * panel has to push the list down.
 */
const MainUI = activityPage(
  { cut: { y: 480 }, controllers: { state: 2, full: 2 } },
  banner(
    { accent: 'jade', title: '石兰成长', sentence: '陪她长大，一路有礼', seed: 30, tall: true },
    digitsUnderTitle(PKG, 'txtActTime'),
    figureHolder('comRole', { x: 65, y: 176, scale: 1.2 }),
    helpButton(),
    iconButton('btnVideo', 'skill', '', { x: 12, y: 12 }),
    priceButton('btnBuy', 'smoney', { style: 'primary', at: 'bottom', y: -16, w: 220, show: { state: 0 } }),
    sentence({ at: 'bottom', y: -28, show: { state: 1 } }, { outline: true }, '还剩', ['txtRemainDate'], '天'),
  ),
  panel(
    { ...BESIDE, h: 272 },
    digits(PKG, 'txtLevel', { font: `ui://${PKG}/Level`, size: 32, x: 32, y: 22, w: 90, h: 44 }),
    part('', { ...BAR, opaque: false, cut: { x: 'even' } }, progress('progExp', { at: 'fill', w: BAR.w, h: BAR.h })),
    sentence({ x: 468, y: 29, show: { full: 0 } }, { size: 20, color: 'dim' }, ['txtExp1', '000'], '/', ['txtExp2', '000']),
    text('', '已满级', { size: 20, color: 'good', x: 468, y: 29, show: { full: 1 } }),
    row({ live: true, x: 32, y: 80, gap: 8 }, text('', '成长奖励总价值', { size: 20, color: 'dim' }), digits(PKG, 'txtRewardPrice', { size: 22, w: 200 })),
    list('lstReward', 'rewardItem', { axis: 'x', x: 32, y: 132, w: 556, h: 120, gap: 14, align: 'center', select: 'none' }),
    flashing('progEffectCom', 120, { x: 230 }),
    flashing('LvEffectCom', 120, { x: 4 }),
  ),
  list('lstTask', 'taskItem', { ...BESIDE, y: 288, h: 304, select: 'none' }),
)

const RULES = [
  '一、永久拥有石兰后15天内，每天完成任务可以获得成长值。',
  '二、成长值提升等级，每一级的奖励可以领取一次。',
  '三、任务每天零点重置，活动结束后未领的奖励会寄到邮箱。',
]
/**
 * The rules become one text with a line break between them. The box is 136 high, so a further rule
 * needs more room here and in the popup.
 */
const RuleUI = popup('活动规则', { icon: 'rules', w: 720, h: 300 }, text('', RULES.join('\n'), { x: 48, y: 128, w: 630, h: 136 }))

// taskItem has no reward cells and shows its gain as a number after a plus sign. Its pages start
// with closed, so unreached is 1, claimable 2 and claimed 3. Its claim button is named btnBuy,
// like the buy button of the page, so a search for that name finds two different things.
uiPackage(PKG, {
  MainUI,
  RuleUI,
  rewardItem,
  taskItem: taskRow('', BESIDE.w, {
    cells: 0,
    names: { title: 'txtTitle', btnGet: 'btnBuy' },
    pages: ['closed', 'unreached', 'claimable', 'claimed'],
    more: [sentence({ x: 352, y: 32 }, { style: 'number', color: 'accent' }, '+', ['txtNum', '10'])],
  }),
  Level: digitsFont({ j: '级' }, 32),
  Digits: digitsFont({ y: '月', r: '日', j: '级', $: '¥' }),
})
