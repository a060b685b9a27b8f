import type { BattleTaskTypeData } from '#tables/readers/BattleTaskConfig'
import { BattleTaskConfig } from '#tables/readers/BattleTaskConfig'

/** How far a player is with one of his tasks in the battle. */
export class BattleTaskInfo {
  readonly typeData: BattleTaskTypeData | null
  cnt = 0

  constructor(readonly taskId: number) {
    this.typeData = BattleTaskConfig.inst.getTypeData(taskId)
  }
}
