/*
 * Lists the items of gift messages, with weights that fall by one per place, from 10 for the first
 * to 4 for the seventh.
 */
import { ItemId } from '#common/define/Enums'
import { sample } from '../sample'

const gifts = [801, 811, ItemId.EXP_CARD, ItemId.EXP_CARD2, ItemId.BOX_TICKET, ItemId.TRAINING_GYM_TICKET, ItemId.DOUBLE_EXP_COUNT]

export default sample(
  'leaveMessageGift',
  gifts.map((itemID, i) => ({ id: i + 1, itemID, weight: 10 - i })),
  { item: (row) => [row.itemID] },
)
