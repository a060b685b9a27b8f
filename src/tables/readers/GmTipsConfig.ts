/*
 * Picks from the table `gmTips` the texts of the reasons that belong to one `GmType`.
 */
import type { GmType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A reason that game managers give for a measure. */
export class GmTipsTypeData extends rowOf<'gmTips'>() {
  id = 0
  /** `GmType` */
  type = 0
}

export class GmTipsConfig extends BaseConfig<GmTipsTypeData> {
  declare static readonly inst: GmTipsConfig
  protected readonly typeDataClass = GmTipsTypeData

  getListReasonByType(type: GmType): string[] {
    // The texts keep the order of `dicList`; a type without rows gives an empty list, not null.
    return this.dicList.filter((row) => row.type === type).map((row) => row.content)
  }
}

registerTable('gmTips', GmTipsConfig)
