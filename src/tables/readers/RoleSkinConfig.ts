import { BaseConfig } from '#tables/BaseConfig'
import { settingsOf } from '#tables/getters'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

type Range = [min: number, max: number]

/** What a role does when it has stood or moved for a while; times in ms. */
interface CasualAnimations {
  standSoundId?: number
  standAniList?: number[]
  standRandomTime?: Range
  moveSoundId?: number
  moveAniList?: number[]
  moveRandomTime?: Range
}

/** Effects around an action that takes a while. */
interface ActionEffects {
  startEffectId: number
  loopEffectId: number
  endEffectId: number
  /** ms */
  endActionTime: number
}

const CASUAL_PAUSE: Range = [4000, 12_000]
const NO_EFFECTS = { startEffectId: 0, loopEffectId: 0, endEffectId: 0 }

const misc = settingsOf('misc')
const topside = settingsOf('topsideArg')

/** What a role looks and sounds like. */
export class RoleSkinTypeData extends rowOf<'skin', 'casualAniData'>() {
  roleID = 0
  /** The item that represents it, and the portrait that players get who own it for ever. */
  itemId!: number
  avatarItemId!: number
  /** Not 0: a limited edition, which has backgrounds of its own. */
  restrict!: number
  /** Attributes that a player gains by using it. */
  skinProps!: [attribute: number, value: number][] | null
  bunldName = 'db'
  /** 1: screens show the figure instead of the picture. */
  dynamic = 0
  height = 100
  width = 100
  collision = 10
  /** Above 0: the scene layer of the role. */
  topside = 0
  topsideArg: object | null = null
  needFoot = 1
  shaderName = 'noAdd'
  lightImg = 'ViewLight1'
  /** Row of the table of human or ghost actions. */
  actionId!: number
  appearEffectId = 0
  disAppearEffectId = 0
  normalEffectId = 0
  shadowEffectId = 0
  glowEffectId = 0
  /** Ends the names of this skin's own variants of effects and sounds. */
  effectSuffix = ''
  sound_dialogue!: number[] | null
  moreActionEffectData!: { rescureActionEffectData?: Partial<ActionEffects>; openCofferActionEffectData?: Partial<ActionEffects> } | null

  standSomeTimeSoundId = 0
  moveSomeTimeSoundId = 0
  standAniIdList: number[] | undefined
  moveAniIdList: number[] | undefined
  standAniRandomTimeList: Range | undefined
  moveAniRandomTimeList: Range | undefined

  @topside.value(Number.MAX_VALUE) readonly layerIndex!: number
  @topside.value(0, 'viewOnTopLayer') private readonly onTopLayer!: number
  /** Customizations that come with it. */
  @misc.list([]) readonly customizeList!: readonly { customizeType: number; id: number }[]
  @misc.list() readonly viewZhuizhuSoundList!: number[] | undefined
  @misc.value('') readonly skillArrowSubfix!: string
  @misc.value(1) readonly effectScale!: number

  set casualAniData(data: CasualAnimations | null) {
    if (!data) return
    this.standSomeTimeSoundId = data.standSoundId ?? 0
    this.standAniIdList = data.standAniList
    this.standAniRandomTimeList = data.standRandomTime ?? CASUAL_PAUSE
    this.moveSomeTimeSoundId = data.moveSoundId ?? 0
    this.moveAniIdList = data.moveAniList
    this.moveAniRandomTimeList = data.moveRandomTime ?? CASUAL_PAUSE
  }

  get roleTypeData(): RoleTypeData | null {
    return RoleConfig.inst.getTypeData(this.roleID)
  }

  get viewOnTopLayer(): boolean {
    return this.onTopLayer === 1
  }

  // --- pictures

  get smallIcon(): string {
    return this.picture('_s')
  }

  get bigIcon(): string {
    return this.picture('_b')
  }

  get tipSmallIcon(): string {
    return this.picture('_tip_s')
  }

  get tipBigIcon(): string {
    return this.picture('_tip_b')
  }

  get roleBtnIcon(): string {
    return this.imgRes
  }

  private picture(ending: string): string {
    return this.imgRes && this.imgRes + ending
  }

  /** The first skin has the picture of its role. */
  get roleOrSkinIcon(): string {
    return String(this.roleTypeData?.defaultSkin === this.id ? this.roleID : this.id)
  }

  // --- effects of actions

  get rescureActionEffectData(): ActionEffects {
    return { ...NO_EFFECTS, endActionTime: 850, ...this.moreActionEffectData?.rescureActionEffectData }
  }

  get openCofferActionEffectData(): ActionEffects {
    const own = this.moreActionEffectData?.openCofferActionEffectData
    return { ...NO_EFFECTS, endActionTime: own ? 1030 : 1050, ...own }
  }
}

export class RoleSkinConfig extends BaseConfig<RoleSkinTypeData> {
  declare static readonly inst: RoleSkinConfig
  protected readonly typeDataClass = RoleSkinTypeData

  /** For battles and rooms: a skin that is newer than this client is shown as the role's first one. */
  getWorn(id: number, role: RoleTypeData | null): RoleSkinTypeData | null {
    return this.getTypeData(id, false) ?? (role && this.getTypeData(role.defaultSkin))
  }
}

registerTable('skin', RoleSkinConfig)
