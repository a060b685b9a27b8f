import { INTERRUPT_TYPE } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { StringUtil } from '#common/StringUtil'
import { BaseConfig } from '#tables/BaseConfig'
import { settingsOf } from '#tables/getters'
import { listOf } from '#tables/listOf'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import type { ScriptRef } from '#tables/ScriptRef'

/** The sum of each kind of bonus of a role's equipment, by its id in `ValueDescConfig`. */
export type BonusMap = Readonly<Record<string, { value: number }>>

interface Statuses {
  statuses?: number[]
}

const misc = settingsOf('misc')

/** A skill of a role. Times are ms of the battle. */
export class SkillTypeData extends rowOf<'skill'>() {
  /** One entry for each "%s" of `desc`; `upgrade`: value descriptions that add to it. */
  descArgs!: { base: number; upgrade?: number[] }[] | null
  /** Value descriptions that change its cooldown. */
  decCD: number[] | null = []
  /** How many uses can be saved up. */
  limitNum = 0
  /** 1: the ghost gets no button for it. */
  unShow = 0
  /** 1: each of its effects gives statuses. */
  selectScript = 0
  /** Rows of `SkillItemEffectConfig`. */
  effects!: number[] | null

  // --- its phases: singing (preparation), action, backswing
  singingTime = 0
  backswingTime = 0
  singingBeginArgs!: Statuses | null
  singingEndArgs!: Statuses | null
  actionOverArgs!: Statuses | null
  interruptTypes!: INTERRUPT_TYPE[] | null
  /** The part of the singing in which it can be interrupted; null: none. */
  interruptSingingTimes!: [from: number, until: number] | null
  /** The skills of its stages, and how long each can be used. */
  nextSkillIdList!: number[] | null
  nextUseTimes: number[] | null = []

  // --- other skills of the role
  conditions!: number[] | null
  requireArg!: { skillId: number; status: number } | null
  /** Skills that cannot be used during this one. */
  forbidList!: number[] | null

  // --- scripts
  initClientScripts!: ScriptRef[] | null
  preStartClientScripts!: ScriptRef[] | null
  preCancleClientScripts!: ScriptRef[] | null
  startClientScripts!: ScriptRef[] | null
  startClientBackSwingScripts!: ScriptRef[] | null
  endClientScripts!: ScriptRef[] | null
  resultClientScripts!: ScriptRef[] | null
  castClientScripts!: ScriptRef | null
  promptClientScript!: ScriptRef | null
  onCancelScript!: ScriptRef | null

  // --- its button
  @misc.flag(false) readonly singingShowCancel!: boolean
  @misc.flag(false) readonly needJoystick!: boolean
  /** The request holds the direction of aim. */
  @misc.flag(false) readonly needRad!: boolean
  @misc.isAbsent('showTips') readonly isShowTips!: boolean
  @misc.value('') readonly clickDesc!: string
  @misc.value('') readonly skillArrowName!: string
  @misc.value('') readonly skillArrowAreaName!: string
  @misc.number(0) readonly skillArrowAreaSmallRad!: number

  // --- effects and sounds
  /** The effect on a box that it locks. */
  @misc.value(0) readonly blockEffectId!: number
  @misc.value(0) readonly clearStatusProType!: number
  /** Replaces the sound of the hit's effect; -1: doesn't. */
  @misc.value(-1) readonly playHitSoundId!: number
  @misc.flag(false, 'battle_prompt') private readonly hasPrompt!: boolean

  get showBattlePrompt(): boolean {
    return this.skillType === TypeDefine.SKILL_TYPE_DEACTIVE && this.hasPrompt
  }

  get singingStatues(): number[] | undefined {
    return this.singingBeginArgs?.statuses
  }

  get isMoveBreak(): boolean {
    return this.getBreakByType(INTERRUPT_TYPE.MOVE)
  }

  getBreakByType(type: INTERRUPT_TYPE): boolean {
    return listOf(this.interruptTypes).includes(type)
  }
}

export class SkillConfig extends BaseConfig<SkillTypeData> {
  declare static readonly inst: SkillConfig
  protected readonly typeDataClass = SkillTypeData

  getBaseDesc(skillId: number): string {
    return this.getUpgradedDesc(skillId, {})
  }

  getUpgradedDesc(skillId: number, bonuses: BonusMap): string {
    const skill = this.getTypeData(skillId)
    if (!skill) return ''
    return StringUtil.stringFormat(skill.desc, ...listOf(skill.descArgs).map(({ base, upgrade }) => base + sumOf(bonuses, upgrade)))
  }

  /** s */
  getUpgradedCD(skillId: number, bonuses: BonusMap): number {
    const skill = this.getTypeData(skillId)
    return skill ? (skill.CD ?? 0) / 1000 + sumOf(bonuses, skill.decCD) : 0
  }
}

function sumOf(bonuses: BonusMap, ids: number[] | null | undefined): number {
  return listOf(ids).reduce((sum, id) => sum + (bonuses[id]?.value ?? 0), 0)
}

registerTable('skill', SkillConfig)
