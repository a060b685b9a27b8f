/** Scripts that show and remove effects in the phases of a cast. */
import { registerScripts } from '#battle/context/ScriptDefine'
import { EntitySubType } from '#battle/define/EntityType'
import { LastingScript } from '#battle/scripts/LastingScript'
import { OneShotScript } from '#battle/scripts/OneShotScript'
import type { PhaseRecord } from '#battle/scripts/skillEffects'
import { removeSkillEffects, showSkillEffect, skillEffectKey } from '#battle/scripts/skillEffects'
import { EffectConfig } from '#tables/readers/EffectConfig'

/** `posType` of an effect's row. */
const FOLLOWS_SOURCE = 1

/** Shows the effect on the caster. */
class Skill_Comm_1002 extends OneShotScript<{ effect_id?: number }, PhaseRecord | null> {
  protected run(): void {
    if (this.m_pParam.effect_id) showSkillEffect(this.m_pParam.effect_id, this.m_pEntity, this.m_pExData)
  }
}

/** Removes the effects of an earlier phase. */
class Skill_Comm_1003 extends OneShotScript<{ effect_list?: number[] }, PhaseRecord | null> {
  protected run(): void {
    removeSkillEffects(this.m_pEntity, this.m_pExData?.skillId, this.m_pParam.effect_list)
  }
}

/** Shows the effect on the cast's target. */
class Skill_Comm_1004 extends OneShotScript<{ effect_id?: number }, PhaseRecord | null> {
  protected run(): void {
    const { effect_id } = this.m_pParam
    const cast = this.m_pExData
    const target = this.m_pCreator.getEntity(cast?.clientData?.targetHeroUid)
    if (!effect_id || !cast || !target) return
    if (EffectConfig.inst.getTypeData(effect_id)?.posType === FOLLOWS_SOURCE) cast.source = target
    else Object.assign(cast, { posX: target.positionComp?.x, posY: target.positionComp?.y })
    cast.key = skillEffectKey(target, cast.skillId, effect_id)
    this.m_pCreator.createEffect(effect_id, cast)
  }
}

/** Shows the first effect on the caster, and the second on the double that he has summoned. */
class Skill_Swing_2001 extends LastingScript<{ effect_list?: [caster: number, double: number] }, PhaseRecord | null> {
  protected override start(): boolean {
    const { effect_list: ids } = this.m_pParam
    if (!ids) return true
    const double = this.m_pCreator.getEntitysBysubType(EntitySubType.Hum).find((role) => role.attributeComp?.onwerHeroUid === this.m_pEntity.key)
    if (double) showSkillEffect(ids[1], double, { skillId: this.m_pExData?.skillId })
    showSkillEffect(ids[0], this.m_pEntity, this.m_pExData)
    return false
  }
}

registerScripts({ Skill_Comm_1002, Skill_Comm_1003, Skill_Comm_1004, Skill_Swing_2001 })
