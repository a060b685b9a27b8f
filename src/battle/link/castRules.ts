/** Whether the skill that a hero is using lets it do something else. */
import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { EffectKind, EffectTargets, INTERRUPT_TYPE } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { listOf } from '#tables/listOf'
import { SkillItemEffectConfig } from '#tables/readers/SkillItemEffectConfig'
import { StatusConfig } from '#tables/readers/StatusConfig'

/** Whether an interruption of this kind breaks the skill's wind-up now. */
export function isBrokenBy(skill: BattleSkillInfo, kind: INTERRUPT_TYPE): boolean {
  return skill.isPreBreak && skill.skillTypeData.getBreakByType(kind)
}

/** Whether the current skill's wind-up lets this skill be cast. */
export function checkSwingBreakOtherSkill(current: BattleSkillInfo | null | undefined, skillId: number): boolean {
  if (!current?.isInPreAction) return true
  return skillId === current.skillId ? isBrokenBy(current, INTERRUPT_TYPE.INITIATIVE) : current.isPreBreak
}

/** Whether the current skill is about to give its caster a status that forbids this skill; its push may still be on its way. */
export function checkStatusBreak(current: BattleSkillInfo | null | undefined, skillId: number): boolean {
  const row = current?.skillTypeData
  return listOf(row?.effects).some((effectId) => {
    const effect = SkillItemEffectConfig.inst.getTypeData(effectId)
    const isOnCaster = effect?.selectScript === EffectTargets.Caster || row?.selectScript === EffectTargets.Caster
    return effect?.applyScript === EffectKind.GiveStatuses && isOnCaster && listOf(effect.applyArg?.statuses).some((statusId) => forbids(statusId, skillId))
  })
}

function forbids(statusId: number, skillId: number): boolean {
  const status = StatusConfig.inst.getTypeData(statusId)
  if (!status || !listOf(status.clientRule).includes(StatusDefine.STATUS_TYPE_NO_USE_SKILL)) return false
  return !status.forBidSkillList || listOf(status.forBidSkillList).includes(skillId)
}
