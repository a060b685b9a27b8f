/*
 * Lists the prizes of the stone exchange, each with an amount.
 */
import { ItemId } from '#common/define/Enums'
import { frame, goods, role, skin } from '../prizes'
import { sample } from '../sample'

/**
 * Every prize is tied to the same stone item, and ids count from 1 in the order of the list.
 */
export default sample(
  'treasureExchange',
  [
    { ...role(115, '云汐'), amount: 2 },
    { ...skin(30102, '青磷'), amount: 2 },
    { ...frame(102, '灯会头像框'), amount: 1 },
    { ...goods('青玉×800', 4, 'smoney', { smoney: 800 }), amount: 1 },
    { ...goods('高级经验书×5', 4, 'bookHigh', { itemList: [{ id: ItemId.EXP_CARD3, amount: 5 }] }), amount: 1 },
  ].map((row, i) => ({ ...row, id: i + 1, itemID: ItemId.STONE })),
)
