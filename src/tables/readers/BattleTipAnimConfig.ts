import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** An animated announcement. */
export class BattleTipAnimTypeData extends rowOf<'battleTipAnim'>() {
  /** 0: at the top, by priority; 1: in the middle, as they come. */
  pos!: number
  /** Lower ones first; none: that side doesn't see it. */
  humanPriority!: number | undefined
  ghostPriority!: number | undefined
  /** ms, while no other one waits. */
  duration = 2000
}

export class BattleTipAnimConfig extends BaseConfig<BattleTipAnimTypeData> {
  declare static readonly inst: BattleTipAnimConfig
  protected readonly typeDataClass = BattleTipAnimTypeData
}

registerTable('battleTipAnim', BattleTipAnimConfig)
