import { BaseConfig } from '#tables/BaseConfig'
import { derived, derivedFor, groupBy, indexBy } from '#tables/derived'
import { listOf } from '#tables/listOf'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

type Rows = readonly AreaSoundTypeData[]

const EVERY_MAP = 0

/** Steps of one shape of body on the ground `type`; 0: the skin's own sound. */
export class AreaSoundTypeData extends rowOf<'areaSound'>() {
  id = 0
  walkSoundId = 0
  runSoundId = 0
  /** Crawling. */
  floorSoundId = 0
  mapList: number[] | null = [EVERY_MAP]
}

export class AreaSoundConfig extends BaseConfig<AreaSoundTypeData> {
  declare static readonly inst: AreaSoundConfig
  protected readonly typeDataClass = AreaSoundTypeData

  /** A map in a map, because this is read every frame, and a joined key would make a new text each time. */
  private readonly byGround = derived((rows: Rows) => {
    const grounds = [...groupBy(rows, (row) => row.type)]
    return new Map(grounds.map(([type, sounds]) => [type, indexBy(sounds, (row) => row.roleShapeType)]))
  })

  private readonly byMap = derivedFor((_rows: Rows, mapId: number) =>
    Object.values(this.dic).filter((row) => listOf(row.mapList).some((id) => id === EVERY_MAP || id === mapId)),
  )

  getTypeDataEx(type: number, roleShapeType: number): AreaSoundTypeData | null {
    return this.byGround(this.dicList).get(type)?.get(roleShapeType) ?? null
  }

  getTypeDataListByMapId(mapId: number): Rows {
    return this.byMap(this.dicList, mapId)
  }
}

registerTable('areaSound', AreaSoundConfig)
