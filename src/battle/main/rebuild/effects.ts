import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { EntityType } from '#battle/define/EntityType'
import type { EffectEntry } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { placeAsCreated } from '#battle/link/common'
import { resumeAction } from '#battle/main/rebuild/heroes'
import type { Entries } from '#battle/main/rebuild/reconcile'
import { reconcile } from '#battle/main/rebuild/reconcile'
import { SkillItemEffectConfig } from '#tables/readers/SkillItemEffectConfig'

/** Updates what skills and items have put on the map. Effects whose hero doesn't exist any more stay as they are. */
export function doEffectData(effects: Entries<EffectEntry>): void {
  const shown = effects?.filter((entry) => entry && typeof SkillItemEffectConfig.inst.getTypeData(entry.effectId)?.clientEffectId === 'number')
  reconcile(shown, { types: [EntityType.EFFECT], keyOf: (entry) => entry.effectUid, create, update })
}

function create(entry: EffectEntry): CoreEntity | null | undefined {
  const { effectId, effectUid, pos, radian } = entry
  const source = CombatApi.creator.getEntity(entry.heroUid)
  if (!source) return undefined
  const turns = radian !== undefined && !SkillItemEffectConfig.inst.getTypeData(effectId)?.noAngle
  const facing = turns ? { radian, angle: -(CombatMath.rad2Deg(radian) + 90) } : {}
  return CombatApi.creator.createSkillItemEffect(effectId, { source, effectUid, data: entry, posX: pos?.x, posY: pos?.y, isOld: true, ...facing }, null, source)
}

function update(entity: CoreEntity, entry: EffectEntry): void {
  const effect = entity.skillItemEffectComp
  if (!effect || !CombatApi.creator.getEntity(entry.heroUid)) return
  CombatApi.link.effects.$BATTLE_UPDATE_EFFECT(entry)
  if (entry.pos) placeAsCreated(entity, entry.pos)
  effect.restOpenUser()
  effect.dismantleStartTime = entry.dismantleStartTime ?? effect.dismantleStartTime
  effect.dismantleEndTime = entry.dismantleEndTime ?? effect.dismantleEndTime
  if (entry.dismantleId) {
    effect.addOpenUserId(String(entry.dismantleId))
    resumeAction(entry.dismantleId, 'dismantleEffectAni')
    CombatApi.link.effects.showHandling(String(entry.dismantleId), entry.effectUid, effect.dismantleStartTime, effect.dismantleEndTime)
  }
  CombatApi.link.effects.doSkillEffectProgressUI(entity)
}
