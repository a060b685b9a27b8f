/*
 * Builds a login notice for a recharge rebate, with a ticket icon, two fixed lines of text and one
 * button that leads on.
 */
import { loginNotice } from './kit/activityFamilies'
import { button, icon, text, theme, uiPackage } from './kit/index'

const uiSkin = loginNotice(
  '充值返利',
  { icon: 'rmbTicket', w: 680, h: 400 },
  icon('rmbTicket', 128, theme.currency.rmbTicket[1], { x: 88, y: 132 }),
  text('', '充值1元，返还2元抵用金', { style: 'dialog', x: 256, y: 148 }),
  text('', '每一笔都算数', { color: 'dim', x: 256, y: 204 }),
  button('btnSee', '去看看', { style: 'primary', x: 420, y: 308, w: 220 }),
)

uiPackage('Activity39', { uiSkin })
