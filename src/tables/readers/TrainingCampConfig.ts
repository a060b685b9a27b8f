import { BaseConfig } from '#tables/BaseConfig'
import { getter } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

const number = getter<TrainingCampConfig>((config, name) => config.getTypeData(name)?.v_number)

/** One constant of the training camp. */
export class TrainingCampTypeData extends rowOf<'trainingCamp'>() {}

export class TrainingCampConfig extends BaseConfig<TrainingCampTypeData> {
  declare static readonly inst: TrainingCampConfig
  protected readonly typeDataClass = TrainingCampTypeData

  /** How many times faster a training runs. */
  @number readonly itemSpeedUpValue!: number
  @number readonly vipSpeedUpValue!: number
  /** The camp opens to players who have had this many stars in the free mode. */
  @number readonly openStar!: number

  /** For `TableFormula`: the price of new line-ups, of the seconds until they are free. */
  get refreshScript(): string[] {
    return this.getTypeData('refreshScript')?.v_list
  }
}

registerTable('trainingCamp', TrainingCampConfig)
