/*
 * Builds the result screen of a battle, with scores, experience and boxes, along with its picture
 * for sharing, a rule window and a window for a spare box. `report` and `scoreRows` lay out what
 * the live window and the picture have in common, so a change there shows in both. The picture
 * keeps its rows at a fixed pitch, while the window moves them through its `rows` controller.
 * Pieces passed as constants must be declared before their user, because they are read while the
 * module loads; lists name their items by package key instead.
 */
import type { Box, Place } from './kit/index'
import {
  bare,
  brush,
  button,
  closeMark,
  dialog,
  glow,
  holder,
  icon,
  iconButton,
  list,
  numberFont,
  page,
  panel,
  paper,
  part,
  pill,
  pop,
  progress,
  redDot,
  rich,
  rule,
  screen,
  seal,
  stain,
  steps,
  tag,
  text,
  theme,
  tile,
  trackAndBar,
  uiPackage,
  use,
  well,
} from './kit/index'
import { MOONLIGHT } from './kit/people'
import { appear, cover, expDetail, goOn, levelUpPopup, MIDDLE, stage, stamp, titleTag, vanish } from './kit/results'

const ROW = { w: 740, h: 48 }
const SHEET = { x: 444, y: 24, w: 812, h: 420 }
/**
 * This works out at x 480, y 124. A row 740 wide then ends at 1220, which leaves 36 on both sides
 * of the sheet, and six rows of 48 end at 412, above the sheet's lower edge at 444.
 */
const FIRST_ROW = { x: SHEET.x + 36, y: 124 }

/**
 * Both kinds of row share this body, so `contentCom` and `progressBar` have the same names in
 * each. `details` is spread after ROW and can therefore override the size.
 */
const row = (details: Parameters<typeof part>[1], ...boxes: Box[]) =>
  part('contentCom', { ...ROW, ...details }, progress('progressBar', { x: 290, y: 17, w: 300 }), ...boxes)
/**
 * The score is right-aligned and ends at 690, just before the unit at 696, so longer numbers grow
 * to the left, towards the bar that ends at 590.
 */
const points = (name: string) => [
  text(name, '', { style: 'number', color: 'accent', x: 600, y: 8, w: 90, align: 'right' }),
  text('', '分', { style: 'hint', x: 696, y: 13 }),
]

const EvaluateItem = bare(
  ROW.w,
  ROW.h,
  { on: 'paper', controllers: { isMax: 2 } },
  row(
    {},
    text('txt', '', { style: 'label', size: 22, x: 20, y: 8, w: 150 }),
    text('tfCnt', '', { style: 'number', x: 170, y: 8, w: 56, align: 'right' }),
    text('unitTxt', '', { style: 'hint', x: 232, y: 13, w: 44 }),
    ...points('tfScore'),
  ),
  tag('', '满', 'news', { x: 572, y: 10, show: { isMax: 1 } }),
)

/**
 * Here the controller c1 sits on `contentCom`, beside the tags that use it, whereas `isMax` above
 * sits on the item itself. Page 0 shows no tag, and pages 1 and 2 show one each in the same spot.
 */
const HuntingEvaluateItem = bare(
  ROW.w,
  ROW.h,
  { on: 'paper' },
  row(
    { controllers: { c1: 3 } },
    text('', '第', { style: 'label', size: 22, x: 20, y: 8 }),
    text('indexTxt', '', { style: 'number', x: 44, y: 8, w: 28, align: 'center' }),
    text('', '回合', { style: 'label', size: 22, x: 74, y: 8 }),
    tag('', '躲藏者', 'done', { x: 170, y: 10, show: { c1: 1 } }),
    tag('', '审判者', 'news', { x: 170, y: 10, show: { c1: 2 } }),
    ...points('scoreTxt'),
  ),
)

/**
 * The keys 's' and '个' both stand for the words 总分 and a space, so either can introduce the total
 * in a score string.
 */
const ScoreFnt = numberFont({ '-': '-', s: '总分 ', 个: '总分 ' }, 44, theme.seal[1])

/**
 * The index is the page of the `result` controller, so the order matters. Entries before
 * FIRST_DEFEAT keep the brush's default colours and the others get MOONLIGHT: 任务完成 is page 1 and a
 * win, 出局 is page 2 and a defeat. Words longer than two characters are drawn at 92 instead of 120.
 * A new win has to go before the defeats, with FIRST_DEFEAT raised.
 */
const RESULTS = ['胜利', '任务完成', '出局', '失败']
const FIRST_DEFEAT = 2

/** The part that the screen and its picture for sharing have in common. */
const report = (resultPlace: Place = {}) => [
  glow(460, { x: -10, y: 150, alpha: 0.22 }),
  holder('roleImgContainer', 320, 268, { x: -30, y: 200, scale: 1.45 }),
  holder('roleNameContainer', 300, 48, { x: 60, y: 540 }),
  titleTag({ x: 154, y: 588 }),
  part(
    'resultCom',
    { x: 10, y: 30, w: 410, h: 150, pivot: MIDDLE, controllers: { result: RESULTS.length }, ...resultPlace },
    ...RESULTS.map((words, result) =>
      brush(words, words.length > 2 ? 92 : 120, { at: 'center', show: { result } }, undefined, result < FIRST_DEFEAT ? undefined : MOONLIGHT),
    ),
  ),
  paper(
    SHEET,
    text('', '本局评分', { style: 'dialog', x: 44, y: 30 }),
    text('lblScore', '', { font: 'ui://Evaluate/ScoreFnt', size: 44, color: '#FFFFFF', x: 440, y: 22, w: 330, h: 60, align: 'right' }),
    rule(ROW.w, { x: 36, y: 88 }),
  ),
]
/**
 * The rows are named evaluate1 to evaluate6, counting from one. This number also sets the space
 * that `distances` shares out and the number of pages of the window's `rows` controller.
 */
const ROWS = 6
const scoreRows = (looks?: (i: number) => Place['looks']) =>
  Array.from({ length: ROWS }, (_, i) => use(`evaluate${i + 1}`, EvaluateItem, { x: FIRST_ROW.x, y: FIRST_ROW.y + i * ROW.h, looks: looks?.(i) }))

/** By number of rows: a few of them stand further apart, so that they fill the space. */
const distances = Array.from({ length: ROWS + 1 }, (_, rows) => Math.min(76, (ROWS * ROW.h) / (rows || 1)))
/**
 * Gives row i its y for each page of `rows`, centred in its share of the space. With 4 rows the
 * distance is 288 / 4 = 72, so row 1 stands at 124 + 72 + 12 = 208. With 3 or fewer the limit of
 * 76 applies, and with 6 the distance is 48, the same as the fixed layout. `entries()` supplies
 * the row count as the key, so `distances` must keep its entry for 0. Only y is set here: rows
 * beyond the count are moved, not hidden.
 */
const spread = (i: number) => ({
  rows: Object.fromEntries(distances.map((distance) => ({ y: FIRST_ROW.y + i * distance + (distance - ROW.h) / 2 })).entries()),
})

/**
 * `report` gets no place here, so the result words do not depend on `battleType`, a controller
 * that this screen lacks. The rows also stay at the fixed pitch of 48.
 */
const EvaluateShareCom = screen(
  {},
  page(),
  ...report(),
  ...scoreRows(),
  part(
    'shareBottomCom',
    { x: SHEET.x, y: 500 },
    panel({ w: SHEET.w, h: 140 }),
    holder('avatarBox', 84, 84, { x: 28, y: 28 }),
    text('txtUserInfo', '{username}\nID：{id}', { style: 'label', x: 136, y: 42 }),
    text('', '邀请码', { style: 'hint', x: 600, y: 36, w: 180, align: 'right' }),
    text('txtInviteCode', '', { style: 'number', color: 'accent', x: 540, y: 66, w: 240, align: 'right' }),
  ),
)

/**
 * The two users count these differently. In BoxListItem `type` is the index plus one and page 0
 * shows no box, while in EvaluateTempBoxWindow it is the plain index: the second colour is type 2
 * in the list and type 1 in that window.
 */
const BOX_COLORS = ['#B9895A', '#D9952F', '#F4D35E']
const status = (words: string, page: number, color = 'dim') => text('', words, { style: 'hint', color, y: 76, w: 108, align: 'center', show: { status: page } })

/**
 * Each page of `status` shows one line of words: 0 empty, 1 waiting, 2 ready to unlock, 3 the
 * time, 4 ready to open. Page 3 does not use the helper because its text needs a name for the
 * client to fill in. The finger holder appears on page 4 too.
 */
const BoxListItem = tile(
  '',
  { w: 108, h: 108, controllers: { type: BOX_COLORS.length + 1, subType: 2, status: 5 } },
  well({ w: 108, h: 108 }),
  ...BOX_COLORS.map((color, i) => icon('box', 60, color, { x: 24, y: 10, show: { type: i + 1 } })),
  text('', '空位', { style: 'hint', color: 'off', y: 41, w: 108, align: 'center', show: { status: 0 } }),
  status('等待解锁', 1),
  status('点击解锁', 2, 'main'),
  text('txtTime', '', { style: 'hint', color: 'main', y: 76, w: 108, align: 'center', show: { status: 3 } }),
  status('点击开启', 4, 'accent'),
  holder('fingerTipBox', 1, 1, { x: 78, y: 44, scale: 0.4, touch: false, show: { status: 4 } }),
)

const achiItem = bare(
  300,
  40,
  {},
  pill({ w: 300, h: 40 }),
  holder('icon', 34, 34, { x: 10, y: 3 }),
  text('lab', '', { style: 'hint', color: 'main', x: 52, y: 7, w: 236 }),
)
const ExpDetailCom = expDetail()

/**
 * `lvMaxTip` swaps the gained experience for the notice in the same place, while `lvMaxBar` only
 * recolours the level. They are separate controllers, so setting one does not change the other.
 */
const expBar = part(
  'pbExp',
  { as: 'progress', x: SHEET.x + 24, y: 468, w: 764, h: 64, controllers: { addition: 2, lvMaxTip: 2, lvMaxBar: 2 } },
  ...trackAndBar(470, 20, 'lamp', 110),
  text('txtLv', 'Lv.{lv}', { style: 'heading', at: 'left', looks: { lvMaxBar: { 1: { color: 'accent' } } } }),
  text('txtExp', '经验 +{exp}', { style: 'label', color: 'accent', at: 'left', x: 600, show: { lvMaxTip: 0 } }),
  text('', '等级已达上限', { style: 'label', color: 'dim', at: 'left', x: 600, show: { lvMaxTip: 1 } }),
  icon('info', 26, 'accent', { at: 'right', show: { addition: 1 } }),
)

/**
 * `battleType` 0 shows the result words, 1 and 2 the rank. One backing stain exists for each row
 * count and only the matching one shows: for 3 rows it is 3 * 76 = 228 high. Count 0 yields an
 * empty array, which `flatMap` drops. The hunting rows lie on the same places as the first three
 * score rows and are named from 0, not from 1. The picture for sharing is part of this window but
 * starts hidden.
 */
const EvaluateWindow = screen(
  {
    controllers: {
      roleType: 4,
      battleType: 3,
      showBtnC: 2,
      hideShare: 2,
      boxSlotIsFull: 2,
      boxSlotTicket: 2,
      tempBox: 2,
      showExpDetail: 2,
      focusOnExp: 2,
      rows: ROWS + 1,
    },
    transitions: { show: steps({ '': appear(0), resultCom: stamp(0.15) }), close: steps({ '': vanish(0, 0.5) }) },
  },
  page(),
  cover(),
  stage(
    ...report({ show: { battleType: 0 } }),
    holder('evaluateBg', ROW.w, ROW.h, FIRST_ROW),
    ...distances.flatMap((distance, rows) => (rows ? stain({ ...FIRST_ROW, w: ROW.w, h: rows * distance, alpha: 0.5, show: { rows } }) : [])),
    ...scoreRows(spread),
    ...[0, 1, 2].map((i) => use(`huntingItem${i}`, HuntingEvaluateItem, { x: FIRST_ROW.x, y: FIRST_ROW.y + i * ROW.h, looks: spread(i) })),
    part(
      'rangkCom',
      { x: 40, y: 50, show: { battleType: [1, 2] }, controllers: { c1: 2 } },
      brush('名次', 100),
      text('txt', '', { style: 'title', size: 84, color: 'accent', x: 226, w: 130 }),
    ),
    iconButton('btnHelp', 'help', '', { x: SHEET.x + 190, y: 44 }),
    list('achiList', 'achiItem', { x: 60, y: 622, w: 300, h: 84, gap: 4, select: 'none' }),
    panel({ x: SHEET.x, y: 464, w: SHEET.w, h: 72 }),
    glow(760, { x: SHEET.x + 20, y: 450, h: 100, alpha: 0.25, show: { focusOnExp: 1 } }),
    expBar,
    part(
      'weekExpTip',
      { x: SHEET.x + 24, y: 538, w: 760, h: 26, controllers: { isMax: 2 } },
      text('txtWeekExp', '{name}本周获得的经验已达上限（{cur}/{max}）', { style: 'hint', color: 'danger' }),
    ),
    list('lstBox', 'BoxListItem', { x: SHEET.x, y: 580, w: 468, h: 108, axis: 'x', gap: 12, select: 'none', scroll: false }),
    iconButton('boxSlotFullTip', 'box', '暂存宝箱', { x: 928, y: 592, w: 88, show: { tempBox: 1 }, parts: [redDot({ x: 58 })] }),
    button('btnShare', '分享', { x: 1036, y: 552, w: 220, icon: 'share', show: { hideShare: 0 } }),
    goOn('btnNext', '继续', { x: 1036, y: 624, looks: { showBtnC: { 0: { text: '继续' }, 1: { text: '返回' } } } }),
    use('expDetail', ExpDetailCom, { x: 960, y: 340, show: { showExpDetail: 1 } }),
    use('shareCom', EvaluateShareCom, { hidden: true }),
  ),
)

/**
 * The width equals that of the list in EvaluateRuleWindow, so change both together.
 */
const RuleListItem = bare(
  820,
  76,
  { as: 'label', on: 'paper' },
  stain({ at: 'fill' }),
  holder('iconContainer', 52, 52, { x: 14, y: 12 }),
  text('title', '', { style: 'label', size: 22, x: 80, y: 22, w: 150 }),
  rich('txtDesc', '', { size: 20, x: 230, y: 18, w: 576, h: 40 }),
)
/** The client puts the frame around "uiCom". */
const EvaluateRuleWindow = bare(
  900,
  428,
  { on: 'paper', pivot: MIDDLE, transitions: { show: pop('in'), hide: pop('out') } },
  part('uiCom', { at: 'fill' }, seal('rules', 48, { x: 36, y: 30 }), list('lst', 'RuleListItem', { x: 40, y: 118, w: 820, h: 270, select: 'none' })),
)

/**
 * The label is empty because the button draws its own words, and `title` is kept for the amount.
 * `ticket` swaps the money icon for the key in the same spot, and page 1 of `titleColor` turns the
 * amount to the seal colour.
 */
const unlock = button('', '', {
  style: 'primary',
  w: 260,
  controllers: { ticket: 2, titleColor: 2 },
  parts: [
    text('', '立刻解锁', { style: 'heading', color: theme.inkOnLamp, x: 24, y: 13 }),
    icon('smoney', 30, theme.currency.smoney[1], { x: 146, y: 17, show: { ticket: 0 } }),
    icon('key', 30, theme.inkOnLamp, { x: 146, y: 17, show: { ticket: 1 } }),
    text('title', '', { style: 'number', color: theme.inkOnLamp, x: 184, y: 15, w: 64, looks: { titleColor: { 1: { color: theme.seal[1] } } } }),
  ],
})
/**
 * With `close: false` the dialog gets its close mark from `closeMark()`, which puts it inside
 * `uiCom` with the rest of the content.
 */
const EvaluateTempBoxWindow = dialog(
  '暂存宝箱',
  { icon: 'box', close: false, w: 620, h: 456 },
  part(
    'uiCom',
    { at: 'fill', controllers: { type: BOX_COLORS.length, subType: 2 } },
    ...BOX_COLORS.map((color, type) => icon('box', 110, color, { x: 150, y: 126, show: { type } })),
    part(
      'BonusMoneyCom',
      { x: 290, y: 146 },
      text('', '至少含有铜钱', { style: 'hint' }),
      text('txtBonusMoney', '', { style: 'number', size: 30, color: 'accent', y: 28, w: 200 }),
    ),
    text('', '宝箱栏位已满，这只宝箱暂存在这里，等栏位空出。\n再赢得更好的宝箱时，它会被替换。', { x: 40, y: 258, w: 540, align: 'center' }),
    use('btnUnlock', unlock, { x: 180, y: 354 }),
    closeMark(),
  ),
)

// Some keys are also used as strings: 'achiItem', 'BoxListItem' and 'RuleListItem' by the lists,
// and ScoreFnt by the font address in `report`. Rename them in both places.
uiPackage('Evaluate', {
  EvaluateWindow,
  EvaluateItem,
  HuntingEvaluateItem,
  EvaluateShareCom,
  BoxListItem,
  achiItem,
  ExpDetailCom,
  EvaluateLvUpFx: levelUpPopup(),
  ScoreFnt,
  EvaluateRuleWindow,
  RuleListItem,
  EvaluateTempBoxWindow,
  立刻解锁: unlock,
})
