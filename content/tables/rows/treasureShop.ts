import { ItemId } from '#common/define/enums/ItemId'
import { sample } from '../sample'

/** The window counts the second reward as the star coins. */
const bonus = { money: 200, moneyOrder: 1, itemList: [{ id: ItemId.STAR, amount: 10, order: 2 }] }

export default sample('treasureShop', [{ id: 1, name: '铜钱袋', price: { emoney: 10 }, bonus }])
