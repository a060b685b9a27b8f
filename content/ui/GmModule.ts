/*
 * Lays out windows for punishing players, finding them, listing the players of a room and working
 * through reports. It is layout alone: texts such as names, times and reasons start empty, and the
 * pages of controllers decide which parts show. Lists name their rows by a string, such as
 * "RoomItem", so these strings have to agree with the names given to uiPackage at the end. The
 * report table takes its width from its columns, while the other windows share one width.
 */
import { bare, button, closeMark, combo, dialog, holder, input, list, part, rich, stain, tabs, text, tile, uiPackage } from './kit/index'
import { gender } from './kit/social'

const W = 760
/**
 * Stands 16 below the given y, so that a label and the field beside it can take the same y: with
 * 126 the words start at 142.
 */
const label = (words: string, y: number) => text('', words, { style: 'label', x: 48, y: y + 16, w: 130 })
/**
 * Starts 12 after the labels end (48 + 130 = 178) and is 522 wide, so it ends at 712 and leaves
 * the same margin of 48 on the right.
 */
const field = { x: 190, w: W - 238 }
/**
 * Centres a button of 220: 380 - 110 = 270. The "as const" keeps the style a literal type, which a
 * plain string would lose when the object is spread.
 */
const mainButton = (y: number) => ({ style: 'primary', x: W / 2 - 110, y, w: 220 }) as const

/**
 * One word fills the title, labels, prompt and button, so both penalties keep the same child
 * names. The three pages of btnC belong to the three tabs, in the order of their keys.
 */
const penalty = (word: string) =>
  dialog(
    word,
    { icon: 'report', w: W, h: 500, close: false, controllers: { btnC: 3 } },
    closeMark(),
    label(`${word}时间`, 126),
    tabs('btnC', { btnDay: '1天', btnWeek: '7天', btnEver: '永久' }, { ...field, y: 126 }),
    label(`${word}原因`, 210),
    combo('reseanCombo', { ...field, y: 210, prompt: `请输入${word}原因` }),
    label('联系客服', 294),
    combo('qQCombo', { ...field, y: 294, prompt: '请输入客服QQ' }),
    button('btnBan', word, mainButton(392)),
  )

/**
 * A word's index is its page in c1, and the length sets the page counts below, so a change of
 * order changes which word a page shows.
 */
const MEASURES = ['警告', '踢出', '解散']

/**
 * The three faces of btnWarn lie on top of each other, and c1 shows one of them: page 1 gives 踢出.
 * They take no touch, so the tile around them gets the click whichever face is up.
 */
const WarnWin = dialog(
  '警告',
  { icon: 'report', w: W, h: 360, close: false, controllers: { typeC: MEASURES.length } },
  closeMark(),
  label('原因', 140),
  combo('warnCombo', { ...field, y: 140, prompt: '原因' }),
  tile(
    'btnWarn',
    { x: W / 2 - 110, y: 252, w: 220, h: 64, controllers: { c1: MEASURES.length } },
    ...MEASURES.map((word, c1) => button('', word, { style: 'primary', w: 220, touch: false, show: { c1 } })),
  ),
)

/** Pages: a gag and a seal as a manager sees them (0, 3), and as the player does (2, 1). */
const SealUserTipsWin = dialog(
  '处罚通知',
  { icon: 'report', w: W, h: 520, close: false, controllers: { typeC: 4 } },
  text('', '该账号已被禁言，原因：', { x: 48, y: 122, w: W - 96, show: { typeC: [0, 2] } }),
  text('', '该账号已被封停，原因：', { x: 48, y: 122, w: W - 96, show: { typeC: [1, 3] } }),
  stain({ x: 48, y: 168, w: W - 96, h: 104 }, text('txtContent', '', { x: 16, y: 12, w: W - 128, h: 80, shrink: true })),
  label('解除时间', 276),
  text('txtTime', '', { ...field, y: 292 }),
  text('txtQQ', '', { color: 'dim', x: 48, y: 344, w: W - 96 }),
  button('btnSure', '确定', { ...mainButton(412), show: { typeC: [1, 2] } }),
  button('btnClose', '取消', { x: W / 2 - 236, y: 412, w: 220, show: { typeC: [0, 3] } }),
  button('btnJiejin', '解除禁言', { ...mainButton(412), x: W / 2 + 16, show: { typeC: 0 } }),
  button('btnUnSeal', '解除封号', { ...mainButton(412), x: W / 2 + 16, show: { typeC: 3 } }),
)

/**
 * The two buttons stand 16 to each side of the middle, at 144 to 364 and 396 to 616. The x has to
 * follow the spread, or mainButton's centred x would win.
 */
const SearchWin = dialog(
  '查找玩家',
  { icon: 'report', w: W, h: 360 },
  input('txtInput', '点击输入玩家昵称/userID', { x: 48, y: 140, w: W - 96, max: 30 }),
  button('btnCancel', '取消', { x: W / 2 - 236, y: 252, w: 220 }),
  button('btnSearch', '查找', { ...mainButton(252), x: W / 2 + 16 }),
)

/**
 * As wide as roomList in the window below, 664; change both together.
 */
const RoomItem = bare(
  W - 96,
  80,
  { on: 'paper', controllers: { sexC: 3, audienceC: 2 } },
  stain({ at: 'fill' }),
  holder('headPos', 64, 64, { x: 12, y: 8 }),
  gender('sexC', { x: 92, y: 28 }),
  text('txtName', '', { x: 128, y: 24, w: 380 }),
  button('btnMenu', '管理', { at: 'right', x: -12, w: 120, h: 56, size: 22 }),
)

const RoomListWin = dialog(
  '房间玩家',
  { icon: 'report', w: W, h: 660, close: false },
  closeMark('btnBack'),
  text('txtRoomID', '', { color: 'dim', x: 320, y: 40, w: 300 }),
  list('roomList', 'RoomItem', { x: 48, y: 118, w: W - 96, h: 510, select: 'none' }),
)

const REASONS = ['辱骂', '广告', '昵称', '欺诈', '消极', '外挂', '串通', '捣乱', '其他']
/**
 * 4 + 9 + 4 = 17 columns. The order of the headings is the order in which a row's cells must be
 * filled.
 */
const COLUMNS = ['序号', '时间', '举报者', '被举报者', ...REASONS, '状态', '结果', '处理', '观战']
const CELL = { w: 68, h: 64 }
/**
 * 17 * 68 = 1156, used by the row, its inner list and the window, so a new column widens them
 * together.
 */
const TABLE_W = COLUMNS.length * CELL.w

/**
 * A cell holds both a button and a text. The text lies on top and takes no touch, so that it
 * doesn't keep clicks from the button.
 */
const ComplainItem = bare(
  CELL.w,
  CELL.h,
  { as: 'label', on: 'paper' },
  button('btnDeal', '', { x: 2, y: 6, w: CELL.w - 4, h: 52 }),
  rich('title', '', { at: 'center', w: CELL.w, h: 56, align: 'center', size: 22, touch: false }),
)

/**
 * A row is itself a list of cells. Without gaps or scrolling, cell i starts at i * 68, just under
 * its heading.
 */
const ComplainRowItem = bare(
  TABLE_W,
  CELL.h,
  { on: 'paper' },
  stain({ at: 'fill' }),
  list('itemList', 'ComplainItem', { axis: 'x', w: TABLE_W, h: CELL.h, gap: 0, select: 'none', scroll: false }),
)

/**
 * The 80 added to the table's width are a margin of 40 on each side. Headings start from the same
 * 40 as the list: the fifth, 辱骂, stands at 40 + 4 * 68 = 312.
 */
const ComplainListWin = dialog(
  '举报列表',
  { icon: 'report', w: TABLE_W + 80, h: 680, close: false },
  closeMark(),
  part('findLabel', { as: 'label', x: 40, y: 112, w: 480, h: 64 }, input('title', '点击输入被举报者userID', { w: 480, max: 30 })),
  button('btnFind', '查询', { x: 536, y: 112, w: 160 }),
  ...COLUMNS.map((title, i) => text('', title, { x: 40 + i * CELL.w, y: 194, w: CELL.w, size: 16, align: 'center', color: 'dim' })),
  list('complainList', 'ComplainRowItem', { x: 40, y: 230, w: TABLE_W, h: 420, select: 'none' }),
)

uiPackage('GmModule', {
  BanSpeakWin: penalty('禁言'),
  SealAccountWin: penalty('封号'),
  WarnWin,
  SealUserTipsWin,
  SearchWin,
  RoomListWin,
  RoomItem,
  ComplainListWin,
  ComplainRowItem,
  ComplainItem,
})
