import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** An item that a box of a battle may hold. */
export class BattleItemBoxDropTypeData extends rowOf<'battleItemBoxDrop'>() {}

export class BattleItemBoxDropConfig extends BaseConfig<BattleItemBoxDropTypeData> {
  declare static readonly inst: BattleItemBoxDropConfig
  protected readonly typeDataClass = BattleItemBoxDropTypeData
}

registerTable('battleItemBoxDrop', BattleItemBoxDropConfig)
