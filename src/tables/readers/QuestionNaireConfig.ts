import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A question of the survey `questionType`. The first row of survey n, "config_n", has its reward. */
export class QuestionNaireTypeData extends rowOf<'questionNaire'>() {
  /** 1: choose from `option`; 2: write freely. */
  type!: number
  option!: string[] | undefined
}

export class QuestionNaireConfig extends BaseConfig<QuestionNaireTypeData> {
  declare static readonly inst: QuestionNaireConfig
  protected readonly typeDataClass = QuestionNaireTypeData

  getQuesNaireList(survey: number): QuestionNaireTypeData[] {
    return this.dicList.filter((row) => row.questionType === survey)
  }

  getQuesBonus(survey: number): object | undefined {
    return this.getTypeData(`config_${survey}`)?.args?.bonus
  }
}

registerTable('questionNaire', QuestionNaireConfig)
