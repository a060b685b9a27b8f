import { BaseConfig } from '#tables/BaseConfig'
import type { DivDesc } from '#tables/readers/ItemConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** An extra bonus that a piece of equipment can have for one role. */
export class ItemEntryTypeData extends rowOf<'itemEntry'>() {
  divDesc!: DivDesc | null
}

export class ItemEntryConfig extends BaseConfig<ItemEntryTypeData> {
  declare static readonly inst: ItemEntryConfig
  protected readonly typeDataClass = ItemEntryTypeData
}

registerTable('itemEntry', ItemEntryConfig)
