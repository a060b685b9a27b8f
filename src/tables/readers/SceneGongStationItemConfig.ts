/*
 * Registers the table of altar offerings under its name; rows and config add nothing of their own,
 * so look-ups work just as `BaseConfig` defines them.
 */
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** An offering on the altar. */
export class SceneGongStationItemTypeData extends rowOf<'sceneGongStationItem'>() {}

export class SceneGongStationItemConfig extends BaseConfig<SceneGongStationItemTypeData> {
  declare static readonly inst: SceneGongStationItemConfig
  protected readonly typeDataClass = SceneGongStationItemTypeData
}

registerTable('sceneGongStationItem', SceneGongStationItemConfig)
