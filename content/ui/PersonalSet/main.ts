/*
 * Builds the first page of the personal screen. The left panel has the portrait, name, counts,
 * signature, title and credit; the right one has a grade for each camp and the achievements on
 * display. MainGradeCom is used twice, as fiveGrade and judgeGrade, and the two switches above
 * choose which ladder they show and whether it is shown to others. Much of the state sits on inner
 * parts with controllers of their own, so setting state on MainCom does not reach setCom or the
 * grades. Some parts follow a neighbour by name, so renaming the neighbour breaks their placement.
 */
import type { Box, Place } from '../kit/index'
import {
  bare,
  button,
  check,
  dialog,
  glow,
  group,
  holder,
  icon,
  iconButton,
  input,
  list,
  pageFont,
  panel,
  part,
  rich,
  roundSlot,
  SELECTED,
  slip,
  tabs,
  tag,
  text,
  theme,
  tile,
  toggle,
  trackAndBar,
  UNSELECTED,
  use,
  well,
} from '../kit/index'
import { sexSigns, titlePlate } from '../kit/profile'
import { tabPage } from './page'

const LEFT = 412
/**
 * Starts 16 units after the left panel. The children of this part count from its corner, not from
 * that of the page.
 */
const RIGHT = { x: LEFT + 16, w: 608, h: 592 }

/**
 * `name` gives three names, such as fansGroup, fansTxt and fansAddTxt. Places are 124 apart and a
 * tile is 116 wide, so place 2 ends at 388, in line with the boxes below. The small green number
 * on top is for what was added.
 */
const count = (name: string, words: string, place: number): Box =>
  tile(
    `${name}Group`,
    { x: 24 + place * 124, y: 174, w: 116, h: 80 },
    well({ w: 116, h: 80 }),
    text(`${name}Txt`, '', { style: 'number', x: 4, y: 10, w: 108, align: 'center' }),
    text('', words, { style: 'hint', y: 44, w: 116, align: 'center' }),
    text(`${name}AddTxt`, '', { style: 'label', size: 18, color: 'good', x: 70, y: -4, w: 50, align: 'right', outline: true }),
  )

/**
 * The index is the state of c1, from the best credit to the worst, and the length sets the number
 * of states, so a new grade needs only a new line here.
 */
const CREDIT = [
  ['信誉优秀', 'good'],
  ['信誉良好', 'good'],
  ['信誉一般', 'dim'],
  ['信誉较差', 'danger'],
]

const btnCredit = tile(
  'btnCredit',
  { x: 24, y: 508, w: 168, h: 64, controllers: { c1: CREDIT.length } },
  well({ w: 168, h: 64 }),
  icon('credit', 32, undefined, { x: 16, y: 16 }),
  ...CREDIT.map(([words, color], c1) => text('', words, { style: 'label', color, x: 58, y: 18, show: { c1 } })),
)

/**
 * At notEmpty 0 the invitation to choose a title appears. The plate and the icon have no condition
 * on that controller, so they have to be emptied by code when no title is worn.
 */
const btnTitleSetting = tile(
  'btnTitleSetting',
  { x: 24, y: 402, w: 364, h: 94, controllers: { notEmpty: 2 } },
  well({ w: 364, h: 94 }),
  holder('titleIcon', 84, 84, { x: 10, y: 5 }),
  ...titlePlate('titleName', 'titleNameBg', { x: 104, y: 23 }),
  text('', '点击佩戴称号', { color: 'dim', x: 20, y: 30, w: 300, align: 'center', show: { notEmpty: 0 } }),
  icon('edit', 24, 'dim', { x: 322, y: 35 }),
)

/** On higher screens the lines beside the portrait stay beside it. */
const BESIDE_PORTRAIT = { follow: { iconHeadCom: 'top-top' } } as const

/**
 * The keys are the names of the buttons, and their order is the order in the menu.
 */
const MENU = { changeIconBtn: '更换头像', changeSexBtn: '更换性别', changeNameBtn: '修改昵称' }

/**
 * The menu is there at state 1, while the button that opens it stays in both states. Three
 * entries, 72 apart, start at y 12, 84 and 156 on a slip of 232, so a fourth would not fit.
 */
const setCom = part(
  'setCom',
  { x: 196, y: 20, w: 196, h: 310, opaque: false, controllers: { state: 2 }, ...BESIDE_PORTRAIT },
  iconButton('setSelectBtn', 'edit', '', { x: 132 }),
  slip(
    { y: 72, w: 196, h: 232, show: { state: 1 } },
    ...Object.entries(MENU).map(([name, words], i) => button(name, words, { x: 16, y: 12 + i * 72, w: 164, size: 24 })),
  ),
)

/**
 * state is 0 for a signature that can be edited, 1 for one under review and 2 for a player whose
 * roles are too low. btnSign lies under the words and is missing at 2, so nothing can be touched
 * there; the words above it have touch off to let touches through to it. The input starts hidden
 * and takes up to 30 characters, so code has to swap it with signTxtRich for editing.
 */
const signature = [
  well({ x: 24, y: 266, w: 364, h: 124 }),
  button('btnSign', '', {
    optional: true,
    style: 'bare',
    x: 24,
    y: 266,
    w: 364,
    h: 124,
    show: { state: [0, 1] },
    parts: [icon('edit', 24, 'dim', { x: 322, y: 88 })],
  }),
  rich('signTxtRich', '', { size: 20, x: 44, y: 282, w: 324, h: 66, touch: false }),
  input('signTxt', '写下你的签名', { x: 24, y: 266, w: 364, h: 96, lines: 2, size: 20, max: 30, hidden: true }),
  text('', '个性签名', { style: 'hint', color: 'off', x: 44, y: 354, touch: false, show: { state: 0 } }),
  tag('', '审核中', 'time', { x: 44, y: 352, touch: false, show: { state: 1 } }),
  text('', '任意角色达到8级后可以设置签名', { style: 'hint', x: 44, y: 354, show: { state: 2 } }),
]

/**
 * One star of a grade. An unearned one is only faint, so the row keeps its length whatever the
 * number of stars lit.
 */
const StarCountCom = bare(32, 32, { controllers: { state: 2 } }, icon('star', 28, 'accent', { x: 2, y: 2, looks: { state: { 0: { alpha: 0.22 } } } }))

/**
 * ladder is 1 for the ranked ladder and 0 for the free one, which has a level bar in place of the
 * stars.
 */
const RANKED = { ladder: 1 }

/**
 * type picks the camp, 0 for 五行者 and 1 for 审判者. ladder exists twice, here and on belowCom: the
 * name, the star list and the bar listen to the inner one, the record line to the outer. Both have
 * to be set together, or parts of the two ladders appear at once. At state 1 a single star with a
 * number counts the stars.
 */
const MainGradeCom = bare(
  272,
  300,
  { cut: { x: 'even', y: 'even' }, controllers: { type: 2, state: 2, ladder: 2, bigID: 8, subID: 4 } },
  well({ w: 272, h: 300 }),
  ...(['五行者', '审判者'] as const).flatMap((words, type) => {
    // Takes the colour by position, so theme.camp has to list the human camp before the ghost
    // camp, in the same order as the words above.
    const color = Object.values(theme.camp)[type]
    return [glow(240, { x: 16, alpha: 0.22, show: { type } }, color), text('', words, { style: 'label', color, x: 16, y: 10, show: { type } })]
  }),
  holder('gradeStar', 180, 180, { x: 46, y: 17, scale: 0.85, pivot: [0.5, 0.5] }),
  part(
    'belowCom',
    { y: 186, w: 272, h: 104, opaque: false, controllers: { ladder: 2 } },
    text('txtLevelName', '', { style: 'heading', w: 272, align: 'center' }),
    list('starList', 'StarCountCom', { x: 16, y: 40, w: 240, h: 32, axis: 'x', gap: 4, align: 'center', scroll: false, select: 'none', show: RANKED }),
    levelBar({ x: 26, y: 50, show: { ladder: 0 } }),
  ),
  icon('star', 28, 'accent', { x: 100, y: 228, show: { ...RANKED, state: 1 } }),
  text('numTxt', '', { style: 'number', color: 'accent', x: 136, y: 226, w: 100, show: { ...RANKED, state: 1 } }),
  text('recordTxt', '', { style: 'hint', y: 264, w: 272, align: 'center', show: RANKED }),
)

/** A bar with its numbers below, where they can be read. */
function levelBar(place: Place): Box {
  // A function declaration, because MainGradeCom calls it further up while the module loads; as a
  // const it would not be ready yet and would throw. The title shows the value and the maximum, so
  // code sets numbers on the bar and not a text.
  return part(
    'levelProgress',
    { ...place, as: 'progress', options: { titleType: 'valueAndMax' }, w: 220, h: 54 },
    group('', { w: 220, h: 14 }, ...trackAndBar(220, 14)),
    text('title', '', { style: 'hint', y: 24, w: 220, align: 'center' }),
  )
}

/** `lit`: the state of the switch in which this ladder is the chosen one. */
const ladderName = (words: string, x: number, lit: typeof SELECTED) => [
  slip({ x: x + 6, y: 6, w: 124, h: 52, show: lit }),
  text('', words, { style: 'heading', size: 24, color: theme.ink[0], x: x + 6, y: 15, w: 124, align: 'center', show: lit }),
  text('', words, { style: 'heading', size: 24, color: 'dim', x: x + 6, y: 15, w: 124, align: 'center', show: lit === SELECTED ? UNSELECTED : SELECTED }),
]

/**
 * Off means 自由赛 and on means 段位赛. Each name is drawn twice, dark on a slip when chosen and dim
 * when not, so the check state alone changes the look. The second name starts 124 units further
 * on, the width of one slip.
 */
const btnSelect = part(
  'btnSelect',
  { as: 'check', x: 24, y: 20, w: 260, h: 64, follow: { fiveGrade: 'left-left' } },
  well({ w: 260, h: 64 }),
  ...ladderName('自由赛', 0, UNSELECTED),
  ...ladderName('段位赛', 124, SELECTED),
)

/**
 * The box is built from two looks swapped by the check state, with touch off so that the whole
 * part takes the touch. showC changes only the words, between level and rank, and has to follow
 * the ladder chosen in btnSelect.
 */
const btnShow = part(
  'btnShow',
  { as: 'check', x: 312, y: 20, w: 190, h: 64, controllers: { showC: 2 }, follow: { judgeGrade: 'left-left' } },
  check('', '', { touch: false, show: UNSELECTED }),
  part('', { y: 14, w: 36, h: 36, touch: false, show: SELECTED }, icon('confirm', 36, 'accent')),
  ...['对外展示等级', '对外展示段位'].map((words, showC) => text('', words, { size: 20, x: 46, y: 16, show: { showC } })),
)

/**
 * One achievement on display. At empty 1 a faint round slot and 虚位以待 replace the box and the name,
 * so a place without an achievement can still be seen.
 */
const AchieveMainBtn = bare(
  128,
  112,
  { opaque: false, controllers: { empty: 2 } },
  holder('achBox', 76, 76, { optional: true, x: 26, y: 4, show: { empty: 0 } }),
  text('txtName', '', { optional: true, style: 'label', size: 18, y: 84, w: 128, align: 'center', show: { empty: 0 } }),
  roundSlot(66, { x: 31, y: 9, alpha: 0.3, show: { empty: 1 } }),
  text('', '虚位以待', { style: 'hint', color: 'off', y: 84, w: 128, align: 'center', show: { empty: 1 } }),
)

/**
 * The four slots start at x 18, 150, 282 and 414 and are 128 wide, so 18 units remain on both
 * sides. empty here is about the whole row and hides the slots behind one invitation; each slot
 * has another empty for itself.
 */
const AchieveCom = bare(
  560,
  164,
  { cut: { x: 'even' }, controllers: { empty: 2 } },
  well({ w: 560, h: 164 }),
  text('', '成就展示', { style: 'label', color: 'dim', x: 16, y: 10 }),
  icon('edit', 24, 'dim', { x: 520, y: 12 }),
  ...[1, 2, 3, 4].map((slot) => use(`achBtn${slot}`, 'AchieveMainBtn', { x: slot * 132 - 114, y: 42, show: { empty: 0 } })),
  text('', '点击选择要展示的成就', { color: 'dim', y: 72, w: 560, align: 'center', show: { empty: 1 } }),
)

/**
 * Order matters in the left panel: setCom comes after the counts and the signature because its
 * open menu reaches from y 92 to 324 and has to lie over them. gender takes the sign beside the
 * portrait, and state belongs to the signature.
 */
const MainCom = tabPage(
  { cut: { x: 500, y: 'even' }, controllers: { state: 3, gender: 3 } },
  panel({ w: LEFT, h: 592 }),
  part('iconHeadCom', { x: 28, y: 30, w: 116, h: 116 }),
  ...sexSigns('gender', { x: 124, y: 124, touch: false, ...BESIDE_PORTRAIT }),
  text('nameTxt', '', { style: 'heading', x: 164, y: 30, w: 160, ...BESIDE_PORTRAIT }),
  text('idLabel', '', { size: 20, color: 'dim', x: 164, y: 82, w: 130, ...BESIDE_PORTRAIT }),
  button('btnCopyID', '复制', { optional: true, style: 'link', x: 282, y: 73, w: 76, h: 52, size: 18, ...BESIDE_PORTRAIT }),
  text('txtAddr', '', { style: 'hint', x: 164, y: 118, w: 200, ...BESIDE_PORTRAIT }),
  count('follow', '关注', 0),
  count('fans', '粉丝', 1),
  count('like', '获赞', 2),
  ...signature,
  btnTitleSetting,
  btnCredit,
  text('', '高帧率', { size: 20, x: 240, y: 524 }),
  toggle('btnFrame', { x: 316, y: 508 }),
  setCom,

  part(
    '',
    { ...RIGHT, cut: { x: 'even', y: 330 } },
    panel({ at: 'fill', w: RIGHT.w, h: RIGHT.h }),
    use('fiveGrade', 'MainGradeCom', { x: 24, y: 96 }),
    use('judgeGrade', 'MainGradeCom', { x: 312, y: 96 }),
    use('achieveCom', 'AchieveCom', { x: 24, y: 408 }),
    btnSelect,
    btnShow,
    iconButton('ruleBtn', 'help', '', { x: 520, y: 20, follow: { judgeGrade: 'right-right' } }),
  ),
)

/**
 * The two tabs drive state, man at 0 and woman at 1. They choose without applying anything, since
 * cancelBtn and confirmBtn are separate.
 */
const SexChangeUI = dialog(
  '更换性别',
  { icon: 'profile', w: 600, h: 360, controllers: { state: 2 } },
  tabs('state', { manBtn: '男', womanBtn: '女' }, { x: 100, y: 138, w: 400 }),
  button('cancelBtn', '取消', { x: 88, y: 256, w: 200 }),
  button('confirmBtn', '确定', { style: 'primary', x: 312, y: 256, w: 200 }),
)

/**
 * The keys are the names under which lists and instances find these parts, such as StarCountCom in
 * starList. The two level fonts are separate entries with the same typeface, so one camp can be
 * given another without touching the other.
 */
export const mainItems = {
  MainCom,
  MainGradeCom,
  StarCountCom,
  AchieveCom,
  AchieveMainBtn,
  SexChangeUI,
  human_level_fnt: pageFont('Noto Serif SC'),
  ghost_level_fnt: pageFont('Noto Serif SC'),
}
