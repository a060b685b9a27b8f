import { BaseConfig } from '#tables/BaseConfig'
import { settingsOf } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import type { ScriptRef } from '#tables/ScriptRef'

/** What an effect gives to its target, or what ends with it. */
interface EffectArgs {
  statusId?: number
  statuses?: number[]
  skinId?: number
  skillId?: number
}

/** `type` 0 is a circle, 1 a rectangle that turns with its entity. What is absent is 0. */
export interface CollisionData {
  type?: number
  collisionType?: number
  posX?: number
  posY?: number
  radius?: number
  /** Replaces `radius` while the player is the ghost. */
  ghostRadius?: number
  width?: number
  height?: number
  offsetX?: number
  offsetY?: number
}

/** The training gym's comments on a hit. `spSelf`, `spTarget` and `spBoth` are used if the caster, the target or both are in a listed special state. */
interface HitCommentary {
  base?: unknown
  selfSpStateIdArr?: number[]
  targetSpStateIdArr?: number[]
  spSelf?: unknown
  spTarget?: unknown
  spBoth?: unknown
}

const misc = settingsOf('misc')

/** An effect of a skill or an item on the battle. */
export class SkillItemEffectTypeData extends rowOf<'skill_item_effect'>() {
  /** The visible effect; 0: there is none. */
  clientEffectId!: number
  removeEffectId = 0
  /** Shown in place of `removeEffectId` if the effect ends because its condition does. */
  breakEffectId = 0
  /** Scripts of the server. */
  applyScript = 0
  selectScript = 0
  applyArg!: EffectArgs | null
  clearArg!: EffectArgs | null
  /** Further rows of this table that start with it. */
  applyEffects!: number[] | null
  /** Scripts that start on everyone whom it hits. */
  carshScriptList!: ScriptRef[] | null
  tipsInGymWhenHitTarget!: HitCommentary | null

  @misc.value(204) readonly entitySubType!: number
  @misc.value() readonly collisionData!: CollisionData | undefined
  @misc.flag(false) readonly noAngle!: boolean
  /** 1: the server sends the place at which its removal is shown. */
  @misc.number(0) readonly serverPosType!: number
  @misc.value(-1) readonly dismantleEffectId!: number
  /** The kind of progress bar that is shown while it lasts, and the bar's sound. */
  @misc.value(0) readonly progressType!: number
  @misc.value(0, 'barSoundId') readonly getBarSoundId!: number
  /** The button that is shown for it. */
  @misc.value(0) readonly useSkillId!: number
  @misc.flag(false) readonly canRecycle!: boolean
}

export class SkillItemEffectConfig extends BaseConfig<SkillItemEffectTypeData> {
  declare static readonly inst: SkillItemEffectConfig
  protected readonly typeDataClass = SkillItemEffectTypeData
}

registerTable('skill_item_effect', SkillItemEffectConfig)
