import { ItemId } from '#common/define/Enums'
import { exchange } from './pass_check_exchange'

export default exchange('pass_check_exchange_1', [
  ['高级经验书', ItemId.EXP_CARD3, 12, 12, true],
  ['双倍经验卡', ItemId.DOUBLE_EXP_COUNT, 8, 6, true],
  ['寻宝券', ItemId.TREASURE_TICKET, 25, 3],
  ['开箱券', ItemId.BOX_TICKET, 5, 5],
  ['初级经验书', ItemId.EXP_CARD, 1, 0],
])
