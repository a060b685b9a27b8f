/** Equipment at large. */
import { ItemType } from '#common/define/Enums'
import { rowsOf } from '#content/tables/rowsOf'
import type { Picture } from '#content/ui/kit/Book'
import { equipmentShapes } from '#content/ui/kit/equipment'
import { sign } from '#content/ui/kit/signs'

const SIDE = 168

/** All are equally wide, because screens show them in their own size; `sign` draws busts, coupons and books larger than it is told. */
function large(icon: string): Picture {
  const picture = sign(icon, SIDE)
  return picture.w > SIDE ? sign(icon, Math.round(SIDE ** 2 / picture.w)) : picture
}

const equipment = rowsOf('item').filter(({ type }) => type === ItemType.EQUIP)

const others = rowsOf('item').filter(({ icon, type }) => icon && type !== ItemType.EQUIP)

export default {
  ...equipmentShapes(SIDE),
  ...Object.fromEntries(others.map(({ icon }) => [icon, large(icon)])),
  // The sign on a piece of equipment, which lies on one of the shapes above.
  ...Object.fromEntries(equipment.map(({ icon }) => [`${icon}_e`, sign(icon, 80)])),
}
