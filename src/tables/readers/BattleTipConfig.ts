/*
 * Looks up chat phrases in the loaded rows, either all of one type in order of id or a single one
 * by its exact text.
 */
import type { QuickBarrageType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A ready-made phrase of the battle's chat. */
export class BattleTipTypeData extends rowOf<'battleTip'>() {
  type!: QuickBarrageType
}

export class BattleTipConfig extends BaseConfig<BattleTipTypeData> {
  declare static readonly inst: BattleTipConfig
  protected readonly typeDataClass = BattleTipTypeData

  getListByType(type: QuickBarrageType): BattleTipTypeData[] {
    // `filter` returns a new array, so sorting it leaves the order of `dicList` alone.
    return this.dicList.filter((row) => row.type === type).sort((a, b) => a.id - b.id)
  }

  getByContent(content: string): BattleTipTypeData | null {
    // With duplicate texts the first row wins.
    return this.dicList.find((row) => row.content === content) ?? null
  }
}

registerTable('battleTip', BattleTipConfig)
