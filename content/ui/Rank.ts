import type { Box } from './kit/index'
import {
  bare,
  button,
  dialog,
  glow,
  holder,
  icon,
  iconButton,
  list,
  listRow,
  markButton,
  page,
  paper,
  part,
  rich,
  screen,
  seal,
  stain,
  steps,
  tabs,
  text,
  tile,
  uiPackage,
  use,
  well,
} from './kit/index'
import { appear, stage, vanish } from './kit/results'

const MENU = {
  tabHuman: ['五行者', 'human'],
  tabGhost: ['审判者', 'ghost'],
  tabSave: ['救援榜', 'heal'],
  tabKill: ['淘汰榜', 'kill'],
  tabRich: ['豪气榜', 'luck'],
  tabCharm: ['魅力榜', 'charm'],
  tabRole: ['角色榜', 'role'],
  tabPass: ['通行证', 'pass'],
  tabHumanWins: ['五行胜场', 'achieve'],
  tabGhostWins: ['审判胜场', 'gym'],
}
const column = (i: number) => Object.fromEntries(Object.entries(MENU).map(([name, entry]) => [name, entry[i]]))
const PAGES = Object.keys(MENU).length
const ROLE_PAGE = 6
const MEDALS = ['#F4D35E', '#C9D4F0', '#C08A58']
const [WIDE, NARROW] = [1036, 736]
/** Where the column of values begins. */
const VALUE = { wide: 560, narrow: 370 }

const grade = bare(
  270,
  64,
  { opaque: false },
  holder('imgSection', 96, 96, { scale: 0.66 }),
  text('labSection', '', { style: 'label', x: 72, y: 18, w: 96 }),
  part('imgStar', { x: 174, y: 20 }, icon('star', 24, 'accent')),
  text('labStar', '', { style: 'label', color: 'accent', x: 202, y: 18, w: 60 }),
)

/** `valueX`: where the grade or the value begins. */
const row = (w: number, valueX: number, own: boolean, ...more: Box[]) =>
  listRow(
    w,
    80,
    { cut: { x: valueX - 70 }, face: own ? 'gift' : 'row', controllers: { rank: MEDALS.length + 2, sex: 3, me: 2, type: 2, onRank: 2 } },
    ...MEDALS.map((color, i) => icon('title', 58, color, { x: 21, y: 11, show: { rank: i + 1 } })),
    text('labRank', '', { style: 'number', x: 10, y: 24, w: 80, align: 'center', show: { rank: MEDALS.length + 1 } }),
    ...MEDALS.map((_, i) => text('', String(i + 1), { style: 'label', size: 18, x: 30, y: 34, w: 40, align: 'center', outline: true, show: { rank: i + 1 } })),
    text('', '未上榜', { style: 'hint', x: 10, y: 27, w: 80, align: 'center', show: { rank: 0 } }),
    holder('imgHead', 60, 60, { x: 106, y: 10 }),
    text('labName', '', { style: 'label', size: 22, x: 184, y: 24, w: valueX - 254 }),
    use('comSection', grade, { x: valueX - 60, y: 8, show: { type: 0 } }),
    text('labValue', '', { style: 'number', color: 'accent', x: valueX, y: 24, w: 110, align: 'center', show: { type: 1 } }),
    ...more,
  )

/** Clear of the list's scroll bar. */
const follow = button('btnFollow', '关注', { at: 'right', x: -28, w: 128, h: 52 })
const ownRow = (w: number, valueX: number) =>
  row(
    w,
    valueX,
    true,
    text('labRequire', '', { style: 'hint', at: 'right', x: -20, w: 230, align: 'right', show: { onRank: 0, type: 1 } }),
    text('', '上榜需要', { style: 'hint', at: 'right', x: -290, w: 80, show: { onRank: 0, type: 0 } }),
    use('comSectionRequire', grade, { at: 'right', x: -10, show: { onRank: 0, type: 0 } }),
  )
const ownWide = ownRow(WIDE, VALUE.wide)
const ownNarrow = ownRow(NARROW, VALUE.narrow)
const nobody = (x: number, y: number, w: number, show: Record<string, number | number[]>) =>
  text('', '榜单还空着，快来争个第一吧', { color: 'dim', x, y, w, align: 'center', show })

const comRole = bare(
  WIDE,
  528,
  { cut: { x: 640, y: 320 }, controllers: { empty: 2 } },
  well({ w: 284, h: 528 }),
  glow(280, { x: 2, y: 70, alpha: 0.3 }),
  holder('comRoleBg', 240, 300, { x: 24, y: 80, scale: 0.85 }),
  text('txtRoleName', '', { style: 'title', y: 368, w: 284, align: 'center' }),
  button('btnRoleChange', '切换角色', { x: 42, y: 440, w: 200 }),
  list('lstRoleRank', 'RankItemRole', { x: 300, w: NARROW, h: 436, select: 'none' }),
  nobody(300, 200, NARROW, { empty: 1 }),
  use('comRoleDown', ownNarrow, { x: 300, y: 448 }),
)

const all = [...Array(PAGES).keys()]
const ownList = { page: all.filter((i) => i !== ROLE_PAGE) }
const tabbed = { page: [2, 3, 4, 5, 6, 8, 9] }

const RankUI = screen(
  {
    cut: { x: 660, y: 500 },
    controllers: { page: PAGES, empty: 2 },
    transitions: { show: steps({ '': appear(0, 0.18) }), t1: steps({ '': vanish(0, 0.14) }) },
  },
  page(),
  markButton('btnBack', 'back', { x: 20, y: 12 }),
  seal('rank', 48, { x: 104, y: 24 }),
  text('', '排行榜', { style: 'title', x: 168, y: 23 }),
  stage(
    rich('txtTitle', '前 [color=#FFCB62]{n}[/color] 名可以上榜', { color: 'dim', x: 756, y: 32, w: 500, align: 'right' }),
    part('comLeft', { x: 24, y: 96, w: 180, h: 720, scale: 0.85, controllers: { page: PAGES } }, tabs('page', column(0), { icons: column(1), gap: 0 })),
    part(
      'comBanner',
      { x: 220, y: 96, w: WIDE, h: 64, opaque: false, controllers: { c1: 3, page: PAGES, showBonusBtn: 2 } },
      tabs('c1', { tabWeek: '周榜', tabMonth: '月榜', tabTotal: '总榜' }, { show: tabbed }),
      text('labRankTime', '', { style: 'heading', x: 8, y: 14, w: 420, show: { page: [0, 1] } }),
      text('', '本赛季通行证等级', { style: 'heading', x: 8, y: 14, show: { page: 7 } }),
      button('typeBtn', '', {
        x: 456,
        w: 180,
        show: { page: [8, 9] },
        controllers: { type: 2 },
        parts: ['段位赛', '自由赛'].map((words, type) => text('', words, { style: 'heading', at: 'center', w: 160, align: 'center', show: { type } })),
      }),
      button('btnRankBonus', '奖励', { x: 724, w: 160, icon: 'gift', show: { showBonusBtn: 1 } }),
      iconButton('btnHelp', 'help', '', { x: 896, show: { page: [2, 3, 4, 5, 7, 8, 9] } }),
      iconButton('btnRefresh', 'refresh', '', { x: 972 }),
    ),
    list('lstRank', 'RankItem', { x: 220, y: 176, w: WIDE, h: 436, select: 'none', show: ownList }),
    nobody(220, 376, WIDE, { ...ownList, empty: 1 }),
    part('', { x: 220, y: 624, w: WIDE, h: 80, show: ownList }, use('comDown', ownWide)),
    use('comRole', comRole, { x: 220, y: 176, show: { page: ROLE_PAGE } }),
  ),
)

const RankRoleCard = tile(
  '',
  { w: 160, h: 210, clip: true },
  well({ w: 160, h: 210 }),
  holder('roleBgImg', 152, 202, { x: 4, y: 4 }),
  holder('roleImg', 152, 170, { y: 4 }),
  holder('comName', 160, 48, { y: 160 }),
)
const ChangeRole = dialog(
  '选择角色',
  { icon: 'role', w: 1120, h: 660, controllers: { roleType: 3 } },
  tabs('roleType', { tabAll: '全部', tabHumans: '五行者', tabGhosts: '审判者' }, { x: 50, y: 112 }),
  list('lstList', 'RankRoleCard', { x: 50, y: 190, w: 1020, h: 436, columns: 6, gap: 12, select: 'none' }),
)

const BonusLine = bare(740, 52, { as: 'label', on: 'paper' }, stain({ at: 'fill' }), rich('title', '', { size: 20, x: 20, y: 8, w: 700, h: 36 }))
const RankBonusRule = dialog(
  '奖励规则',
  { icon: 'gift', w: 820, h: 520, controllers: { rankType: ['week'] } },
  rich('txtTopTip', '每周{weekDay} {time} 发放奖励，榜首可得称号“{titleName}”。', { x: 44, y: 122 }),
  list('lst', 'BonusLine', { x: 40, y: 176, w: 740, h: 304, select: 'none' }),
)

const HELPS = {
  SaveTip: ['救援榜', '按救起队友的次数排名。'],
  KillTip: ['淘汰榜', '按淘汰对手的人数排名。'],
  RichTip: ['豪气榜', '按送出礼物得到的豪气值排名。'],
  CharmTip: ['魅力榜', '按收到礼物得到的魅力值排名。'],
  PassCheckTip: ['通行证榜', '按本赛季的通行证等级排名。'],
  HumanWinTip: ['五行者胜场榜', '按作为五行者获胜的场数排名，两种模式分开计算。'],
  GhostWinTip: ['审判者胜场榜', '按作为审判者获胜的场数排名，两种模式分开计算。'],
}
const help = ([title, words]: string[]) =>
  screen(
    {},
    paper(
      { at: 'center', w: 680, h: 250 },
      text('', title, { style: 'dialog', y: 36, w: 680, align: 'center' }),
      text('', words, { x: 40, y: 108, w: 600, align: 'center' }),
      text('', '点击任意位置关闭', { style: 'hint', y: 184, w: 680, align: 'center' }),
    ),
  )

uiPackage('Rank', {
  RankUI,
  RankItem: row(WIDE, VALUE.wide, false, follow),
  RankItemRole: row(NARROW, VALUE.narrow, false, follow),
  排行榜down: ownWide,
  RankOwnRole: ownNarrow,
  段位组件: grade,
  comRole,
  ChangeRole,
  RankRoleCard,
  RankBonusRule,
  BonusLine,
  ...Object.fromEntries(Object.entries(HELPS).map(([name, entry]) => [name, help(entry)])),
})
