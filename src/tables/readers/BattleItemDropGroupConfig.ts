/*
 * Makes the rows of `battleItemDropGroup` available through the lookups inherited from
 * `BaseConfig`, and narrows the type of one column.
 */
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** What the boxes of a map may hold. */
export class BattleItemDropGroupTypeData extends rowOf<'battleItemDropGroup'>() {
  /**
   * Each group has at least its drop id, in first place; the whole column may be null.
   */
  mayDropGroups!: [dropId: number, ...rest: number[]][] | null
}

export class BattleItemDropGroupConfig extends BaseConfig<BattleItemDropGroupTypeData> {
  declare static readonly inst: BattleItemDropGroupConfig
  protected readonly typeDataClass = BattleItemDropGroupTypeData
}

registerTable('battleItemDropGroup', BattleItemDropGroupConfig)
