import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import type { SkillComp } from '#battle/comps/SkillComp'
import { listOf } from '#tables/listOf'
import type { SkillConditionTypeData } from '#tables/readers/SkillConditionConfig'
import { SkillItemEffectConfig } from '#tables/readers/SkillItemEffectConfig'

/** `applyScript` of an effect that casts another skill. */
const CAST_SKILL_SCRIPT = 3014

type Check = (skills: SkillComp, conditioned: BattleSkillInfo, condition: SkillConditionTypeData, usedId: number) => BattleSkillInfo | undefined

/** A skill that is triggered by the use of another one, while a third is in a given stage. */
const afterSkillInStage: Check = (skills, { skillTypeData: row }, condition, usedId) => {
  const required = row.requireArg
  if (!listOf(condition.conditionArg?.skills).includes(usedId) || !required) return undefined
  if (skills.getSkillInfo(required.skillId)?.status !== required.status) return undefined
  const effects = listOf(row.effects).map((id) => SkillItemEffectConfig.inst.getTypeData(id))
  return skills.getSkillInfo(effects.find((effect) => effect?.applyScript === CAST_SKILL_SCRIPT)?.applyArg?.skillId)
}

/** Conditions of skills that the client checks itself. */
export class SkillConditionDefine {
  static readonly ET_CLICK_SKILL = 'ET_CLICK_SKILL'

  /** By `conditionScript`. A check returns the triggered skill. */
  static readonly scripts: Readonly<Record<number, Check | undefined>> = { 1001: afterSkillInStage }
}
