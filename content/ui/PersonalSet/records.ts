import { rowsOf } from '#content/tables/rowsOf'
import type { Box } from '../kit/index'
import { button, glow, list, listRow, panel, tag, text, theme } from '../kit/index'
import { nothingYet, PAGE, tabPage } from './page'

const TOTALS = { totalTxt: '总场次', fiveTxt: '五行者胜场', judgeTxt: '审判者胜场', fiveMvpTxt: '五行者最佳', judgeMvpTxt: '审判者最佳' }
/** By id of the battle's title. Ids beyond these belong to the best players of other modes. */
const HONOURS = ['', '全场最佳', '败方最佳', '玄关能手', '救援能手', '全场最佳', '败方最佳', '击倒能手', '淘汰能手']
const titleIds = rowsOf('battleTitle').map(({ id }) => id)
const lit = { color: theme.words.accent }
const dim = { color: theme.words.dim }

const RecordItemCom = listRow(
  PAGE.w,
  84,
  { cut: { x: 720 }, controllers: { bg: 2, state: 10, feedBackC: 2, score: [0, ...titleIds].map((id): [string, string] => [String(id), `title${id}`]) } },
  glow(150, { x: 6, y: 4, h: 76, alpha: 0.3, show: { state: [1, 8] } }),
  text('resultTxt', '', {
    style: 'dialog',
    x: 16,
    y: 20,
    w: 130,
    align: 'center',
    looks: { state: { 1: lit, 8: lit, 2: dim, 4: dim, 7: dim, 5: { color: theme.words.danger } } },
  }),
  text('sideTxt', '', { style: 'label', size: 22, x: 170, y: 12, w: 260 }),
  text('timeTxt', '', { style: 'hint', x: 170, y: 46, w: 260 }),
  text('roleTxt', '', { style: 'heading', size: 24, x: 440, y: 25, w: 130, align: 'center' }),
  ...titleIds.map((id) => tag('', HONOURS[id] ?? HONOURS[1], 'time', { x: 590, y: 28, show: { score: `title${id}` } })),
  button('btnFeedback', '反馈', { x: 750, y: 16, w: 120, h: 52 }),
  tag('', '已反馈', 'done', { x: 806, y: 2, touch: false, show: { feedBackC: 1 } }),
  button('btnReplay', '回放', { icon: 'play', x: 882, y: 16, w: 140, h: 52 }),
)

const recordPage = (top: number, ...above: Box[]) =>
  tabPage(
    { cut: { x: 700, y: 400 }, controllers: { state: 2 } },
    ...above,
    list('_recordList', 'RecordItemCom', { y: top, w: PAGE.w, h: PAGE.h - top, select: 'none' }),
    nothingYet('record', '还没有比赛记录', 170 + top / 2),
  )

const totals = Object.entries(TOTALS).flatMap(([name, words], i) => [
  text(name, '', { style: 'number', size: 32, color: 'accent', at: 'top', x: 200 * (i - 2), y: 16, w: 200, align: 'center' }),
  text('', words, { style: 'hint', at: 'top', x: 200 * (i - 2), y: 62, w: 200, align: 'center' }),
])

export const recordItems = { RecordCom1: recordPage(120, panel({ w: PAGE.w, h: 108 }), ...totals), RecordCom2: recordPage(0), RecordItemCom }
