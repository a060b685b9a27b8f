import { BaseConfig } from '#tables/BaseConfig'
import { derived, indexBy } from '#tables/derived'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

const HUMAN_TUTORIAL = 1

/** What the server would say in a battle that the client plays by itself; `id` is a route or an event, "_" and a number. */
export class GuideClientBattleTypeData extends rowOf<'guideClientBattle'>() {
  /** 2: the ghost's tutorial. */
  guideType = HUMAN_TUTORIAL
}

export class GuideClientBattleConfig extends BaseConfig<GuideClientBattleTypeData> {
  declare static readonly inst: GuideClientBattleConfig
  protected readonly typeDataClass = GuideClientBattleTypeData

  private readonly byIdAndType = derived((rows: readonly GuideClientBattleTypeData[]) =>
    indexBy(
      rows.filter((row) => row.id),
      (row) => `${row.id}&${row.guideType}`,
    ),
  )

  getTypeDataEx(id: string, guideType = HUMAN_TUTORIAL): GuideClientBattleTypeData | null {
    return this.byIdAndType(this.dicList).get(`${id}&${guideType}`) ?? null
  }
}

registerTable('guideClientBattle', GuideClientBattleConfig)
