/*
 * Builds a rebate dialog whose figures stand in rows made from one table, and packs it together
 * with a font for digits.
 */
import { digits } from './kit/activity'
import { button, dialog, stain, text, uiPackage } from './kit/index'
import { yuanFont } from './kit/offers'

/**
 * The keys name the digit fields and their order is the order of the rows, at y 120, 190 and 260.
 */
const LINES = { costRmb: '本次充值', txtRmb: '待返利', txtEmoney: '可返还抵用金' }

const MainUI = dialog(
  '充值返利',
  { icon: 'rmbTicket', close: false, w: 600, h: 490 },
  ...Object.entries(LINES).map(([name, words], i) =>
    stain(
      { x: 60, y: 120 + 70 * i, w: 480, h: 60 },
      text('', words, { x: 24, y: 13 }),
      digits('RechargeRebate', name, { size: 28, x: 256, y: 13, w: 200, align: 'right' }),
    ),
  ),
  text('', '下次登录时在大厅领取', { color: 'dim', y: 330, w: 600, align: 'center' }),
  button('btnClose', '我知道了', { style: 'primary', x: 190, y: 386, w: 220 }),
)

uiPackage('RechargeRebate', { MainUI, Digits: yuanFont() })
