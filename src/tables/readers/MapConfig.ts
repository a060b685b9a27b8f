import { BaseConfig } from '#tables/BaseConfig'
import { settingsOf } from '#tables/getters'
import { listOf } from '#tables/listOf'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

const misc = settingsOf('misc')

/** The place of a battle. */
export class MapTypeData extends rowOf<'map'>() {
  /** The map's folder in the bundle "map". */
  dir!: string
  normalMapdir = ''
  dropGroupId = 0
  /** UI packages that battles on it load. */
  battlePlug!: string[] | null
  /** "itemUse1", "itemUse2": the items that a human's first and second game explain. */
  misc!: Record<string, unknown> | null
  /** `base`: the map's extent in battle units. */
  mapSizeData!: { base: { width: number; height: number } } | null
  powerRule!: { startPower: number } | null
  /** Seconds left at which the clock changes its look, ascending. */
  proTimes!: number[] | null
  sound_scene!: { id: number; weight?: number }[] | null
  /** Seconds between two of those. */
  soundRandomTime!: [min: number, max: number] | null

  @misc.filled('map') readonly tmxName!: string
  /** The last round of the poison fog. */
  @misc.value(0) readonly maxRound!: number
  /** Skins to disguise oneself with. */
  @misc.list([]) readonly moyuSkinList!: readonly number[]
  @misc.isOne(false) readonly oxygenProgress!: boolean
  /** When the hunt begins, ms. */
  @misc.value(0) readonly prepareTime!: number

  /** Background sounds, of which one is picked at random. Each is listed as often as its weight says. */
  get sceneSoundList(): number[] {
    return listOf(this.sound_scene).flatMap(({ id, weight = 0 }) => Array.from({ length: weight }, () => id))
  }
}

export class MapConfig extends BaseConfig<MapTypeData> {
  declare static readonly inst: MapConfig
  protected readonly typeDataClass = MapTypeData
}

registerTable('map', MapConfig)
