import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Which extra bonuses equipment of one kind can have. */
export class ItemEntryGroupTypeData extends rowOf<'itemEntryGroup'>() {
  /** Roles that count as having one. */
  closeList!: number[] | null
}

export class ItemEntryGroupConfig extends BaseConfig<ItemEntryGroupTypeData> {
  declare static readonly inst: ItemEntryGroupConfig
  protected readonly typeDataClass = ItemEntryGroupTypeData
}

registerTable('itemEntryGroup', ItemEntryGroupConfig)
