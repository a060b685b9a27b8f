import type { TrainingCampTaskProgressStyle } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A task of the training camp. */
export class TrainingCampTaskTypeData extends rowOf<'trainingCampTask'>() {
  /** `result` is the goal; the others serve the text. */
  condition!: { result: number } & Record<string, number | string>
  progressStyle!: TrainingCampTaskProgressStyle
  bonus!: { itemList: { id: number; amount: number }[] }

  /** `desc` names each value of the condition once, after a "%". */
  get filledDesc(): string {
    return Object.entries(this.condition ?? {}).reduce((text, [name, value]) => text.replace(`%${name}`, () => String(value)), this.desc)
  }
}

export class TrainingCampTaskConfig extends BaseConfig<TrainingCampTaskTypeData> {
  declare static readonly inst: TrainingCampTaskConfig
  protected readonly typeDataClass = TrainingCampTaskTypeData

  getAllAvaliableTask(): readonly TrainingCampTaskTypeData[] {
    return this.dicList
  }
}

registerTable('trainingCampTask', TrainingCampTaskConfig)
