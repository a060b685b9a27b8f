/*
 * Fills the ghosts' equipment slots through the same `slotRows` as the humans', with the item
 * kinds `Gui` and `ShuJudge`.
 */
import { ItemSubType } from '#common/define/Enums'
import { slotRows } from '../equipSlots'
import { sample } from '../sample'

export default sample('equipSlotGhost', slotRows(ItemSubType.Gui, ItemSubType.ShuJudge))
