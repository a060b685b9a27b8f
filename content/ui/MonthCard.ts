import { activityPage, PAGE } from './kit/activity'
import { accents } from './kit/banner'
import { bare, button, glow, holder, icon, markButton, page, panel, part, rich, row, rule, screen, seal, text, theme, uiPackage, use } from './kit/index'
import { namedReward, namedRewards } from './kit/offers'

const EVEN = { x: 'even', y: 'even' } as const
const CARD = { w: 334, h: 592 }
const foot = { x: 47, y: 504, w: 240 }

const card = (name: string, sign: string, accent: string) =>
  bare(
    CARD.w,
    CARD.h,
    { cut: EVEN, controllers: { btnC: ['buy', 'claim', 'renew'] } },
    panel({ at: 'fill' }),
    glow(CARD.w, { y: 4, h: 130, alpha: 0.4 }, accent),
    holder('flowCom', 188, 424, { x: 73, y: 20, touch: false, optional: true }),
    row({ live: true, at: 'top', y: 30, gap: 14 }, icon(sign, 72, `#FFFDF4 > ${accent}`), text('', name, { style: 'title', size: 44 })),
    row(
      { live: true, at: 'top', y: 124, gap: 8 },
      text('', '购买立得', { color: 'dim' }),
      icon('emoney', 30, theme.currency.emoney.join(' > ')),
      text('txtBackEmoney', '', { style: 'number' }),
    ),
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

const cards = Object.entries({ weekCom: WeekCom, monthCom: MonthCom, seasonCom: SeasonCom }).map(([name, item], i) => use(name, item, { x: 351 * i }))

/** The same page when it is opened from the lobby's button, without a center around it. */
const AloneUI = screen(
  { cut: { x: 640, y: 620 } },
  page(),
  markButton('btnClose', 'back', { x: 20, y: 12 }),
  seal('signIn', 48, { x: 104, y: 24 }),
  text('', '月卡周卡', { style: 'title', x: 168, y: 23 }),
  part('', { x: 122, y: 104, w: PAGE.w, h: PAGE.h, cut: EVEN }, ...cards),
)

uiPackage('MonthCard', {
  MainUI: activityPage({}, ...cards),
  AloneUI,
  WeekCom,
  MonthCom,
  SeasonCom,
  RewardItem: namedReward(72),
  giveItem: namedReward(72, 'night', 140),
})
