import { BaseConfig } from '#tables/BaseConfig'
import { settingsOf } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import type { ScriptRef } from '#tables/ScriptRef'

interface Gives {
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
  /** Instead of `radius` while the player is the ghost. */
  ghostRadius?: number
  width?: number
  height?: number
  offsetX?: number
  offsetY?: number
}

/** What the training gym says of a hit; the variants are for a caster, a target or both in one of the listed special states. */
interface HitCommentary {
  base?: unknown
  selfSpStateIdArr?: number[]
  targetSpStateIdArr?: number[]
  spSelf?: unknown
  spTarget?: unknown
  spBoth?: unknown
}

const misc = settingsOf('misc')

/** Something that a skill or an item puts into the battle. */
export class SkillItemEffectTypeData extends rowOf<'skill_item_effect'>() {
  /** What it looks like; 0: the client makes nothing. */
  clientEffectId!: number
  removeEffectId = 0
  /** Instead of `removeEffectId` when its condition has ended. */
  breakEffectId = 0
  /** Scripts of the server. */
  applyScript = 0
  selectScript = 0
  applyArg!: Gives | null
  clearArg!: Gives | null
  /** Further rows of this table that it brings. */
  applyEffects!: number[] | null
  /** Given to whoever it hits. */
  carshScriptList!: ScriptRef[] | null
  tipsInGymWhenHitTarget!: HitCommentary | null

  @misc.value(204) readonly entitySubType!: number
  @misc.value() readonly collisionData!: CollisionData | undefined
  @misc.flag(false) readonly noAngle!: boolean
  /** 1: its removal is shown where the server says. */
  @misc.number(0) readonly serverPosType!: number
  @misc.value(-1) readonly dismantleEffectId!: number
  /** A bar that runs until its end, and the sound of that. */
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
