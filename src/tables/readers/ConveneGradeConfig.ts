import { GameModeID } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { derived, groupBy } from '#tables/derived'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The bands of stars, `minID` to `maxID`, that a player of the big grade `id` may call teammates from. */
export class ConveneGradeTypeData extends rowOf<'conveneGrade'>() {
  modeID!: GameModeID
}

export class ConveneGradeConfig extends BaseConfig<ConveneGradeTypeData> {
  declare static readonly inst: ConveneGradeConfig
  protected readonly typeDataClass = ConveneGradeTypeData

  private readonly byMode = derived((rows: readonly ConveneGradeTypeData[]) => groupBy(rows, (row) => row.modeID))

  /** Every mode but the free one has the grades of the ranked mode. */
  getGradeListByModeID(mode: GameModeID): readonly ConveneGradeTypeData[] {
    return this.byMode(this.dicList).get(mode === GameModeID.free ? mode : GameModeID.match5v1) ?? []
  }

  /** The last one for a grade that has none. */
  getGradeTypeData(id: number, mode: GameModeID): ConveneGradeTypeData | null {
    const grades = this.getGradeListByModeID(mode)
    return grades.find((row) => row.id === id) ?? grades.at(-1) ?? null
  }
}

registerTable('conveneGrade', ConveneGradeConfig)
