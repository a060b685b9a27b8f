import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A title for one battle; "{cnt}" in its texts stands for the count. */
export class BattleTitleTypeData extends rowOf<'battleTitle'>() {
  /** The lower, the more it is worth. */
  order!: number
}

export class BattleTitleConfig extends BaseConfig<BattleTitleTypeData> {
  declare static readonly inst: BattleTitleConfig
  protected readonly typeDataClass = BattleTitleTypeData

  getMostValuableTitle(titles: readonly { id: number }[] | null | undefined): BattleTitleTypeData | null {
    const rows = (titles ?? []).map(({ id }) => this.getTypeData(id)).filter((row) => row !== null)
    return rows.sort((a, b) => a.order - b.order)[0] ?? null
  }
}

registerTable('battleTitle', BattleTitleConfig)
