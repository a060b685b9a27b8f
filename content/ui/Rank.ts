/*
 * Builds the ranking screen with its rows, dialogs and help screens, and registers them as the
 * package `Rank`. Nearly everything follows from `RANKINGS`: an entry's index is its page number,
 * and `pagesWhere` turns its properties into the pages on which a tab bar, button, sign or list
 * shows. The menu switches `page`, which changes the banner and chooses between the common list
 * and the role page. Rows carry every variant, and their controllers select medal, sign and value.
 * Lists refer to rows by name, so those names must match the keys registered at the end.
 */
import type { Box, Part, Place } from './kit/index'
import {
  bare,
  button,
  dialog,
  drawing,
  face,
  glow,
  holder,
  icon,
  iconButton,
  list,
  listRow,
  named,
  page,
  panel,
  paper,
  part,
  picture,
  rich,
  rule,
  screen,
  screenHead,
  steps,
  tabs,
  text,
  theme,
  tile,
  uiPackage,
  use,
  well,
} from './kit/index'
import { appear, stage, vanish } from './kit/results'
import { buttonFaces, disabledLabel } from './kit/surfaces'
import { box } from './kit/svg'
import type { Emblem } from './Rank/art'
import { bannerGround, MEDALS, medalGround, placeLantern, placeNumber, prizeBand } from './Rank/art'

/**
 * One entry describes a whole ranking. The inherited fields feed the banner's picture, and the
 * ones here feed the menu, the banner's words and buttons, and the rows.
 */
interface Ranking extends Emblem {
  /** Its entry in the menu. */
  tab: [name: string, words: string, sign: string]
  title: string
  words?: string
  /** The sign of what it counts. */
  counts: string
  /** For weeks, months and the whole time. */
  isTimed?: boolean
  /** Both modes have one. */
  hasModes?: boolean
  /**
   * `item` becomes the name of a registered component, so it must differ from the other keys of
   * the package. Without `help` the ranking gets no help screen, and its page hides `btnHelp`.
   */
  help?: [item: string, title: string, words: string]
}

/** In the order of the menu. */
const RANKINGS: Ranking[] = [
  { tab: ['tabHuman', '五行者', 'human'], title: '五行者段位', accent: 'ember', skins: [10401, 10301], counts: 'star' },
  { tab: ['tabGhost', '审判者', 'ghost'], title: '审判者段位', accent: 'moon', skins: [30101, 30801], counts: 'star' },
  {
    tab: ['tabSave', '救援榜', 'heal'],
    title: '救援榜',
    words: '救起队友的次数',
    accent: 'jade',
    skins: [10201, 10601],
    unlit: true,
    counts: 'heal',
    isTimed: true,
    help: ['SaveTip', '救援榜', '按救起队友的次数排名。'],
  },
  {
    tab: ['tabKill', '淘汰榜', 'kill'],
    title: '淘汰榜',
    words: '淘汰对手的人数',
    accent: 'violet',
    skins: [30801, 10101],
    unlit: true,
    counts: 'kill',
    isTimed: true,
    help: ['KillTip', '淘汰榜', '按淘汰对手的人数排名。'],
  },
  {
    tab: ['tabRich', '豪气榜', 'luck'],
    title: '豪气榜',
    words: '送出礼物的壕气',
    accent: 'gold',
    skins: [10101],
    sign: 'luck',
    counts: 'luck',
    isTimed: true,
    help: ['RichTip', '豪气榜', '按送出礼物得到的壕气值排名。'],
  },
  {
    tab: ['tabCharm', '魅力榜', 'charm'],
    title: '魅力榜',
    words: '收到礼物的魅力',
    accent: 'plum',
    skins: [11001],
    sign: 'charm',
    counts: 'charm',
    isTimed: true,
    help: ['CharmTip', '魅力榜', '按收到礼物得到的魅力值排名。'],
  },
  {
    tab: ['tabRole', '角色榜', 'role'],
    title: '角色榜',
    words: '单个角色的胜场',
    accent: 'teal',
    skins: [11501, 10901],
    counts: 'achieve',
    isTimed: true,
  },
  {
    tab: ['tabPass', '通行证', 'pass'],
    title: '通行证榜',
    words: '本赛季通行证等级',
    accent: 'lake',
    skins: [10901],
    sign: 'pass',
    counts: 'pass',
    help: ['PassCheckTip', '通行证榜', '按本赛季的通行证等级排名。'],
  },
  {
    tab: ['tabHumanWins', '五行胜场', 'achieve'],
    title: '五行胜场',
    words: '五行者的获胜场数',
    accent: 'ember',
    skins: [10501, 10801],
    counts: 'achieve',
    isTimed: true,
    hasModes: true,
    help: ['HumanWinTip', '五行者胜场榜', '按作为五行者获胜的场数排名，两种模式分开计算。'],
  },
  {
    tab: ['tabGhostWins', '审判胜场', 'gym'],
    title: '审判胜场',
    words: '审判者的获胜场数',
    accent: 'moon',
    skins: [30201, 30101],
    counts: 'achieve',
    isTimed: true,
    hasModes: true,
    help: ['GhostWinTip', '审判者胜场榜', '按作为审判者获胜的场数排名，两种模式分开计算。'],
  },
]
/**
 * Gives the indexes of the fitting entries. `flatMap` drops the empty arrays but keeps the number
 * 0, so the first page is not lost. For `hasModes` the result is [8, 9], for the sign `star` it is
 * [0, 1].
 */
const pagesWhere = (fits: (ranking: Ranking) => unknown) => RANKINGS.flatMap((ranking, page) => (fits(ranking) ? page : []))
/**
 * The role ranking is known by the name of its tab alone; renaming the tab without changing this
 * would give its page the common list.
 */
const ofRole = ({ tab: [name] }: Ranking) => name === 'tabRole'
/**
 * Part 1 gives the words and part 2 the signs, both keyed by the tab's name. The keys keep the
 * order of `RANKINGS`, which lines up tabs and pages; two equal names would merge and shift all
 * tabs after them.
 */
const menu = (part: 1 | 2) => Object.fromEntries(RANKINGS.map(({ tab }) => [tab[0], tab[part]]))
const PAGES = RANKINGS.length
/**
 * The narrow width is for the role page, where the list starts at 300, beside the role's panel:
 * 300 + 736 = 1036.
 */
const [WIDE, NARROW] = [1036, 736]
/** Where the column of values begins. */
const VALUE = { wide: 560, narrow: 370 }

const grade = () =>
  bare(
    270,
    64,
    { opaque: false },
    holder('imgSection', 96, 96, { scale: 0.66 }),
    text('labSection', '', { style: 'label', x: 72, y: 18, w: 96 }),
    part('imgStar', { x: 174, y: 20 }, icon('star', 24, 'accent')),
    text('labStar', '', { style: 'label', color: 'accent', x: 202, y: 18, w: 60 }),
  )
/**
 * Two separate components of the same look, one for listed rows and one for the player's own row,
 * registered under different names.
 */
const [listedGrade, ownGrade] = [grade(), grade()]

const ROW = 70
/**
 * Several rankings share a sign, so the set leaves one icon for each: seven signs for ten
 * rankings.
 */
const SIGNS = [...new Set(RANKINGS.map(({ counts }) => counts))]
/** The place, from the fourth on. */
const below = { rank: MEDALS.length + 1 }
/**
 * Keys are places, not indexes: medal 0 colours `rank` 1. Other ranks have no entry and keep the
 * icon's dim colour.
 */
const TINTS = Object.fromEntries(MEDALS.map(([, color], i) => [i + 1, { color }]))

/** `valueX`: where the grade or the value begins. The first three are lit. */
const row = (w: number, valueX: number, h: number, details: Part & { face: 'row' | 'gift' }, ...more: Box[]) => {
  // Centres something of this size in the row: a head of 56 gets y 7 in a row of 70, and 12 in one
  // of 80.
  const y = (size: number) => (h - size) / 2
  // `rank` has five pages: 0 for no place, 1 to 3 for the medals and 4 for the places after them.
  // The medal grounds come first, to lie behind the rest; a `gift` row goes without them but keeps
  // the lanterns. The name's width follows `valueX` and ends 74 before it, which leaves room for
  // the sign at 60 before it. In a wide row that gives the name 310, in a narrow one 120.
  return listRow(
    w,
    h,
    { cut: { x: valueX - 70 }, ...details, controllers: { rank: MEDALS.length + 2, sex: 3, me: 2, ...details.controllers } },
    ...(details.face === 'gift' ? [] : MEDALS.map((_, i) => medalGround(i, w, h, { at: 'fill', show: { rank: i + 1 } }))),
    ...MEDALS.flatMap((_, i) => [
      placeLantern(i, { x: 18, y: y(60) + 2, show: { rank: i + 1 } }),
      placeNumber(i, { x: 16, y: y(38), w: 60, show: { rank: i + 1 } }),
    ]),
    text('labRank', '', { style: 'title', size: 28, color: 'dim', x: 12, y: y(38), w: 76, align: 'center', show: below }),
    text('', '未上榜', { style: 'label', color: 'dim', x: 12, y: y(28), w: 76, align: 'center', show: { rank: 0 } }),
    holder('imgHead', 56, 56, { x: 100, y: y(56) }),
    text('labName', '', { style: 'label', size: 22, x: 176, y: y(31), w: valueX - 250 }),
    ...more,
  )
}
/**
 * The caller's `show` is applied to the value and, joined with `counts`, to each sign. The row
 * that uses this must therefore declare `counts` and any controller named in `show`.
 */
const value = (valueX: number, h: number, show: Place['show']) => [
  ...SIGNS.map((sign) => {
    // The controller `counts` takes the page number of a ranking, not the index of a sign. The
    // sign `achieve`, for example, shows on 6, 8 and 9.
    const counts = pagesWhere((ranking) => ranking.counts === sign)
    return icon(sign, 30, 'dim', { x: valueX - 60, y: (h - 30) / 2, show: { ...show, counts }, looks: { rank: TINTS } })
  }),
  text('labValue', '', { style: 'title', size: 32, x: valueX - 18, y: (h - 43) / 2, w: 150, show }),
]

/** Clear of the list's scroll bar. */
const follow = button('btnFollow', '', {
  at: 'right',
  x: -24,
  w: 136,
  h: ROW,
  drawn: { w: 112, h: 48 },
  parts: [
    text('', '关注', { style: 'heading', size: 22, color: buttonFaces.plain.label, at: 'center', y: -1, show: { button: ['up', 'down'] } }),
    text('', '已关注', { style: 'heading', size: 22, color: disabledLabel, at: 'center', y: -1, show: { button: 'disabled' } }),
  ],
})
/**
 * An empty `show` leaves the value visible on all pages; only the sign beside it changes with
 * `counts`.
 */
const valueRow = (w: number, valueX: number) =>
  row(w, valueX, ROW, { face: 'row', controllers: { typeC: 2, counts: PAGES } }, ...value(valueX, ROW, {}), follow)
/**
 * Grades are 64 high, so y 3 centres them in a row of 70. In the own row of 80 the same sum gives
 * 8.
 */
const gradeRow = row(WIDE, VALUE.wide, ROW, { face: 'row' }, use('comSection', listedGrade, { x: VALUE.wide - 60, y: 3 }), follow)

const OWN = 80
/**
 * The player's own place, below a list. `type` 0 shows the grade and 1 the value. While `onRank`
 * is 0 the right side also tells what is needed to get in: a grade with a hint for `type` 0, or
 * the single text `labRequire` for `type` 1.
 */
const ownRow = (w: number, valueX: number) =>
  row(
    w,
    valueX,
    OWN,
    { face: 'gift', controllers: { type: 2, passC: 2, onRank: 2, counts: PAGES } },
    use('comSection', ownGrade, { x: valueX - 60, y: 8, show: { type: 0 } }),
    ...value(valueX, OWN, { type: 1 }),
    text('labRequire', '', { style: 'label', color: 'accent', at: 'right', x: -32, w: 250, align: 'right', show: { onRank: 0, type: 1 } }),
    text('', '上榜需要', { style: 'hint', at: 'right', x: -290, w: 80, show: { onRank: 0, type: 0 } }),
    use('comSectionRequire', ownGrade, { at: 'right', x: -10, show: { onRank: 0, type: 0 } }),
  )
/**
 * Built once and used twice: placed inside the screen and registered under a name of its own. The
 * narrow one below works the same way in the role page.
 */
const ownWide = ownRow(WIDE, VALUE.wide)
const ownNarrow = ownRow(NARROW, VALUE.narrow)
/**
 * `show` has to name a controller of the part in which the text is placed: the screen and the role
 * page each declare their own `empty`.
 */
const nobody = (x: number, y: number, w: number, show: Record<string, number | number[]>) =>
  text('', '榜单还空着，快来争个第一吧', { color: 'dim', x, y, w, align: 'center', show })

/**
 * Stands in the place of both the common list and the own row below it, so the heights agree: the
 * own row starts at 396 and is 80 high, which makes 476, and on the screen both layouts end at y
 * 700.
 */
const comRole = bare(
  WIDE,
  476,
  { cut: { x: 640, y: 320 }, controllers: { empty: 2 } },
  panel({ w: 284, h: 476 }),
  glow(280, { x: 2, y: 40, alpha: 0.34 }),
  holder('comRoleBg', 240, 300, { x: 30, y: 44, scale: 0.92 }),
  text('txtRoleName', '', { optional: true, style: 'title', size: 32, y: 336, w: 284, align: 'center' }),
  button('btnRoleChange', '切换角色', { x: 42, y: 392, w: 200 }),
  list('lstRoleRank', 'RankItemRole', { x: 300, w: NARROW, h: 374, gap: 6, select: 'none' }),
  nobody(300, 170, NARROW, { empty: 1 }),
  use('comRoleDown', ownNarrow, { x: 300, y: 396 }),
)

/**
 * Page 6 alone. With `ownList` this covers each page exactly once, so a page shows either the role
 * part or the common list, not both.
 */
const rolePage = { page: pagesWhere(ofRole) }
const ownList = { page: pagesWhere((ranking) => !ofRole(ranking)) }

/**
 * The banner's second line has two sources at nearly the same height: `words` from the entry, or
 * `labRankTime` on pages that count stars. An entry with the sign `star` should thus have no
 * `words`, or the two would overlap. `typeBtn` and `btnRankBonus` also share one spot, so
 * `showBonusBtn` has to stay 0 on the pages with modes.
 */
const RankUI = screen(
  {
    cut: { x: 660, y: 500 },
    controllers: { page: PAGES, empty: 2 },
    transitions: { show: steps({ '': appear(0, 0.18) }), t1: steps({ '': vanish(0, 0.14) }) },
  },
  page(),
  ...screenHead('btnBack', 'rank', '排行榜'),
  stage(
    rich('txtTitle', '前 [color=#FFCB62]{n}[/color] 名可以上榜', { color: 'dim', x: 756, y: 32, w: 500, align: 'right' }),
    part('comLeft', { x: 24, y: 96, w: 180, h: 720, scale: 0.85, controllers: { page: PAGES } }, tabs('page', menu(1), { icons: menu(2), gap: 0 })),
    part(
      'comBanner',
      { x: 220, y: 96, w: WIDE, h: 112, opaque: false, controllers: { c1: 3, page: PAGES, showBonusBtn: 2 } },
      ...bannerGround(RANKINGS, 'page'),
      ...RANKINGS.flatMap(({ title, words = '' }, page) => [
        text('', title, { style: 'title', at: 'top-left', x: 190, y: 18, show: { page } }),
        ...(words ? [text('', words, { size: 20, at: 'top-left', x: 190, y: 62, show: { page } })] : []),
      ]),
      text('labRankTime', '', { size: 20, at: 'top-left', x: 190, y: 64, w: 300, show: { page: pagesWhere(({ counts }) => counts === 'star') } }),
      tabs(
        'c1',
        { tabWeek: '周榜', tabMonth: '月榜', tabTotal: '总榜' },
        { at: 'top-right', x: -344, y: 24, w: 300, show: { page: pagesWhere(({ isTimed }) => isTimed) } },
      ),
      button('typeBtn', '', {
        at: 'top-right',
        x: -180,
        y: 24,
        w: 148,
        show: { page: pagesWhere(({ hasModes }) => hasModes) },
        controllers: { type: 2 },
        parts: ['段位赛', '自由赛'].map((words, type) => text('', words, { style: 'heading', at: 'center', w: 130, align: 'center', show: { type } })),
      }),
      button('btnRankBonus', '奖励', { at: 'top-right', x: -180, y: 24, w: 148, icon: 'gift', show: { showBonusBtn: 1 } }),
      iconButton('btnHelp', 'help', '', { at: 'top-right', x: -100, y: 24, show: { page: pagesWhere((ranking) => ranking.help) } }),
      iconButton('btnRefresh', 'refresh', '', { at: 'top-right', x: -24, y: 24 }),
    ),
    list('lstRank', 'RankItem2', { x: 220, y: 224, w: WIDE, h: 374, gap: 6, select: 'none', show: ownList }),
    nobody(220, 400, WIDE, { ...ownList, empty: 1 }),
    part('', { x: 220, y: 620, w: WIDE, h: 80, show: ownList }, use('comDown', ownWide)),
    use('comRole', comRole, { x: 220, y: 224, show: rolePage }),
  ),
)

/**
 * The picture `outline` is the mask of the inner part. It is needed because the background, 424
 * high at scale 0.65, comes to about 276 and would stick out of a card of 210. The brass edge and
 * the role stand outside the masked part, so it does not crop them.
 */
const RankRoleCard = tile(
  '',
  { w: 160, h: 210 },
  well({ w: 160, h: 210 }),
  part(
    '',
    { w: 160, h: 210, mask: 'outline', touch: false },
    picture('outline', drawing(160, 210, box(0, 0, 160, 210, 14, '#FFFFFF'), { name: 'roleCard' }), {}),
    holder('roleBgImg', 246, 424, { y: -33, scale: 0.65 }),
  ),
  face(drawing(160, 210, box(0, 0, 160, 210, 14, 'none', { line: `${theme.brass[1]} > ${theme.brass[3]}`, width: 2 }), { name: 'roleCardEdge' })),
  holder('roleImg', 245, 274, { y: 4, scale: 0.62 }),
  holder('comName', 160, 48, { y: 175 }),
)
/**
 * Six cards of 160 with five gaps of 12 fill the list's width of 1020 exactly; changing the card,
 * gap or columns means changing the others.
 */
const ChangeRole = dialog(
  '选择角色',
  { icon: 'role', w: 1120, h: 660, controllers: { roleType: 3 } },
  tabs('roleType', { tabAll: '全部', tabHumans: '五行者', tabGhosts: '审判者' }, { x: 50, y: 112 }),
  list('lstList', 'RankRoleCard', { x: 50, y: 190, w: 1020, h: 436, columns: 6, gap: 12, select: 'none' }),
)

/**
 * Shared by the lines, their list and the band above it. The width is the dialog's 820 less 36 on
 * either side.
 */
const LINE = { w: 748, h: 62 }
/** On page 0 the line is for places without a medal. */
const BonusLine = bare(
  LINE.w,
  LINE.h,
  { as: 'label', on: 'paper', controllers: { medal: MEDALS.length + 1 } },
  rule(LINE.w, { y: LINE.h - 2, alpha: 0.5 }),
  ...[MEDALS.length, ...MEDALS.keys()].map((medal, page) => placeLantern(medal, { x: 8, y: 4, scale: 0.85, show: { medal: page } })),
  rich('title', '', { size: 20, x: 76, y: 13, w: 660, h: 36 }),
)
/**
 * Names in braces are places for values that are filled in later, so they must keep their
 * spelling. The list begins 16 below the band and ends 40 above the bottom of the dialog.
 */
const RankBonusRule = dialog(
  '奖励规则',
  { icon: 'gift', w: 820, h: 580, controllers: { rankType: named('week') } },
  part(
    '',
    { x: 36, y: 112, w: LINE.w, h: 108, on: 'night' },
    prizeBand(LINE.w, 108),
    part('titleBox', { x: 24, y: 10, w: 88, h: 88, optional: true }),
    rich('txtTopTip', '榜首称号 [color=#FFCB62]{titleName}[/color]\n每周{weekDay} {time} 发放，本周成绩有增加才有奖励', { x: 136, y: 20, w: 580, h: 68 }),
  ),
  list('lst', 'BonusLine', { x: 36, y: 236, w: LINE.w, h: 304, select: 'none' }),
)

/**
 * Called once for each ranking that has `help`. The words start at y 108 and the closing hint at
 * 184, so a text taller than 76 would run into the hint.
 */
const help = (title: string, words: string) =>
  screen(
    {},
    paper(
      { at: 'center', w: 680, h: 250 },
      text('', title, { style: 'dialog', y: 36, w: 680, align: 'center' }),
      text('', words, { x: 40, y: 108, w: 600, align: 'center' }),
      text('', '点击任意位置关闭', { style: 'hint', y: 184, w: 680, align: 'center' }),
    ),
  )

// `RankItem2`, `RankItemRole`, `RankRoleCard` and `BonusLine` are also written as strings in the
// lists above; rename both together. The help screens are spread in last, so one with the name of
// an earlier key would replace that component. Entries without `help` give an empty array, which
// `flatMap` removes.
uiPackage('Rank', {
  RankUI,
  RankItem1: gradeRow,
  RankItem2: valueRow(WIDE, VALUE.wide),
  RankItemRole: valueRow(NARROW, VALUE.narrow),
  排行榜down: ownWide,
  comRoleDown: ownNarrow,
  段位组件: listedGrade,
  段位组件2: ownGrade,
  comRole,
  ChangeRole,
  RankRoleCard,
  RankBonusRule,
  BonusLine,
  ...Object.fromEntries(RANKINGS.flatMap(({ help: entry }) => (entry ? [[entry[0], help(entry[1], entry[2])]] : []))),
})
