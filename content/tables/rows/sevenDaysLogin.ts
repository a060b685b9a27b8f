import { ItemId } from '#common/define/enums/ItemId'
import { sample } from '../sample'

const rewards = [ItemId.MONEY, 5101, ItemId.EXP_CARD2, ItemId.SMONEY, ItemId.BOX_TICKET, 5102, ItemId.EXP_CARD3, 30_301]

export default sample(
  'sevenDaysLogin',
  rewards.map((tipsItemId, i) => ({ id: i + 1, tipsItemId })),
  { item: (row) => [row.tipsItemId] },
)
