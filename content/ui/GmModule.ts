import { bare, button, combo, dialog, holder, input, list, part, stain, tabs, text, uiPackage } from './kit/index'
import { gender } from './kit/social'

const W = 760
const label = (words: string, y: number) => text('', words, { style: 'label', x: 48, y: y + 16, w: 130 })
const field = { x: 190, w: W - 238 }
const mainButton = (y: number) => ({ style: 'primary', x: W / 2 - 110, y, w: 220 }) as const

const penalty = (word: string) =>
  dialog(
    word,
    { icon: 'report', w: W, h: 500, controllers: { btnC: 3 } },
    label(`${word}时间`, 126),
    tabs('btnC', { btnDay: '1天', btnWeek: '7天', btnEver: '永久' }, { ...field, y: 126 }),
    label(`${word}原因`, 210),
    combo('reseanCombo', { ...field, y: 210, prompt: `请输入${word}原因` }),
    label('联系客服', 294),
    combo('qQCombo', { ...field, y: 294, prompt: '请输入客服QQ' }),
    button('btnBan', word, mainButton(392)),
  )

const WarnWin = dialog(
  '警告',
  { icon: 'report', w: W, h: 360 },
  label('原因', 140),
  combo('warnCombo', { ...field, y: 140, prompt: '原因' }),
  button('btnWarn', '警告', mainButton(252)),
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

const SearchWin = dialog(
  '查找玩家',
  { icon: 'report', w: W, h: 360 },
  input('txtInput', '点击输入玩家昵称/userID', { x: 48, y: 140, w: W - 96, max: 30 }),
  button('btnCancel', '取消', { x: W / 2 - 236, y: 252, w: 220 }),
  button('btnSearch', '查找', { ...mainButton(252), x: W / 2 + 16 }),
)

const RoomItem = bare(
  W - 96,
  80,
  { on: 'paper', controllers: { sexC: 3 } },
  stain({ at: 'fill' }),
  holder('headPos', 64, 64, { x: 12, y: 8 }),
  gender('sexC', { x: 92, y: 28 }),
  text('txtName', '', { x: 128, y: 24, w: 380 }),
  button('btnMenu', '管理', { at: 'right', x: -12, w: 120, h: 56, size: 22 }),
)

const RoomListWin = dialog('房间玩家', { icon: 'report', w: W, h: 660 }, list('roomList', 'RoomItem', { x: 48, y: 118, w: W - 96, h: 510, select: 'none' }))

const REASONS = ['辱骂', '广告', '昵称', '欺诈', '消极', '外挂', '串通', '捣乱', '其他']
const COLUMNS: [title: string, width: number][] = [
  ['序号', 52],
  ['时间', 124],
  ['举报者', 96],
  ['被举报者', 96],
  ...REASONS.map((reason): [string, number] => [reason, 48]),
  ['状态', 80],
  ['结果', 100],
  ['处理', 100],
  ['观战', 60],
]
const TABLE_W = 1140
const leftOf = (column: number) => COLUMNS.slice(0, column).reduce((sum, [, width]) => sum + width, 0)
const cell = (column: number) => ({ x: leftOf(column), w: COLUMNS[column][1], size: 18, align: 'center' }) as const

const ComplainRowItem = bare(
  TABLE_W,
  64,
  { on: 'paper' },
  stain({ at: 'fill' }),
  ...COLUMNS.map(([title], i) =>
    title === '处理' ? button('btnDeal', title, { x: leftOf(i) + 4, y: 6, w: 92, h: 52, size: 20 }) : text(`cell${i + 1}`, '', { ...cell(i), y: 20 }),
  ),
)

const ComplainListWin = dialog(
  '举报列表',
  { icon: 'report', w: TABLE_W + 80, h: 680 },
  input('findLabel', '点击输入被举报者userID', { x: 40, y: 112, w: 480, max: 30 }),
  button('btnFind', '查询', { x: 536, y: 112, w: 160 }),
  part('head', { x: 40, y: 194, w: TABLE_W, h: 30 }, ...COLUMNS.map(([title], i) => text('', title, { ...cell(i), color: 'dim' }))),
  list('complainList', 'ComplainRowItem', { x: 40, y: 230, w: TABLE_W, h: 420, select: 'none' }),
)

uiPackage('GmModule', {
  BanSpeakWin: penalty('禁言'),
  SealAccountWin: penalty('封号'),
  ...{ WarnWin, SealUserTipsWin, SearchWin, RoomListWin, RoomItem, ComplainListWin, ComplainRowItem },
})
