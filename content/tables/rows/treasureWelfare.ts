/*
 * Lists the weekly rewards in steps from 2 to 20 times.
 */
import { ItemId } from '#common/define/Enums'
import { sample } from '../sample'

/**
 * Can be spread beside money, but two of these in one bonus would leave only the second
 * `itemList`.
 */
const item = (id: ItemId, amount: number) => ({ itemList: [{ id, amount }] })

export default sample('treasureWelfare', [
  { id: 1, weekTimes: 2, bonus: { money: 500 } },
  { id: 2, weekTimes: 5, bonus: { smoney: 30, ...item(ItemId.STAR, 10) } },
  { id: 3, weekTimes: 10, bonus: { money: 2000, ...item(ItemId.JING_CUI, 20) } },
  { id: 4, weekTimes: 15, bonus: { smoney: 100, ...item(ItemId.EXP_CARD3, 1) } },
  { id: 5, weekTimes: 20, bonus: item(ItemId.STONE, 1) },
])
