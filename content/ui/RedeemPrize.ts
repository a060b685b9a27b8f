/*
 * Lays out a page with one input of at most 24 characters and a button to redeem it; the input has
 * 60 on either side in a column of 620.
 */
import { activityPage, mainButton, offer, panelHeading } from './kit/activity'
import { input, text, uiPackage } from './kit/index'
import { pageGround } from './kit/pageGround'

const RedeemPrizeUI = activityPage(
  {},
  pageGround(),
  ...offer(
    { accent: 'plum', emblem: 'passTicket', title: '礼品兑换', sentence: '输入兑换码，领一份心意', seed: 209 },
    panelHeading('兑换码'),
    input('inputCode', '请输入兑换码', { x: 60, y: 190, w: 500, max: 24 }),
    text('', '兑换码会写在公告里，每个只能使用一次', { style: 'hint', y: 274, w: 620, align: 'center' }),
    mainButton('btnOK', '兑换'),
  ),
)

uiPackage('RedeemPrize', { RedeemPrizeUI })
