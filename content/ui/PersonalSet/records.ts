/*
 * Lays out a player's past battles: one page with totals above the list, one with the list alone,
 * and the row that both use. A row holds all its variants at once, and controllers pick what
 * shows: `state` the result, `score` the honour, `camp` the colour of the side's name. The list
 * asks for its row by the name `RecordItemCom`, so the key in `recordItems` has to stay the same.
 */
import { rowsOf } from '#content/tables/rowsOf'
import type { Box } from '../kit/index'
import { button, holder, icon, list, listRow, pill, row, text, theme } from '../kit/index'
import { nothingYet, PAGE, tabPage } from './page'
import { brushed, rowLight, totalsGround } from './recordArt'

/** By id of the battle's title. Ids beyond these belong to the best players of other modes. */
const HONOURS: [words: string, sign: string][] = [
  ['', 'title'],
  ['全场最佳', 'title'],
  ['败方最佳', 'relight'],
  ['玄关能手', 'gate'],
  ['救援能手', 'heal'],
  ['全场最佳', 'title'],
  ['败方最佳', 'relight'],
  ['击倒能手', 'attack'],
  ['淘汰能手', 'kill'],
]
/**
 * Read once, when the module loads. Each id gives both a page of `score` and the pill shown on it,
 * which keeps the two in step with the table.
 */
const titleIds = rowsOf('battleTitle').map(({ id }) => id)
const ROW = 84

/** By page of "state". Places of other modes are written, because they have numbers. */
const RESULTS = [
  ['比赛中', 'open', 0],
  ['胜利', 'won', 1],
  ['失败', 'lost', 2],
  ['平局', 'open', 3],
  ['双输', 'lost', 4],
  ['逃跑', 'fled', 5],
  ['终止', 'lost', 7],
] as const
/**
 * On these states `resultTxt` stands where the brushed word would be; of the two, only 8 also gets
 * the light of a victory.
 */
const PLACED = [8, 9]

/**
 * An id past the end of `HONOURS`, such as 9, takes entry 1, so a title added to the table still
 * gets words and a sign.
 */
const honour = (id: number) => {
  const [words, sign] = HONOURS[id] ?? HONOURS[1]
  return pill(
    { x: 556, y: 24, w: 138, h: 36, show: { score: `title${id}` } },
    icon(sign, 24, 'accent', { x: 12, y: 6 }),
    text('', words, { style: 'label', color: theme.lamp[0], x: 44, y: 4 }),
  )
}

/**
 * Three brushed characters are 156 wide and would run into `roleBox` at 136; at scale 0.8 they
 * take about 125, starting at 2 instead of 14.
 */
const RecordItemCom = listRow(
  PAGE.w,
  ROW,
  {
    cut: { x: 720 },
    controllers: { bg: 2, state: 10, feedBackC: 2, camp: 3, score: [0, ...titleIds].map((id): [string, string] => [String(id), `title${id}`]) },
  },
  rowLight(theme.lamp[1], ROW, 'won', { show: { state: [1, 8] } }),
  rowLight(theme.seal[0], ROW, 'fled', { show: { state: 5 } }),
  ...RESULTS.map(([words, ink, state]) => brushed(words, ink, { x: words.length > 2 ? 2 : 14, y: 11, scale: words.length > 2 ? 0.8 : 1, show: { state } })),
  text('resultTxt', '', { style: 'dialog', x: 8, y: 20, w: 120, align: 'center', color: 'accent', show: { state: PLACED } }),
  holder('roleBox', 62, 62, { x: 136, y: 11, optional: true }),
  row(
    { live: true, x: 216, y: 8, gap: 14 },
    text('roleTxt', '', { style: 'heading' }),
    text('sideTxt', '', { style: 'label', color: theme.lamp[0], looks: { camp: { 2: { color: theme.camp.ghost } } } }),
  ),
  text('timeTxt', '', { style: 'hint', x: 216, y: 47, w: 300 }),
  ...titleIds.map(honour),
  button('btnFeedback', '反馈', {
    style: 'link',
    icon: 'edit',
    size: 22,
    x: 752,
    y: 10,
    w: 124,
    h: 64,
    looks: { feedBackC: { 1: { text: '已反馈', alpha: 0.6 } } },
  }),
  button('btnReplay', '回放', { icon: 'play', x: 888, y: 16, w: 128, h: 52 }),
)

/**
 * `top` is the room kept for what stands above, and the list gets the rest: 448 of 592 when it is
 * 144. The empty sign moves by half of `top`, to y 242 then, and so keeps its distance from the
 * middle of the list.
 */
const recordPage = (top: number, ...above: Box[]) =>
  tabPage(
    { cut: { x: 500, y: 400 }, controllers: { state: 2 } },
    ...above,
    list('_recordList', 'RecordItemCom', { y: top, w: PAGE.w, h: PAGE.h - top, gap: 7, select: 'none' }),
    nothingYet('record', '还没有比赛记录', 170 + top / 2),
  )

/** `x`: the middle, from that side. */
const total = (name: string, words: string, side: 'top-left' | 'top-right', x: number, size: number, color: string, sign?: string): Box[] => {
  // From the right, offsets are negative: a middle of 196 gives -132, which puts the right edge of
  // the 128 wide box 132 from the side.
  const place = { at: side, x: side === 'top-left' ? x - 64 : 64 - x, w: 128, align: 'center' } as const
  // Larger numbers start higher, size 52 at about 21.7 and size 34 at about 33.6, to bring them
  // near one line. A sign pushes its number 14 to the right.
  return [
    text(name, '', { ...place, style: 'title', size, color, y: 56 - size * 0.66, ...(sign ? { x: place.x + 14 } : {}) }),
    ...(sign ? [icon(sign, 28, color, { at: side, x: side === 'top-left' ? x - 48 : -x - 16, y: 42 })] : []),
    text('', words, { ...place, style: 'label', y: 88 }),
  ]
}
const warm = theme.lamp[0]
const cold = '#C5D2FF'

export const recordItems = {
  RecordCom1: recordPage(
    144,
    ...totalsGround(PAGE.w),
    ...total('totalTxt', '总场次', 'top-left', 94, 52, theme.paper[0]),
    ...total('fiveTxt', '五行者胜场', 'top-left', 400, 42, warm),
    ...total('fiveMvpTxt', '五行者最佳', 'top-left', 520, 34, warm, 'title'),
    ...total('judgeTxt', '审判者胜场', 'top-right', 196, 42, cold),
    ...total('judgeMvpTxt', '审判者最佳', 'top-right', 74, 34, cold, 'title'),
  ),
  RecordCom2: recordPage(0),
  RecordItemCom,
}
