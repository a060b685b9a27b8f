/*
 * Fills the humans' equipment slots through the same `slotRows` as the ghosts', with the item
 * kinds `Dao` and `ShuFive`.
 */
import { ItemSubType } from '#common/define/Enums'
import { slotRows } from '../equipSlots'
import { sample } from '../sample'

export default sample('equipSlotHuman', slotRows(ItemSubType.Dao, ItemSubType.ShuFive))
