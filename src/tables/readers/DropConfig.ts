/*
 * Reads what bags can hold and turns a list of bags into the distinct items they may yield. Counts
 * and weights play no part in that; the item rows come from `ItemConfig`.
 */
import { BaseConfig } from '#tables/BaseConfig'
import { listOf } from '#tables/listOf'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Where the values stand in an entry of `dropItems`. */
export const DropItemsFormat = { itemID: 0, nums: 1, weight: 2 } as const

/** What a bag can hold. */
export class DropTypeData extends rowOf<'drop'>() {
  dropItems!: [itemID: number, nums: number, weight: number][] | null
}

export class DropConfig extends BaseConfig<DropTypeData> {
  declare static readonly inst: DropConfig
  protected readonly typeDataClass = DropTypeData

  /** Each item once. */
  getItemsByIDList(dropIDs: readonly number[]): ItemTypeData[] {
    const items = dropIDs.flatMap((id) => listOf(this.getTypeData(id)?.dropItems)).map((entry) => entry[DropItemsFormat.itemID])
    // Duplicates go while these are still ids, and the order of first appearance stays: bags with
    // 5, 7 and 7, 9 give the rows of 5, 7 and 9. Ids without an item row are left out.
    return [...new Set(items)].map((id) => ItemConfig.inst.getTypeData(id)).filter((row) => row !== null)
  }
}

registerTable('drop', DropConfig)
