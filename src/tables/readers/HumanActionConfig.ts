import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

interface LongAction {
  startActionId: number
  loopActionId: number
  endActionId: number
}

/** The animations of a human's skin, as rows of the table "roleAction"; 0: none. */
export class HumanActionTypeData extends rowOf<'humanAction'>() {
  appearAni = 0
  rescueData!: LongAction | null
  openCofferData!: LongAction | null
}

export class HumanActionConfig extends BaseConfig<HumanActionTypeData> {
  declare static readonly inst: HumanActionConfig
  protected readonly typeDataClass = HumanActionTypeData
}

registerTable('humanAction', HumanActionConfig)
