/*
 * Builds a page with three cards for sale, for a week, a month and a season. card() makes them all
 * from a name, a product, a sign and an accent. The renewal price and the days of the firefly come
 * from the shopRMB table while the components are built; other texts, such as txtBackEmoney, start
 * empty, and the buying price starts at 0. btnC shows one of three buttons at the foot.
 */
import { PRODUCTS } from '#content/tables/rows/shopRMB'
import { rowsOf } from '#content/tables/rowsOf'
import { activityPage } from './kit/activity'
import { bare, button, glow, holder, icon, panel, rich, row, rule, steps, tag, text, theme, uiPackage, use } from './kit/index'
import { cellHolder, namedReward, namedRewards } from './kit/offers'
import { appear } from './kit/results'
import { buttonFaces } from './kit/surfaces'
import { accents } from './kit/theme'

const EVEN = { x: 'even', y: 'even' } as const
const CARD = { w: 334, h: 592 }
/**
 * Centred in the card: 47 + 240 + 47 = 334.
 */
const foot = { x: 47, y: 504, w: 240 }

/** The title is the bare number. */
const label = { style: 'heading', size: 26, color: buttonFaces.plain.label } as const
const price = row({ live: true, at: 'center', y: -1, gap: 2 }, text('title', '0', label), text('', '元', label))

/** The code leaves the picture of a gift out of its cell, and only tells which of the two kinds it is. */
const GIFT = 72
/**
 * Puts a sign of 32 in the middle of the cell, which begins at x 34: 54 + 16 = 34 + 36, and 20 +
 * 16 = 36.
 */
const sign = { x: 54, y: 20 }
const giveItem = bare(
  140,
  GIFT + 36,
  { controllers: { showDayC: 2, nameC: ['none', 'flow', 'other'] } },
  cellHolder('itemBox', GIFT, 0.45, { x: 34 }),
  icon('recommend', 32, undefined, { ...sign, show: { nameC: 'flow' } }),
  icon('gift', 32, undefined, { ...sign, show: { nameC: 'other' } }),
  tag('txtDay', '90天', 'time', { x: 72, y: -2, w: 60, show: { showDayC: 1 } }),
  text('txtName', '', { style: 'label', size: 18, y: GIFT + 8, w: 140, align: 'center', optional: true }),
)

/**
 * Gives undefined for an id that isn't in the table. The line about the firefly is then left out,
 * but the renewal label puts the price straight into its words, so card() needs an id the table
 * has.
 */
const offerOf = (product: number) => rowsOf('shopRMB').find(({ id }) => id === product)
/** The decoration's cell can't tell for how long a card brings it. */
const fireflyDays = (product: number): number | undefined => offerOf(product)?.extra_bonus?.frameList?.[0].day

const card = (name: string, product: number, sign: string, accent: string) =>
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
      ...(fireflyDays(product) ? [text('', `流萤${fireflyDays(product)}天`, { color: 'dim' })] : []),
    ),
    namedRewards('giveList', 'giveItem', 72, { x: 12, y: 168, w: 310 }),
    rule(286, { x: 24, y: 288 }),
    text('', '每日领取', { color: 'dim', y: 298, w: CARD.w, align: 'center' }),
    namedRewards('lstReward', 'RewardItem', 72, { x: 12, y: 342, w: 310 }),
    rich('txtTips', '', { size: 20, x: 12, y: 462, w: 310, align: 'center' }),
    button('btnBuy', '', { ...foot, parts: [price], show: { btnC: 'buy' } }),
    button('btnGet', '领取', { ...foot, style: 'primary', show: { btnC: 'claim' } }),
    button('btnRenewal', `${offerOf(product)?.price}元续费`, { ...foot, show: { btnC: 'renew' } }),
  )

const WeekCom = card('周卡', PRODUCTS.weekCard, 'signIn', accents.lake)
const MonthCom = card('月卡', PRODUCTS.monthCard, 'lamp', accents.gold)
const SeasonCom = card('季卡', PRODUCTS.seasonCard, 'firework', accents.violet)

/**
 * The order of the keys is the order from left to right, at x 0, 351 and 702, with 17 between the
 * cards.
 */
const cards = Object.entries({ weekCom: WeekCom, monthCom: MonthCom, seasonCom: SeasonCom }).map(([name, item], i) => use(name, item, { x: 351 * i }))

// giveList and lstReward ask for their items by the names giveItem and RewardItem, so a key
// changed here has to change in card() too.
uiPackage('MonthCard', {
  MainUI: activityPage({ transitions: { startT: steps({ '': appear(0) }) } }, ...cards),
  WeekCom,
  MonthCom,
  SeasonCom,
  RewardItem: namedReward(cellHolder('itemBox', 72, 0.55, { x: 8 }), 72, { count: 'txtCount', name: 'txtName', optional: true }),
  giveItem,
})
