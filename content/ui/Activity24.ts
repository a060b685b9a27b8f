/*
 * Describes a top-up rebate page: a banner with the closing date, and a panel with the voucher
 * amount, a link to the first top-up gifts and the pay button. It has no controllers, so nothing
 * here depends on a state.
 */
import { activityPage, BESIDE, digits, digitsFont, mainButton, panelHeading, underTitle } from './kit/activity'
import { banner, button, glow, icon, panel, text, theme, uiPackage, well } from './kit/index'

/**
 * Glow and icon are centred by hand in the well of 556: (556 − 240) / 2 = 158 and (556 − 112) / 2
 * = 222.
 */
const MainUI = activityPage(
  {},
  banner(
    { accent: 'gold', emblem: 'rmbTicket', title: '充值返利', sentence: '充多少都有回礼', seed: 24, tall: true },
    underTitle(['txtMonth'], '月', ['txtDate'], '日截止'),
  ),
  panel(
    BESIDE,
    panelHeading('充值1元，返还2元抵用金'),
    well(
      { x: 32, y: 76, w: 556, h: 320 },
      glow(240, { x: 158, alpha: 0.3 }),
      icon('rmbTicket', 112, theme.currency.rmbTicket[0], { x: 222, y: 44 }),
      text('txtEmoney', '0', { style: 'title', size: 56, color: 'accent', y: 164, w: 556, align: 'center' }),
      digits('Activity24', 'txtRmb', { color: theme.words.main, y: 256, w: 556, align: 'center' }),
    ),
    button('btnFirst', '查看首充好礼', { style: 'link', at: 'top', y: 412 }),
    mainButton('btnPay', '前往充值'),
  ),
)

// txtRmb draws with this font, in which 待返利 has the key C and 元 the key Y.
uiPackage('Activity24', { MainUI, Digits: digitsFont({ C: '待返利', Y: '元' }, 26, theme.words.main) })
