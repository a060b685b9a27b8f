import { SkillType } from '#common/define/enums/roles'

const SKILL_TYPES: Readonly<Record<string, string>> = {
  [SkillType.DRIVING_SKILL]: '主动技能',
  [SkillType.MORE_SKILL]: '主动技能',
  [SkillType.PASSIVE_SKILL]: '被动技能',
  [SkillType.NOR_ATTACK]: '普攻',
}

export const CommTranslater = {
  /** `skillType` is that of a skill's row, as text. */
  getSkillTypeName(skillType: string): string | undefined {
    return SKILL_TYPES[skillType]
  },
}
