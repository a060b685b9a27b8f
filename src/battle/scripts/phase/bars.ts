/** The bars of a wind-up and a back-swing. */
import { CombatApi } from '#battle/context/CombatApi'
import { registerScripts } from '#battle/context/ScriptDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { ProgressBarUIData } from '#battle/define/ProgressBarUIData'
import { OneShotScript } from '#battle/scripts/OneShotScript'
import type { PhaseRecord } from '#battle/scripts/skillEffects'
import type { SkillTypeData } from '#tables/readers/SkillConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'

abstract class BarScript extends OneShotScript<{ barType?: number; soundId?: number }, PhaseRecord | null> {
  protected abstract barOf(skill: SkillTypeData): ProgressBarUIData

  protected run(): void {
    const skillId = this.m_pExData?.skillId
    const skill = skillId && SkillConfig.inst.getTypeData(skillId)
    const { barType: type, soundId = 0 } = this.m_pParam
    if (skill) CombatApi.link.setProgressBarUIData({ userId: this.m_pEntity.ownerBattleUserId, progress: 0, type, soundId, ...this.barOf(skill) })
  }
}

/** The bar of a wind-up. It is removed by `Skills` when the skill starts or is interrupted. */
class Skill_Swing_1003 extends BarScript {
  protected barOf(skill: SkillTypeData): ProgressBarUIData {
    return { key: CombatDefine.BAR_TYPE_PRE_SINGING, totalTime: skill.singingTime }
  }
}

/** The bar of a back-swing. It removes itself, because there is no push for its end. */
class Skill_Back_Swing_1003 extends BarScript {
  protected barOf(skill: SkillTypeData): ProgressBarUIData {
    return { key: CombatDefine.BAR_TYPE_BACK_SINGING, totalTime: skill.backswingTime, autoRemove: true }
  }
}

registerScripts({ Skill_Swing_1003, Skill_Back_Swing_1003 })
