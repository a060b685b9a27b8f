import { ItemId } from '#common/define/Enums'
import { sample } from '#content/tables/sample'

type Goods = [name: string, item: ItemId, cost: number, limit: number, advance?: boolean]

const GOODS: Goods[] = [
  ['寻宝券', ItemId.TREASURE_TICKET, 20, 5, true],
  ['高级经验书', ItemId.EXP_CARD3, 15, 10, true],
  ['开箱券', ItemId.BOX_TICKET, 5, 3],
  ['双倍经验卡', ItemId.DOUBLE_EXP_COUNT, 8, 5],
  ['中级经验书', ItemId.EXP_CARD2, 4, 20],
  ['初级经验书', ItemId.EXP_CARD, 1, 0],
]

export const exchange = (table: 'pass_check_exchange' | 'pass_check_exchange_1', goods: readonly Goods[]) =>
  sample(
    table,
    goods.map(([name, exchangeItemId, exchangeCostAmount, exchangeLimitAmount, advance], i) => ({
      ...{ id: i + 1, order: i + 1, name, advance, isBatch: true, exchangeLimitAmount },
      ...{ exchangeItemId, exchangeItemAmount: 1, exchangeCostItemId: ItemId.PASS_CHECK_QUAN, exchangeCostAmount },
    })),
    { item: (row) => [row.exchangeItemId] },
  )

export default exchange('pass_check_exchange', GOODS)
