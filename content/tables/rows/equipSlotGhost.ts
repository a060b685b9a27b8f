import { ItemSubType } from '#common/define/enums/items'
import { sample } from '../sample'

export default sample('equipSlotGhost', [
  { id: 1, roleLevel: 1, subType: ItemSubType.Gui },
  { id: 2, roleLevel: 5, subType: ItemSubType.Gui },
  { id: 3, roleLevel: 10, subType: ItemSubType.Gui },
  { id: 4, roleLevel: 15, subType: ItemSubType.ShuJudge },
  { id: 5, roleLevel: 25, subType: ItemSubType.ShuJudge },
])
