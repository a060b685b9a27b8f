import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Lines of commentary for each situation, as `{ word, director, wordAndDirector }`. Only row 1 is read. */
export class GymCommTipsTypeData extends rowOf<'gymCommTips'>() {
  id = 0
}

export class GymCommTips extends BaseConfig<GymCommTipsTypeData> {
  declare static readonly inst: GymCommTips
  protected readonly typeDataClass = GymCommTipsTypeData
}

registerTable('gymCommTips', GymCommTips)
