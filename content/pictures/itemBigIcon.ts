/** Equipment at large. */
import { ItemType } from '#common/define/Enums'
import { rowsOf } from '#content/tables/rowsOf'
import { equipmentShapes } from '#content/ui/kit/equipment'
import { sign } from '#content/ui/kit/signs'

const equipment = rowsOf('item').filter(({ type }) => type === ItemType.EQUIP)

const others = rowsOf('item').filter(({ icon, type }) => icon && type !== ItemType.EQUIP)

export default {
  ...equipmentShapes(168),
  ...Object.fromEntries(others.map(({ icon }) => [icon, sign(icon, 168)])),
  ...Object.fromEntries(equipment.map(({ icon }) => [`${icon}_e`, sign(icon, 80)])),
}
