/** Reactions of a role to a hit. The scripts get the push of the attack. */
import type { EffectRecord } from '#battle/comps/EffectComp'
import { CombatApi } from '#battle/context/CombatApi'
import { isViewedUser } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { MustVisible } from '#battle/define/BattleEnums'
import type { AttackPush } from '#battle/define/pushes'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'
import { HeldEffect } from '#battle/scripts/HeldEffect'
import { RoleScript } from '#battle/scripts/roles/RoleScript'
import { showSkillEffect, skillEffectKey } from '#battle/scripts/skillEffects'
import { MainNotes } from '#common/define/MainNotes'
import { StatusDefine } from '#common/define/StatusDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { SkillConfig } from '#tables/readers/SkillConfig'

/** `damageType` of a hit without damage. Damage by the fog has the same number, and causes no reaction either. */
const NO_DAMAGE = 2

abstract class HitScript<Param> extends RoleScript<Param, AttackPush & EffectRecord> {
  protected get skill() {
    return this.m_pExData.skillId ? SkillConfig.inst.getTypeData(this.m_pExData.skillId, false) : null
  }

  protected notifyTutorial(): void {
    CombatApi.facade.sendNotification(MainNotes.GUIDE_HIT_BY_ATTACK, { guideId: this.m_pEntity.guideUid })
  }

  protected playHitAction(): void {
    const actions = this.m_pEntity.roleActionComp
    if (actions.humanTypeData) actions.setAction(actions.humanTypeData.norHitAni)
  }
}

/** Shows the hit's action and effect. If `action_id` is given, the action for hits of the role's skin is played. */
export class role_3001 extends HitScript<{ action_id?: number; effect_id?: number }> {
  override readonly isSelfContained = true

  protected override start(): boolean {
    const { m_pExData: hit, m_pParam: param, m_pEntity: role } = this
    if (hit.damageType === NO_DAMAGE) return true
    this.notifyTutorial()
    if (param.action_id !== undefined) this.playHitAction()
    if (!param.effect_id) return true
    const sound = this.skill?.playHitSoundId ?? -1
    if (sound >= 0) hit.playSoundId = sound
    showSkillEffect(param.effect_id, role, hit)
    return true
  }
}

/** A hit on a role or its double is shown on both. After a hit on the double, for `times` ms. */
export class role_3002 extends HitScript<{ times: number; effect_id?: number; target_effect_id?: number }> {
  override readonly isSelfContained = true
  private remainingMs = 0
  private timed: Held[] = []

  protected override start(): boolean {
    const { m_pEntity: role, m_pParam: param, m_pCreator: creator } = this
    const ownerKey = role.attributeComp.onwerHeroUid
    if (ownerKey) this.warnOwner()
    if (this.m_pExData.damageType === NO_DAMAGE) return true
    this.notifyTutorial()
    if (ownerKey) {
      this.remainingMs = param.times
      this.timed = this.showOnPair(param.target_effect_id, creator.getEntity(ownerKey))
      return false
    }
    const double = creator.getRoleEntitys().find((other) => other.attributeComp.onwerHeroUid === role.key)
    if (double) this.showOnPair(param.effect_id, double)
    this.playHitAction()
    return true
  }

  protected override step(sliceMs: number): boolean {
    this.remainingMs -= sliceMs
    return this.remainingMs < 0
  }

  protected override release(): void {
    for (const effect of this.timed) effect.remove()
  }

  /** Removes the effect of an earlier hit first, because keys identify only one entity. */
  private showOnPair(id: number | undefined, other: CoreEntity | undefined): Held[] {
    if (!id) return []
    return (other ? [this.m_pEntity, other] : [this.m_pEntity]).map((source) => {
      const key = skillEffectKey(source, this.m_pExData.skillId, id)
      this.m_pCreator.removeEntityByName(key)
      return new Held(this.m_pCreator.createEffect(id, { source, key }))
    })
  }

  private warnOwner(): void {
    const { ownerBattleUserId, positionComp: at } = this.m_pEntity
    if (!isViewedUser(ownerBattleUserId)) return
    CombatApi.minimap?.showWarn({ durationTime: this.m_pParam.times, pos: { x: at.sceneX, y: at.sceneY } })
  }
}

/** Shows a role as a rock while it stands still and has the status for that. */
export class role_3003 extends HitScript<{ effect_id: number }> {
  private readonly rock = new HeldEffect()

  protected override start(): boolean {
    return this.m_pEntity.attributeComp.onwerHeroUid !== ''
  }

  protected override step(): boolean {
    const role = this.m_pEntity
    const isRock = role.statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_CHANGE_ROCK) && !role.roleMoveComp.isMove
    if (isRock && !this.rock.isWanted) this.rock.create(this.m_pParam.effect_id, { source: role })
    this.rock.show(isRock)
    // The rock must stay visible when the role is hidden.
    const rock = this.rock.entity
    if (rock?.followComp) {
      rock.followComp.flowVisible = false
      rock.visibleComp.mustVisible = MustVisible.Free
    }
    role.visibleComp.visibleBool.setFlagValue(this.scriptName, !isRock)
    return false
  }

  protected override release(): void {
    this.rock.remove()
    this.m_pEntity.visibleComp?.visibleBool.unflag(this.scriptName)
  }
}

/** Shows an effect when an ordinary attack takes the last hit points. */
export class role_3004 extends HitScript<{ effect_id: number }> {
  override readonly isSelfContained = true

  protected override start(): boolean {
    const { targetUid, damage, heroUid } = this.m_pExData
    const target = this.m_pCreator.getEntity(targetUid)
    const isAttack = (this.skill?.skillType ?? TypeDefine.SKILL_TYPE_ATTACK) === TypeDefine.SKILL_TYPE_ATTACK
    if (isAttack && target?.attributeComp && target.attributeComp.hp <= damage) {
      this.m_pCreator.createEffect(this.m_pParam.effect_id, { source: target, posHeroUid: heroUid })
    }
    return true
  }
}

registerScripts({ role_3001, role_3002, role_3003, role_3004 })
