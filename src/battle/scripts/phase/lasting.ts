/** Scripts on a caster that last longer than a phase, or affect another role. */

import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { registerScripts } from '#battle/context/ScriptDefine'
import { playSound } from '#battle/context/sounds'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'
import { BaseScript } from '#battle/scripts/BaseScript'
import type { PhaseRecord } from '#battle/scripts/skillEffects'
import { showSkillEffect } from '#battle/scripts/skillEffects'
import type { Creator } from '#battle/world/Creator'
import { RoleSubType } from '#common/define/Enums'
import { Log } from '#common/Log'

/**
 * Without `effect_id` in `Skill_Other_1003` there is no effect to time the hiding by, so the role
 * stays visible.
 */
interface LookParam {
  action_id?: number
  effect_id?: number
}

/** The caster's dog makes a sound. */
class Skill_Other_1001 extends BaseScript<{ music_id?: number } | undefined> {
  override readonly isSelfContained = true

  override OnInitData(...data: Parameters<BaseScript<{ music_id?: number } | undefined>['OnInitData']>): boolean {
    super.OnInitData(...data)
    // The dog is a role of its own and is matched by the user who owns it, because the script
    // itself runs on the caster. The first match is taken.
    const isOwnDog = (role: RoleEntity) =>
      role.ownerBattleUserId === this.m_pEntity.ownerBattleUserId && role.attributeComp.roleTypeData.subType === RoleSubType.DOG
    const source = this.m_pCreator.getRoleEntitys().find(isOwnDog)
    if (source && this.m_pParam?.music_id) playSound(this.m_pParam.music_id, { source, checkHidden: true })
    return true
  }
}

/** Shows an effect on the role while its skill is ready. */
class Skill_Other_1002 extends BaseScript<{ effect_id: number }, BattleSkillInfo | null> {
  /**
   * Made of the effect, the skill and the role, so that two ready skills with the same effect
   * don't remove each other's.
   */
  private key = ''
  private isShown = false

  override OnInitData(entity: CoreEntity, name: string, param: { effect_id: number }, skill: BattleSkillInfo | null, creator: Creator): boolean {
    super.OnInitData(entity, name, param, skill, creator)
    this.key = `${param.effect_id}${skill?.skillId}effectSkill${entity.key}`
    return false
  }

  /**
   * Ends at once without a skill. While the skill cools down the effect is taken away, and it is
   * created again once `isCd` is false. If the effect can't be created, the script ends instead of
   * trying again in every slice.
   */
  override update(): boolean {
    if (!this.m_pExData) return true
    if (this.m_pExData.isCd) this.removeEffect()
    else if (!this.isShown) {
      this.isShown = !!this.m_pCreator.createEffect(this.m_pParam.effect_id, { source: this.m_pEntity, key: this.key })
      return !this.isShown
    }
    return false
  }

  override destory(): void {
    this.removeEffect()
    super.destory()
  }

  /**
   * Resetting `isShown` lets `update` show the effect again, and makes a second call, such as the
   * one from `destory`, do nothing.
   */
  private removeEffect(): void {
    if (this.isShown) this.m_pCreator.removeEntityByGroup(this.key)
    this.isShown = false
  }
}

/** Shows an effect, and hides the role `time` ms after its start. */
class Skill_Other_1003 extends BaseScript<LookParam & { time: number }, PhaseRecord | null> {
  private readonly effect = new Held()

  override OnInitData(entity: CoreEntity, name: string, param: LookParam & { time: number }, cast: PhaseRecord | null, creator: Creator): boolean {
    super.OnInitData(entity, name, param, cast, creator)
    if (!entity.roleActionComp || !entity.visibleComp) {
      Log.e(`Skill_Other_1003: ${entity.key} is no role`)
      return true
    }
    entity.roleActionComp.setAction(param.action_id)
    this.effect.hold(showSkillEffect(param.effect_id, entity, cast))
    // The viewed hero's effect is detached from his visibility from the start. For other roles
    // that waits until `update` hides them.
    if (entity === CombatApi.viewEntity) this.keepEffectSeen()
    return false
  }

  override update(): boolean {
    const role = this.m_pEntity
    const skin = this.effect.entity?.displayComp?.content
    if (!skin) return true
    // Measured on the effect's own animation, not by adding up slices. With a `time` of 500, the
    // role is still seen at 480 and is hidden in the first slice that finds 500 or more.
    if (skin.currentTime() < this.m_pParam.time) return false
    // The flag outlasts this script, which ends here. `Skill_Other_1004` has to clear the same
    // one.
    role.visibleComp?.visibleBool.flag(CombatDefine.UNVISIBLE_TYPE_SCRIPT)
    if (role.statusComp?.isVisible === false && role.viewVisibleComp?.isInView) this.keepEffectSeen()
    return true
  }

  private keepEffectSeen(): void {
    const follow = this.effect.entity?.followComp
    if (follow) follow.flowVisible = false
  }
}

/** Shows the role again that `Skill_Other_1003` has hidden. */
class Skill_Other_1004 extends BaseScript<LookParam | undefined, PhaseRecord | null> {
  override readonly isSelfContained = true

  override OnInitData(entity: CoreEntity, name: string, param: LookParam | undefined, cast: PhaseRecord | null, creator: Creator): boolean {
    super.OnInitData(entity, name, param, cast, creator)
    entity.visibleComp?.visibleBool.unflag(CombatDefine.UNVISIBLE_TYPE_SCRIPT)
    showSkillEffect(param?.effect_id, entity, cast)
    // Without an `action_id` the present action goes on, whereas `Skill_Other_1003` calls
    // `setAction` in either case.
    if (param?.action_id) entity.roleActionComp?.setAction(param.action_id)
    return true
  }
}

// The class names become the keys of this object, so renaming a class also changes the name under
// which it is registered.
registerScripts({ Skill_Other_1001, Skill_Other_1002, Skill_Other_1003, Skill_Other_1004 })
