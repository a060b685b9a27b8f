import { ItemSubType } from '#common/define/enums/items'
import { sample } from '../sample'

export default sample('equipSlotHuman', [
  { id: 1, roleLevel: 1, subType: ItemSubType.Dao },
  { id: 2, roleLevel: 5, subType: ItemSubType.Dao },
  { id: 3, roleLevel: 10, subType: ItemSubType.Dao },
  { id: 4, roleLevel: 15, subType: ItemSubType.ShuFive },
  { id: 5, roleLevel: 25, subType: ItemSubType.ShuFive },
])
