import { BaseConfig } from '#tables/BaseConfig'
import { settingsOf } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

const misc = settingsOf('misc')

/** A kind of box in a battle. */
export class BattleBoxTypeData extends rowOf<'battleBox'>() {
  /** The type of its entity. */
  type!: number
  /** The effect that shows it. */
  skinId = 0
  /** 0: one player at a time may open it. */
  openType = 0
  /** How often a coffer has to be opened until it is fully open. */
  openCount!: number

  @misc.number(0) readonly guideHand!: number
}

export class BattleBoxConfig extends BaseConfig<BattleBoxTypeData> {
  declare static readonly inst: BattleBoxConfig
  protected readonly typeDataClass = BattleBoxTypeData
}

registerTable('battleBox', BattleBoxConfig)
