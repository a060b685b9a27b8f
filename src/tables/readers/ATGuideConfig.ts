import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A step of a trial battle. Rows 1 to 4 belong to no task: they hold the trial's rewards, sounds and the wait before giving up. */
export class ATGuideTypeData extends rowOf<'ATGuide'>() {
  id = 0
  /** Kind of the step, which decides what `param` holds. */
  typeFun!: string
  /** Not 0: the server is told when the step ends. */
  staticsID = 0
}

export class ATGuideConfig extends BaseConfig<ATGuideTypeData> {
  declare static readonly inst: ATGuideConfig
  protected readonly typeDataClass = ATGuideTypeData

  /** Returns a new list, because the trial removes its steps. */
  getGuideListByScenario(taskId: number | string): ATGuideTypeData[] {
    return this.dicList.filter((row) => row.atTaskId && row.atTaskId === Number(taskId)).sort((a, b) => a.id - b.id)
  }
}

registerTable('ATGuide', ATGuideConfig)
