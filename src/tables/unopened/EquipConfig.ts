/*
 * Serves equipment rows straight from the item table: by id, as a whole list, or grouped by
 * subtype.
 */
import type { ItemSubType } from '#common/define/Enums'
import { derived, groupBy } from '#tables/derived'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'

const bySubType = derived((rows: readonly ItemTypeData[]) => groupBy(rows, (row) => row.subType))

/** The equipment among the items. */
export const EquipConfig = {
  getEquipTypeData(id: number): ItemTypeData | null {
    return ItemConfig.inst.getTypeData(id)
  },

  getEquipArr(): readonly ItemTypeData[] {
    return ItemConfig.inst.getAllEquips()
  },

  getEquipListByType(subType: ItemSubType): readonly ItemTypeData[] {
    // A subtype without equipment gives an empty list, so callers can loop without a check for
    // undefined.
    return bySubType(ItemConfig.inst.getAllEquips()).get(subType) ?? []
  },
}
