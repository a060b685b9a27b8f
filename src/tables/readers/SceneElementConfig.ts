import { BaseConfig } from '#tables/BaseConfig'
import { settingsOf } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import type { ScriptRef } from '#tables/ScriptRef'

const EVERY_MAP = 0

const misc = settingsOf('misc')
const serverMisc = settingsOf('serverMisc')

/** Something that stands on a map: a lamp, a coffin, a door, water. */
export class SceneElementTypeData extends rowOf<'sceneElement'>() {
  /** The sub-type of its entity. */
  type!: number
  /** The server may send another position. */
  pos!: [x: number, y: number] | null
  clientScripts!: ScriptRef[] | null
  triggerDistance = 0
  /** The size of the obstacle around its center. */
  collider!: [width: number, height: number] | null
  enterCreate = 0

  /** The candle whose flame a coffin follows. */
  @serverMisc.value(0) readonly candleId!: number
  @misc.isOne(false) readonly waterSound!: boolean
  /** For the time in which a hero uses it: the sounds at the start and the end, and the kind of progress bar. */
  @misc.value() readonly startSound!: number | undefined
  @misc.value() readonly overSound!: number | undefined
  @misc.value() readonly handleType!: number | undefined
  @misc.value(0) readonly clearStatusProType!: number
  @misc.value(0) readonly fiveElemId!: number
}

export class SceneElementConfig extends BaseConfig<SceneElementTypeData> {
  declare static readonly inst: SceneElementConfig
  protected readonly typeDataClass = SceneElementTypeData

  getSceneElementsByMap(mapId: number): SceneElementTypeData[] {
    return Object.values(this.dic).filter((row) => row.mapId === EVERY_MAP || row.mapId === mapId)
  }
}

registerTable('sceneElement', SceneElementConfig)
