import { BaseConfig } from '#tables/BaseConfig'
import { BaseCustomizeTypeData } from '#tables/BaseCustomizeTypeData'
import { settingsOf } from '#tables/getters'
import { registerTable } from '#tables/registry'

const misc = settingsOf('misc')

/** How an item looks when it is used in a battle. */
export class ItemFxTypeData extends BaseCustomizeTypeData {
  /** The item that looks so. */
  subId!: number
  misc!: object | null

  @misc.value(0) readonly roleSkinId!: number
}

export class ItemFxConfig extends BaseConfig<ItemFxTypeData> {
  declare static readonly inst: ItemFxConfig
  protected readonly typeDataClass = ItemFxTypeData

  getByItemSubId(id: number): ItemFxTypeData[] {
    return this.dicList.filter((row) => row.subId === id)
  }
}

registerTable('itemFx', ItemFxConfig)
