import { EquipType, RoleType } from '#common/define/Enums'
import { DropCell } from '#modules/BuyGiftBag/DropCell'
import type { ItemTypeData } from '#tables/readers/ItemConfig'

const OF_GHOSTS: readonly number[] = [EquipType.GHOST_BASE, EquipType.GHOST_SKILL]

export class UiEquipsListItem extends DropCell {
  protected campOf({ subType }: ItemTypeData): number {
    return OF_GHOSTS.includes(subType) ? RoleType.GHOST : RoleType.HUMAN
  }
}
