import { ItemId } from '#common/define/Enums'
import { sample } from '../sample'

/** The second reward has to be the star coins, because the window counts that one. */
const bonus = { money: 200, moneyOrder: 1, itemList: [{ id: ItemId.STAR, amount: 10, order: 2 }] }

export default sample('treasureShop', [{ id: 1, name: '铜钱袋', price: { emoney: 10 }, bonus }])
