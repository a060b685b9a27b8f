/*
 * Builds the credit score window, the notice of a temporary ban and the row for one credit record.
 * The limits and penalties in the rules are read from the credit table when the module loads, so
 * the words follow the table. The column layout is shared by the captions and the rows, which
 * keeps them aligned.
 */
import { rowsOf } from '#content/tables/rowsOf'
import { bare, button, dialog, icon, list, part, rich, stain, tabs, text, uiPackage } from './kit/index'

/**
 * Each column gives caption, x and width; its key names the text in the row.
 */
const COLUMNS = { txtTime: ['时间', 16, 210], txtReason: ['原因', 236, 130], txtAddScore: ['变化', 376, 70], txtTotalScore: ['信誉分', 456, 90] } as const
const BANDS = [
  ['信誉优秀', 'good'],
  ['信誉良好', 'good'],
  ['信誉一般', 'dim'],
  ['信誉较差', 'danger'],
]
/**
 * Only the first row counts, and an empty table would throw here while the module loads.
 */
const [{ scoreLimitMatch, scoreLimitDrop, cost }] = rowsOf('credit')
/**
 * The penalties are quoted as first to last, so cost has to run from the smallest to the largest.
 */
const RULES = [
  '信誉分最高 100 分，完整参赛可以恢复。',
  `中途逃跑会扣除 ${cost[0]} 至 ${cost.at(-1)} 分，次数越多扣得越多。`,
  `低于 ${scoreLimitDrop} 分：无法获得宝箱。`,
  `低于 ${scoreLimitMatch} 分：只能单人匹配，也无法升降段位。`,
]

const CreditItem = bare(
  560,
  48,
  { on: 'paper', controllers: { gapC: 2 } },
  stain({ at: 'fill', show: { gapC: 0 } }),
  ...Object.entries(COLUMNS).map(([name, [, x, w]]) => text(name, '', { size: 20, x, y: 9, w })),
)

/**
 * The order of BANDS is the order of the typeC pages: page 3 shows the last, red one. The empty
 * notice needs both btnC 0 and empty 1, so it never lies over the rules.
 */
const CreditMainWin = dialog(
  '信誉分',
  { icon: 'credit', w: 900, h: 580, controllers: { typeC: BANDS.length, btnC: 2, empty: 2 } },
  icon('credit', 130, '#AB7F42', { x: 95, y: 170 }),
  text('txtScore', '', { style: 'title', size: 64, x: 50, y: 310, w: 220, align: 'center' }),
  ...BANDS.map(([words, color], typeC) => text('', words, { style: 'heading', color, x: 50, y: 400, w: 220, align: 'center', show: { typeC } })),
  tabs('btnC', { tabRecord: '记录', tabRules: '规则' }, { x: 300, y: 118 }),
  part(
    'scoreCom',
    { x: 300, y: 196, w: 560, h: 350, show: { btnC: 0 } },
    ...Object.values(COLUMNS).map(([words, x]) => text('', words, { style: 'label', color: 'dim', x })),
    list('scoreList', 'CreditItem', { y: 38, w: 560, h: 312, gap: 0, select: 'none' }),
  ),
  text('', '还没有信誉记录', { color: 'off', x: 300, y: 360, w: 560, align: 'center', show: { btnC: 0, empty: 1 } }),
  ...RULES.map((words, i) => text('', words, { x: 308, y: 214 + i * 56, w: 552, show: { btnC: 1 } })),
)

const CreditTipsWin = dialog(
  '禁赛提示',
  { icon: 'report', close: false, w: 640, h: 390 },
  text('', '你因逃跑或消极比赛被暂时禁赛', { x: 40, y: 130, w: 560, align: 'center' }),
  rich('txtBackTime', '', { x: 40, y: 180, w: 560, h: 60, align: 'center' }),
  button('btnCredit', '查看信誉', { x: 84, y: 284, w: 220 }),
  button('btnIKnow', '我知道了', { style: 'primary', x: 336, y: 284, w: 220 }),
)

uiPackage('Credit', { MainUI: bare(1, 1, { opaque: false }), CreditMainWin, CreditTipsWin, CreditItem })
