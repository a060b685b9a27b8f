import type { GameModeID } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A step of what a role has to do in a battle: `taskCnt` times. */
export class BattleTaskTypeData extends rowOf<'battleTask'>() {
  modes: GameModeID[] | null = []
}

export class BattleTaskConfig extends BaseConfig<BattleTaskTypeData> {
  declare static readonly inst: BattleTaskConfig
  protected readonly typeDataClass = BattleTaskTypeData
}

registerTable('battleTask', BattleTaskConfig)
