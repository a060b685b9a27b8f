/** Effects of the phases of a cast. Later phases and statuses find them by their keys. */
import type { EffectRecord } from '#battle/comps/EffectComp'
import { CombatApi } from '#battle/context/CombatApi'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { ClientData } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity, EffectEntity } from '#battle/ecs/CoreEntity'

/** The push or local cast that has started a phase. All scripts of a table column get the same record, including the changes of earlier scripts. */
export interface PhaseRecord extends EffectRecord {
  skillId?: number
  clientData?: ClientData
  damageType?: number
  targetUid?: Id
}

export function skillEffectKey(owner: CoreEntity, skillId: number | undefined, effectId?: number): string {
  return `${EcsDefine.Skill}${owner.key}${skillId ?? ''}${effectId ?? ''}`
}

export function showSkillEffect(effectId: number | undefined, source: CoreEntity, cast: PhaseRecord | null): EffectEntity | undefined {
  const key = skillEffectKey(source, cast?.skillId, effectId)
  return CombatApi.creator.createEffect(effectId, Object.assign(cast ?? {}, { source, key }))
}

export function removeSkillEffects(owner: CoreEntity, skillId: number | undefined, effectIds: readonly number[] = []): void {
  for (const id of effectIds) CombatApi.creator.removeEntityByGroup(skillEffectKey(owner, skillId, id))
}
