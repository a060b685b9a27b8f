/*
 * Builds the three subscription cards from the matching products of shopRMB, so that name, price
 * and instant emoney are written in one place. card looks up the product, works out what the card
 * is worth over its days and derives the names of the player's fields.
 */
import { ItemId } from '#common/define/Enums'
import type { TableRow } from '#tables/tableColumns'
import { sample } from '../sample'
import products, { PRODUCTS } from './shopRMB'

const EMONEY_PER_YUAN = 10
const jingcui = { itemList: [{ id: ItemId.JING_CUI, amount: 2 }] }

/** `field` is the beginning of the names of three fields of the player's record. Only emoney counts for the card's worth. */
function card(channel: number, field: string, day: number, dayBonus: { emoney: number; money?: number; itemList?: object[] }, flow = 0) {
  // The channel must be the id of a product, or the destructuring throws while the module loads.
  const { name, price: RMB, emoney } = products.rows.find(({ id }) => id === channel) as TableRow<'shopRMB'>
  // If the product gives 60 emoney, the week card is worth (60 + 7 * 30) / 10 = 27 yuan.
  const totalRMB = Math.round((emoney + day * dayBonus.emoney) / EMONEY_PER_YUAN)
  const fields = { fileName: field, rewardCntFileName: `${field}RewardCnt`, rewardFileName: `${field}Flag` }
  return { channel, name, RMB, emoney, day, dayBonus, flow, totalRMB, shengRMB: totalRMB - RMB, ...fields }
}

export default sample(
  'monthAndWeeklyCard',
  [
    card(PRODUCTS.monthCard, 'monthCard', 30, { emoney: 30, money: 500, ...jingcui }),
    card(PRODUCTS.weekCard, 'weeklyCard', 7, { emoney: 30, money: 300, ...jingcui }),
    card(PRODUCTS.seasonCard, 'seasonCard', 90, { emoney: 40, money: 800, itemList: [{ id: ItemId.EXP_CARD, amount: 1 }] }, 8002),
  ],
  { flowView: (row) => [row.flow] },
)
