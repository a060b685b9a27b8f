/*
 * Builds the exchange shops of the pass, where goods are paid for with PASS_CHECK_QUAN. The goods
 * are short tuples, which exchange expands into full rows for this table and for the second one.
 */
import { ItemId } from '#common/define/Enums'
import { sample } from '#content/tables/sample'
import items from './item'

type Goods = [item: ItemId, cost: number, limit: number, advance?: boolean]

const GOODS: Goods[] = [
  [ItemId.TREASURE_TICKET, 20, 5, true],
  [ItemId.EXP_CARD3, 15, 10, true],
  [ItemId.BOX_TICKET, 5, 3],
  [ItemId.DOUBLE_EXP_COUNT, 8, 5],
  [ItemId.EXP_CARD2, 4, 20],
  [ItemId.TRAINING_GYM_TICKET, 3, 10],
  [ItemId.TRAINING_GYM_SPEED_UP, 2, 10],
  [ItemId.RENAME_CARD, 30, 1],
  [ItemId.EXP_CARD, 1, 0],
]

/**
 * An item without a row in the item table gets the text "undefined" as its name instead of an
 * error.
 */
const nameOf = (item: ItemId) => String(items.rows.find(({ id }) => id === item)?.name)

/**
 * id and order both come from the place in the list, so goods inserted in the middle renumber
 * those after them.
 */
export const exchange = (table: 'pass_check_exchange' | 'pass_check_exchange_1', goods: readonly Goods[]) =>
  sample(
    table,
    goods.map(([exchangeItemId, exchangeCostAmount, exchangeLimitAmount, advance], i) => ({
      id: i + 1,
      order: i + 1,
      name: nameOf(exchangeItemId),
      advance,
      isBatch: true,
      exchangeLimitAmount,
      exchangeItemId,
      exchangeItemAmount: 1,
      exchangeCostItemId: ItemId.PASS_CHECK_QUAN,
      exchangeCostAmount,
    })),
    { item: (row) => [row.exchangeItemId] },
  )

export default exchange('pass_check_exchange', GOODS)
