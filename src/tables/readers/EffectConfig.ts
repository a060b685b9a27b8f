import { BaseConfig } from '#tables/BaseConfig'
import { derived, derivedFor, groupByEach } from '#tables/derived'
import { settingsOf } from '#tables/getters'
import { listOf } from '#tables/listOf'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import type { ScriptRef } from '#tables/ScriptRef'

const EVERY_MAP = 0

const misc = settingsOf('misc')
const effectOwner = settingsOf('effectOwner')

/** A visible effect in a battle: a skeleton or particles, with sounds and light. Times are ms, distances scene units. */
export class EffectTypeData extends rowOf<'effect', 'className' | 'shaderName'>() {
  bundleName = ''
  /** The effect's default position, and animations of which one is picked in place of `animation`. */
  param!: { posX?: number; posY?: number; offsetX?: number; offsetY?: number; ranAni?: string[] } | null
  /** The scene layer. */
  topside = 3
  /** 1: it follows its source. */
  posType!: number
  backGroundPlay = 0
  scripts!: ScriptRef[] | null
  /** 0 stands for every map. */
  preloadMapList!: number[] | null
  private skinClass = ''
  private material = ''

  @effectOwner.filled(0, 'roleId') readonly ownerRoleId!: number
  @effectOwner.filled(0, 'itemId') readonly ownerItemId!: number
  @misc.isOne(false) readonly isSkinScale!: boolean
  @misc.flag(false) readonly addInBg!: boolean
  /** 1: the training gym plays `effectInGym` when it is removed. */
  @misc.value(0) readonly gymEffectFlowType!: number

  // --- how long it lasts, and what follows
  delay = 0
  /** 0: no limit. */
  removeTime = 0
  /** How often it is played; 0: it shows only its first frame; below 0: it repeats until it is removed. */
  loop = 0
  /** Effects that are played with it, and after it. */
  synId!: number
  nextId!: number
  /** Whether the effects `synId` and `nextId` have the same source as this one. Otherwise this one is their source. */
  @misc.flag(true) readonly syncFlowParent!: boolean
  @misc.flag(true) readonly nextFlowParent!: boolean
  @misc.value() readonly loopData!: [start: number, end: number, times?: number] | undefined
  @misc.value(-1) readonly gotoEndTime!: number
  @misc.isPresent() readonly completeNoRemove!: boolean
  @misc.flag(true) readonly roleDieRemove!: boolean

  // --- what it takes from its source
  @misc.isAbsent('follow_visible') readonly follwVisible!: boolean
  @misc.isAbsent('follow_alpha') readonly flowAlpha!: boolean
  @misc.isAbsent('follow_angle') readonly flowAngle!: boolean
  @misc.flag(false, 'need_angle') readonly needAngle!: boolean
  @misc.number(0, 'flow_delay') readonly flowDelay!: number
  @misc.number(0, 'flow_show_type') readonly flowShowType!: number
  @misc.isOne(false) readonly followInfloorHide!: boolean
  @misc.isPresent() readonly ignoreStateVisible!: boolean

  // --- who sees it
  /** 0 all, 1 its owner, 2 the ghost, 3 humans, 4 its owner's side, 5 the others. */
  showType = 0
  grassVisible = 0
  /** The effect is visible when this circle is, or the rectangle from `leftPos`. */
  viewRadius = 0
  leftPos!: [x: number, y: number] | null
  viewPivot!: [x: number, y: number] | null
  viewWidth = 0
  viewHeight = 0
  @misc.value(0) readonly boundsRadius!: number
  @misc.isPresent() readonly ignoreLostView!: boolean
  @misc.isPresent() readonly ignoreViewVisible!: boolean
  @misc.number(-1) readonly viewDeep!: number
  @misc.number(-1) readonly viewDisableRoleType!: number
  @misc.number(-1) readonly useViewByCamp!: number
  @misc.flag(false, 'viewDisableUser') private readonly isAlwaysSeenByOwner!: boolean

  // --- light
  pointLightId = 0
  centerScope = 0
  calcOcclusion = 1
  useNormalMap = 0
  @misc.list() readonly lightList!: number[] | undefined

  // --- sounds
  /** Not 0: the sounds are heard from any distance. */
  noLimitPx = 0
  /** Who hears its first sound; values as in `showType`. */
  @misc.value(0, 'soundPlayType') readonly getSoundPlayType!: number
  @misc.isOne(true) readonly soundCheckVisible!: boolean
  @misc.isAbsent() readonly destorySound!: boolean
  @misc.value(0, 'customizeStartSoundId') private readonly previewStartSound!: number
  @misc.value(0, 'customizeEndSoundId') private readonly previewEndSound!: number

  get customizeStartSoundId(): number {
    return this.startSound > 0 ? this.startSound : this.previewStartSound
  }

  get customizeEndSoundId(): number {
    return this.endSound > 0 ? this.endSound : this.previewEndSound
  }

  get className(): string {
    return this.skinClass || 'AniDbSkin'
  }

  set className(name: string) {
    this.skinClass = name
  }

  get shaderName(): string {
    return this.material || '2dOcclusion'
  }

  set shaderName(name: string) {
    this.material = name
  }

  viewDisableUser(): boolean {
    return this.isAlwaysSeenByOwner
  }
}

export class EffectConfig extends BaseConfig<EffectTypeData> {
  declare static readonly inst: EffectConfig
  protected readonly typeDataClass = EffectTypeData

  private readonly idsByOwner = derived((rows: readonly EffectTypeData[]) => {
    const owned = [...groupByEach(rows, ownersOf)]
    return new Map(owned.map(([owner, effects]) => [owner, effects.map((row) => row.id)]))
  })

  private readonly preloads = derivedFor((_rows: readonly EffectTypeData[], mapId: number) =>
    Object.values(this.dic).filter((row) => listOf(row.preloadMapList).some((id) => id === EVERY_MAP || id === mapId)),
  )

  getTypeDataById(id: number): EffectTypeData | null {
    return this.getTypeData(id)
  }

  getListByRoleId(roleId: number): readonly number[] | undefined {
    return this.idsByOwner(this.dicList).get(`role${roleId}`)
  }

  getListByItemId(itemId: number): readonly number[] | undefined {
    return this.idsByOwner(this.dicList).get(`item${itemId}`)
  }

  getBundleList(): string[] {
    return [...new Set(this.dicList.map((row) => row.bundleName))].filter(Boolean)
  }

  getPreloadList(mapId: number): readonly EffectTypeData[] {
    return this.preloads(this.dicList, mapId)
  }
}

function ownersOf({ ownerRoleId, ownerItemId }: EffectTypeData): string[] {
  return [...(ownerRoleId ? [`role${ownerRoleId}`] : []), ...(ownerItemId ? [`item${ownerItemId}`] : [])]
}

registerTable('effect', EffectConfig)
