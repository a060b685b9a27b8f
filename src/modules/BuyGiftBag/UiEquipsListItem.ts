/*
 * Shows a piece of equipment in a bag and marks its camp by subtype.
 */
import { EquipType, RoleType } from '#common/define/Enums'
import { DropCell } from '#modules/BuyGiftBag/DropCell'
import type { ItemTypeData } from '#tables/readers/ItemConfig'

const GHOST_EQUIP_TYPES: readonly number[] = [EquipType.GHOST_BASE, EquipType.GHOST_SKILL]

export class UiEquipsListItem extends DropCell {
  protected campOf({ subType }: ItemTypeData): number {
    // A subtype outside the ghost list counts as human, also an unknown one.
    return GHOST_EQUIP_TYPES.includes(subType) ? RoleType.GHOST : RoleType.HUMAN
  }
}
