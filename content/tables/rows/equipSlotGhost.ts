import { ItemSubType } from '#common/define/enums/items'
import { slotRows } from '../equipSlots'
import { sample } from '../sample'

export default sample('equipSlotGhost', slotRows(ItemSubType.Gui, ItemSubType.ShuJudge))
