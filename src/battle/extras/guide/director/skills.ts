/** Steps about skills and the player's controls. */
import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { Id } from '#battle/define/snapshot'
import { heroOf, playerOf } from '#battle/extras/guide/actors'
import type { DirectorStep } from '#battle/extras/guide/DirectorStep'
import { ON } from '#battle/extras/guide/DirectorStep'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { MathUtil } from '#common/MathUtil'
import { listOf } from '#tables/listOf'

function skillOf(guideUid: Id | undefined, skillId: Id | undefined): BattleSkillInfo | undefined {
  // Ids may be texts in the tables, so the id is converted for the lookup.
  return heroOf(guideUid)?.skillComp.getSkillInfo(Number(skillId))
}

/** Forbids skills, or allows them again, whatever has forbidden them. */
export function setForbidSkill({ guideId, list, add }: DirectorStep): void {
  for (const skillId of listOf(list)) {
    const reasons = skillOf(guideId, skillId)?.isForbided
    // Forbidding adds the guide's reason to those already there. Allowing clears the whole set.
    if (add === ON) reasons?.flag(CombatDefine.SKILL_FORBID_BY_GUIDE)
    else reasons?.reset()
  }
}

export function setCastData({ guideUid, skillId, param }: DirectorStep): void {
  const skill = skillOf(guideUid, skillId)
  // Without `param`, null is stored, which is how `removeCastData` works.
  if (skill) skill.castDataByTable = param ?? null
}

export function removeCastData({ guideUid, skillId }: DirectorStep): void {
  setCastData({ guideUid, skillId })
}

export function resetSkillCd({ guideId, skillId }: DirectorStep): void {
  const skill = skillOf(guideId, skillId)
  // An end time of 0 lies in the past. Skills that aren't cooling down are left alone.
  if (skill?.isCd) skill.endTime = 0
}

export function castSkill(step: DirectorStep): void {
  // The id is repeated after the spread because the check has ruled out undefined only for this
  // expression. An id of 0 casts nothing.
  if (step.skillId) CombatApi.link.skills.cast({ ...step, skillId: step.skillId })
}

/** Attacks in the direction that the named hero faces. Only works in a battle without a server. */
export function atack({ guideUid, skillId }: DirectorStep): void {
  const hero = heroOf(guideUid)
  if (!hero) return
  // The display angle runs the other way round, so its sign is flipped before the quarter turn: 0
  // becomes -90 degrees, and 300 becomes -390 and then -30.
  const radian = MathUtil.deg2Rad((-hero.displayComp.lerpAngle - 90) % 360)
  // The named hero only supplies the direction; the request is added to the controlled entity.
  CombatApi.controlEntity?.guideClientBattleComp?.addRequestData(BattleServerRoute.cast, { skillId, radian })
}

export function setForbidAction({ guideId, remove, list }: DirectorStep): void {
  const player = playerOf(guideId)
  // `ON` lifts the ban by storing null. Otherwise the list replaces the former one, with its ids
  // as numbers.
  if (player) player.guideForbidAction = remove === ON ? null : listOf(list).map(Number)
}

export function openBox(): void {
  // Does nothing while this part of the HUD is missing.
  CombatApi.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)?.debugOpenBox()
}

export function setMapHideOffOrOn(step: DirectorStep): void {
  CombatApi.hud(EcsDefine.HUD_MISC_UI)?.setMapHideOffOrOn(step)
}
