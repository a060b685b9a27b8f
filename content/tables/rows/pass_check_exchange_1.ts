/*
 * Fills the second exchange shop with its own prices and limits through the shared exchange
 * builder.
 */
import { ItemId } from '#common/define/Enums'
import { exchange } from './pass_check_exchange'

export default exchange('pass_check_exchange_1', [
  [ItemId.EXP_CARD3, 12, 12, true],
  [ItemId.DOUBLE_EXP_COUNT, 8, 6, true],
  [ItemId.TREASURE_TICKET, 25, 3],
  [ItemId.BOX_TICKET, 5, 5],
  [ItemId.EXP_CARD, 1, 0],
])
