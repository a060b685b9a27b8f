/*
 * Builds what is shown after a battle: the main window with one ghost and five human cards, a
 * window of figures, and a short dialog that leads to the replay. The cards come from one function
 * that takes the picture's place, the counters and the number of honours. Names, scores and lists
 * start empty and are filled at run time. What a player sees of headings, badges and buttons
 * depends on controllers of the card or of the window.
 */
import type { Box, Place } from './kit/index'
import {
  bare,
  brush,
  button,
  check,
  dialog,
  ELEMENTS,
  face,
  holder,
  icon,
  iconButton,
  list,
  page,
  panel,
  part,
  pill,
  progress,
  redDot,
  rich,
  rule,
  screen,
  stain,
  steps,
  tag,
  text,
  theme,
  uiPackage,
  use,
} from './kit/index'
import { appear, cover, expDetail, fading, goOn, levelUpPopup, stage, stamp, titleTag, vanish } from './kit/results'
import { rowFaceWithGift } from './kit/surfaces'

/**
 * Six cards stand 206 apart, which leaves gaps of 10. The last starts at 27 + 5 * 206 = 1057 and
 * ends at 1253.
 */
const CARD = { w: 196, h: 504 }
/**
 * Leaves 8 units at either side of a card.
 */
const INNER = 180

/**
 * Made once, then used within the bar below and also listed in the package under its own name.
 */
const SettlementExpDetailCom = expDetail()
/**
 * The detail starts hidden and lies 118 above the bar, over the card, since the bar stands at the
 * card's lower edge.
 */
const SettlementExpComp = bare(
  INNER,
  44,
  { controllers: { addition: 2 } },
  part('txtCom', { w: INNER, h: 26 }, text('numTxt', 'Lv.{lv} {value}', { style: 'hint' })),
  icon('exp', 22, 'accent', { at: 'top-right', show: { addition: 1 } }),
  progress('barCom', { y: 28, w: INNER }),
  use('expDetail', SettlementExpDetailCom, { y: -118, hidden: true }),
)

/**
 * The position decides the page: sign `i` belongs to page `i + 1` of `element`. The elements come
 * first, then ghost and gym, so a new element moves the pages of the last two.
 */
const ROLE_SIGNS = [...ELEMENTS.map(({ sign, main }) => [sign, main]), ['ghost', theme.camp.ghost], ['gym', theme.camp.human]]

/**
 * One page more than there are signs, as page 0 shows none. The name's holder of 104 is scaled to
 * about 85 and thus ends at 115, before the level at 122.
 */
const roleName = part(
  'roleNameCom',
  { at: 'top', y: 216, w: INNER, h: 40, opaque: false, controllers: { element: ROLE_SIGNS.length + 1, type: 2 } },
  ...ROLE_SIGNS.map(([sign, color], i) => icon(sign, 26, color, { x: 4, y: 7, show: { element: i + 1 } })),
  holder('roleNameContainer', 104, 48, { x: 30, y: 0, scale: 0.82 }),
  text('', 'Lv.', { style: 'hint', x: 122, y: 8 }),
  text('roleLv', '', { style: 'label', color: 'accent', x: 150, y: 6, w: 30 }),
)

/**
 * The first argument is the words, the second the name of the box. `txt` is the page on which the
 * caption shows: page 0 has two columns of 90, page 1 three of 60, and both fill INNER.
 */
const counter = (label: string, name: string, x: number, w: number, txt: number): Box =>
  text(name, label, { style: 'hint', x, y: 92, w, align: 'center', show: { txt } })
/**
 * The number shows on both pages and just moves to `inTeam` on page 1. It is 60 wide, so to stand
 * under a caption of 90 it starts 15 further right: 15 for the first column, 105 for the second.
 */
const figure = (name: string, x: number, inTeam: number) =>
  text(name, '', { style: 'number', x, y: 116, w: 60, align: 'center', looks: { txt: { 1: { x: inTeam } } } })

/**
 * The first two numbers are shared by both sets of captions. The third belongs to page 1 alone and
 * needs no place to move to, so it isn't made with `figure`.
 */
const humanCounters = [
  counter('开启玄关', '', 0, 90, 0),
  counter('救起队友', '', 90, 90, 0),
  counter('击  倒', '_OpenHallway', 0, 60, 1),
  counter('救援', '', 60, 60, 1),
  counter('击  中', 'txt3', 120, 60, 1),
  figure('txtHumanOpenHallway', 15, 0),
  figure('txtHumanSaveTeammate', 105, 60),
  text('txtNum3', '', { style: 'number', x: 120, y: 116, w: 60, align: 'center', show: { txt: 1 } }),
]
/**
 * One line without a condition, so it looks the same on both pages of `txt`. The words in braces
 * are names to be filled in and must stay as they are.
 */
const ghostCounters = [text('txtGhostAction', '淘汰 {kill} 人  击倒 {ko} 次', { style: 'label', size: 18, color: theme.camp.ghost, x: 10, y: 92 })]

/** `honours`: how many of them are seen at once. A ghost gets up to three. */
const playerInfo = (counters: Box[], honours: number) =>
  part(
    'playerInfo',
    { at: 'top', y: 262, w: INNER, h: 200, controllers: { txt: 2, gender: 3, haveTitle: 2 } },
    holder('avatarBox', 48, 48, { x: 2, y: 2 }),
    text('txtUsername', '', { style: 'label', x: 58, y: 12, w: 120 }),
    holder('imgSection', 96, 96, { optional: true, x: 2, y: 55, scale: 0.3 }),
    text('labSection', '', { optional: true, style: 'hint', x: 34, y: 56, w: 112 }),
    rule(INNER - 8, { x: 4, y: 88 }),
    ...counters,
    list('evaluateList', 'evaluateMaxItem', {
      optional: true,
      y: 201 - 27 * honours,
      w: INNER,
      h: 27 * honours - 2,
      gap: 2,
      select: 'none',
      scroll: { snap: true, bars: 'none' },
    }),
    holder('titleIcon', 34, 34, { x: 146, y: 52 }),
  )

/**
 * The place comes last and may replace the row, the size and the condition.
 */
const badge = (name: string, sign: string, place: Place) =>
  part(
    name,
    { y: 20, w: 84, h: 32, opaque: false, ...place },
    pill({ w: 84, h: 32 }),
    icon(sign, 22, 'accent', { x: 8, y: 5 }),
    text('numTxt', '', { style: 'label', x: 34, y: 2, w: 44 }),
  )

/** Up to the card's line, which hides where the light of a figure's lamp is cut. */
const PICTURE = { x: 2, y: 2, w: CARD.w - 4, h: 252, follow: { '': 'width' }, clip: true, touch: false } as const

/** `figure`: the holder of the player's picture. A ghost's is larger and reaches further to the right. */
const card = (figure: Place, counters: Box[], honours: number, ...more: Box[]) =>
  bare(
    CARD.w,
    CARD.h,
    { controllers: { isMe: 2, inGame: 2, rangking: 2, isMvp: 2, showBar: 2, showGlod: 2, showComplain: 2, blockOperate: 2 } },
    panel({ at: 'fill' }),
    face(rowFaceWithGift(CARD.h), { at: 'fill', show: { isMe: 1 } }),
    part('flowContainer', PICTURE, holder('box', 188, 424, { at: 'top', y: -60 })),
    part('', PICTURE, holder('roleImgContainer', 188, 240, { at: 'top', ...figure })),
    titleTag({ at: 'top', y: -12 }),
    roleName,
    playerInfo(counters, honours),
    part('', { at: 'bottom', y: 22, w: 64, h: 64, opaque: false, show: { showComplain: 0, blockOperate: 0 } }, iconButton('btnLike', 'like', '')),
    part('', { at: 'bottom', y: 22, w: 64, h: 64, opaque: false, show: { showComplain: 1, blockOperate: 0 } }, iconButton('btnComplain', 'report', '')),
    ...more,
    badge('rankingCom', 'rank', { x: 8, show: { rangking: 1 } }),
    badge('moenyComp', 'money', { at: 'top-right', x: -8, show: { showGlod: 1 } }),
    use('expCom', SettlementExpComp, { at: 'bottom', y: -10, show: { showBar: 1 } }),
  )

/**
 * Three honours make the list 79 high, starting at 120; the two of a human make it 52, starting at
 * 147. Both end at 199, so more honours grow upwards, into the room that the single line of
 * counters leaves free.
 */
const GhostInfoCom = card({ x: -4, y: 14, scale: 0.83 }, ghostCounters, 3)
/**
 * The extra tags are drawn over the picture. The one for the best player starts at 58, below the
 * money badge, which ends at 52 in the same corner.
 */
const HumanInfoCom = card(
  { x: -12, y: 2 },
  humanCounters,
  2,
  tag('', '已出局', 'plain', { x: 10, y: 180, show: { inGame: 0 } }),
  tag('', 'MVP', 'news', { at: 'top-right', x: -8, y: 58, show: { isMvp: 1 } }),
)

/**
 * The headings share one place, so their conditions have to keep them from showing together.
 */
const heading = (words: string, show: Record<string, number>) => brush(words, 64, { at: 'top', y: 4, show })
/**
 * Spread into the buttons that act on other players; page 1 of blockOperate hides them.
 */
const open = { blockOperate: 0 }

/**
 * Without the data button the two beside it move up by 176, its width of 160 and a gap of 16: the
 * replay from 203 to 27, the report from 390 to 214. The like button lies apart at the right and
 * stays. Its heart has a pivot in the middle, so that the stamp works around that point.
 */
const SettlementWindow = screen(
  {
    controllers: { battleType: 2, rangking: 3, winner: 3, blockOperate: 2, showLikeAll: 2, showWatchRecord: 2, showData: 2, showComplain: 2 },
    transitions: fading,
  },
  page(),
  cover(),
  stage(
    heading('战斗仍在继续', { battleType: 0, winner: 0 }),
    heading('五行者获胜', { winner: 1 }),
    heading('审判者获胜', { winner: 2 }),
    heading('队友仍在战斗', { rangking: 2 }),
    part(
      'teamComp',
      { at: 'top', y: 4, opaque: false, show: { rangking: 1 } },
      brush('队伍名次', 64),
      text('numTxt', '', { style: 'title', size: 56, color: 'accent', x: 280, w: 80 }),
    ),
    use('ghost', GhostInfoCom, { x: 27, y: 100 }),
    ...[1, 2, 3, 4, 5].map((i) => use(`human${i}`, HumanInfoCom, { x: 27 + i * 206, y: 100 })),
    button('btnData', '数据', { x: 27, y: 636, w: 160, icon: 'record', show: { showData: 1 } }),
    button('btnWatchRecord', '回放', { x: 203, y: 636, w: 160, icon: 'play', show: { showWatchRecord: 1 }, looks: { showData: { 0: { x: 27 } } } }),
    check('btnComplain', '举报', { x: 390, y: 638, w: 130, h: 60, show: open, looks: { showData: { 0: { x: 214 } } } }),
    button('btnLikeAll', '全部点赞', {
      x: 797,
      y: 636,
      w: 220,
      show: { showLikeAll: 1, ...open },
      parts: [
        part(
          'com',
          { w: 220, h: 64, touch: false },
          part('goodCom', { x: 16, y: 16, pivot: [0.5, 0.5], transitions: { t0: steps({ '': stamp(0) }) } }, icon('like', 30)),
          part('boxComp', { x: 200, y: -6 }, redDot()),
        ),
      ],
    }),
  ),
  // Its middle lies more than a thumb away from that of the room's great button, on each screen. Otherwise a quick tap on that would count as a second one here.
  goOn('btnClose', '返回', { at: 'bottom-right', x: -24, y: -20, w: 180 }),
)

/**
 * One list of steps moves the whole box: while the sign appears and vanishes, it also rises by 60
 * within 0.75.
 */
const LikeFx = bare(
  64,
  64,
  { opaque: false, transitions: { t0: steps({ '': [...appear(0, 0.1), ...vanish(0.5), [0, { y: 0 }], [0.75, { y: -60 }]] }) } },
  icon('like', 48, undefined, { at: 'center' }),
)
/**
 * A height of 25 and the list's gap of 2 make the step of 27 by which playerInfo measures its
 * list. Changing one means changing the other, or honours get cut.
 */
const evaluateMaxItem = bare(176, 25, {}, pill({ w: 176, h: 25 }), rich('evaluateLab', '', { style: 'hint', color: 'accent', w: 176, h: 25, align: 'center' }))

// The window of figures

const DataEvaluateItem = bare(
  230,
  60,
  { as: 'label', on: 'paper' },
  text('title', '', { style: 'label', size: 18, y: 4, w: 84 }),
  text('txtScore', '', { style: 'label', size: 18, color: 'accent', x: 86, y: 4, w: 50, align: 'right' }),
  text('txtY', '分/', { style: 'hint', x: 138, y: 4 }),
  text('txtCnt', '', { style: 'label', size: 18, x: 166, y: 4, w: 26, align: 'right' }),
  text('txtN', '', { style: 'hint', x: 194, y: 4, w: 24 }),
  progress('progressBar', { y: 36, w: 214 }),
  progress('meprogressBar', { y: 36, w: 214, hidden: true }),
)

/**
 * The list of figures widens with the row while the score holds to the right edge, so the 8 units
 * between them stay. Three items of 230 take 690 of its 720; further ones are reached by scrolling
 * sideways. Players with inGame 0 get a grey avatar.
 */
const DataDetailCom = bare(
  1080,
  84,
  { on: 'paper', controllers: { isMe: 2, inGame: 2, gender: 3 } },
  stain({ at: 'fill', show: { isMe: 1 } }),
  part('avatarBox', { x: 12, y: 12, w: 60, h: 60, looks: { inGame: { 0: { gray: true } } } }),
  text('txtUsername', '', { style: 'label', x: 84, y: 12, w: 140 }),
  titleTag({ x: 74, y: 44 }),
  list('lstEvaluate', 'DataEvaluateItem', {
    x: 236,
    y: 12,
    w: 720,
    h: 60,
    axis: 'x',
    select: 'none',
    follow: { '': 'width' },
    scroll: { snap: true, bars: 'none' },
  }),
  text('lblScore', '', { style: 'number', size: 32, color: 'accent', at: 'right', x: -16, w: 100, align: 'right' }),
)

/** After a battleground the window is narrow, but has few rows. Their four figures stand in two lines. Rows lose as much width as the window. */
const DataDetailNarrowCom = bare(
  1080,
  148,
  { on: 'paper', controllers: { isMe: 2, inGame: 2, gender: 3 } },
  stain({ at: 'fill', show: { isMe: 1 } }),
  part('avatarBox', { x: 12, y: 12, w: 60, h: 60, looks: { inGame: { 0: { gray: true } } } }),
  text('lblScore', '', { style: 'number', size: 32, color: 'accent', x: 84, y: 20, w: 96 }),
  text('txtUsername', '', { style: 'label', x: 12, y: 80, w: 168 }),
  titleTag({ x: 2, y: 112 }),
  list('lstEvaluate', 'DataEvaluateItem', { x: 190, y: 12, w: 470, h: 128, columns: 2, select: 'none', scroll: { bars: 'none' } }),
)

/**
 * Widths are passed down: the list follows uiCom, which follows the window. Rows are DataDetailCom
 * unless the running program picks the narrow kind.
 */
const SettlementDataWindow = dialog(
  '对局数据',
  { icon: 'record', w: 1160, h: 610 },
  part(
    'uiCom',
    { y: 118, w: 1160, h: 460, follow: { '': 'width' } },
    list('lstData', 'DataDetailCom', { x: 40, w: 1080, h: 460, select: 'none', follow: { '': 'width' } }),
  ),
)

/**
 * It has no close button, so btnCancel is the way to stay in the room. The words above warn that
 * watching leaves it.
 */
const SettlementWatchRecordGuideWindow = dialog(
  '观看回放',
  { icon: 'play', close: false, w: 620, h: 360 },
  part(
    'uiCom',
    { x: 40, y: 118, w: 540, h: 206 },
    text('', '个人资料的战绩中可以观看回放。\n前往观看会离开当前的房间。', { y: 14, w: 540, align: 'center' }),
    button('btnCancel', '取消', { x: 40, y: 142, w: 220 }),
    goOn('btnWatch', '前往观看', { x: 280, y: 142 }),
  ),
)

// Lists name their items as strings, such as evaluateMaxItem and DataEvaluateItem, so these keys
// must keep their spelling, small first letter included.
uiPackage('Settlement', {
  SettlementWindow,
  GhostInfoCom,
  HumanInfoCom,
  evaluateMaxItem,
  LikeFx,
  SettlementExpComp,
  SettlementExpDetailCom,
  SettlementLvUpCom: levelUpPopup(),
  SettlementDataWindow,
  DataDetailCom,
  DataDetailNarrowCom,
  DataEvaluateItem,
  SettlementWatchRecordGuideWindow,
})
