import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import type { SkillComp } from '#battle/comps/SkillComp'
import { listOf } from '#tables/listOf'
import type { SkillConditionTypeData } from '#tables/readers/SkillConditionConfig'
import { SkillItemEffectConfig } from '#tables/readers/SkillItemEffectConfig'

/** `applyScript` of an effect that casts another skill. */
const CASTS_SKILL = 3014

type Check = (skills: SkillComp, conditioned: BattleSkillInfo, condition: SkillConditionTypeData, usedId: number) => BattleSkillInfo | undefined

/** A skill that is set off by the use of another one, while a third is in a given stage. */
const afterSkillInStage: Check = (skills, { skillTypeData: row }, condition, usedId) => {
  const required = row.requireArg
  if (!listOf(condition.conditionArg?.skills).includes(usedId) || !required) return undefined
  if (skills.getSkillInfo(required.skillId)?.status !== required.status) return undefined
  const effects = listOf(row.effects).map((id) => SkillItemEffectConfig.inst.getTypeData(id))
  return skills.getSkillInfo(effects.find((effect) => effect?.applyScript === CASTS_SKILL)?.applyArg?.skillId)
}

/** The conditions of skills that the client checks by itself. */
export class SkillConditionDefine {
  static readonly ET_CLICK_SKILL = 'ET_CLICK_SKILL'

  /** By `conditionScript`; a check gives the skill that is set off. */
  static readonly scripts: Readonly<Record<number, Check | undefined>> = { 1001: afterSkillInStage }
}
