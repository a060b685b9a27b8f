import { activityPage } from './kit/activity'
import { accents } from './kit/banner'
import { bare, button, glow, holder, icon, markButton, page, panel, rich, rule, screen, seal, text, theme, uiPackage, use } from './kit/index'
import { namedReward, namedRewards } from './kit/offers'
import { stage } from './kit/results'

const CARD = { w: 334, h: 592 }
const foot = { x: 47, y: 504, w: 240 }

const card = (name: string, sign: string, accent: string) =>
  bare(
    CARD.w,
    CARD.h,
    { controllers: { btnC: ['buy', 'claim', 'renew'] } },
    panel({ at: 'fill' }),
    glow(CARD.w, { y: 4, h: 130, alpha: 0.4 }, accent),
    holder('flowCom', 188, 424, { x: 73, y: 20, touch: false, optional: true }),
    icon(sign, 72, `#FFFDF4 > ${accent}`, { x: 76, y: 30 }),
    text('', name, { style: 'title', size: 44, x: 162, y: 36 }),
    text('', '购买立得', { color: 'dim', x: 70, y: 124 }),
    icon('emoney', 30, theme.currency.emoney.join(' > '), { x: 168, y: 126 }),
    text('txtBackEmoney', '', { style: 'number', x: 206, y: 125, w: 80 }),
    namedRewards('giveList', 'giveItem', 72, { x: 12, y: 168, w: 310 }),
    rule(286, { x: 24, y: 288 }),
    text('', '每日领取', { color: 'dim', y: 298, w: CARD.w, align: 'center' }),
    namedRewards('lstReward', 'RewardItem', 72, { x: 12, y: 342, w: 310 }),
    rich('txtTips', '', { size: 20, x: 12, y: 462, w: 310, align: 'center' }),
    button('btnBuy', '', { ...foot, show: { btnC: 'buy' } }),
    button('btnGet', '领取', { ...foot, style: 'primary', show: { btnC: 'claim' } }),
    button('btnRenewal', '续费', { ...foot, show: { btnC: 'renew' } }),
  )

const WeekCom = card('周卡', 'signIn', accents.lake)
const MonthCom = card('月卡', 'lamp', accents.gold)
const SeasonCom = card('季卡', 'firework', accents.violet)

const cards = (x: number, y: number) =>
  Object.entries({ weekCom: WeekCom, monthCom: MonthCom, seasonCom: SeasonCom }).map(([name, item], i) => use(name, item, { x: x + 351 * i, y }))

/** The same page when it is opened from the lobby's button, without a center around it. */
const AloneUI = screen(
  { cut: { y: 620 } },
  page(),
  markButton('btnClose', 'back', { x: 20, y: 12 }),
  seal('signIn', 48, { x: 104, y: 24 }),
  text('', '月卡周卡', { style: 'title', x: 168, y: 23 }),
  stage(...cards(122, 104)),
)

uiPackage('MonthCard', {
  MainUI: activityPage({}, ...cards(0, 0)),
  AloneUI,
  WeekCom,
  MonthCom,
  SeasonCom,
  RewardItem: namedReward(72),
  giveItem: namedReward(72, 'night', 140),
})
