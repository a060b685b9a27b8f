import { CombatApi } from '#battle/context/CombatApi'
import { logAction } from '#battle/context/player'
import { playSound } from '#battle/context/sounds'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { AttackPush } from '#battle/define/pushes'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { addPrompt, addScript, MISS, myUserId, REFUSED } from '#battle/link/common'
import { Topic } from '#battle/link/Topic'
import { DamageType, LogId, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { isMe } from '#common/users'
import { CommConfig } from '#tables/readers/CommConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'

/** Shows and announces hits. The target's hit points are lowered by a later push. */
export class Attacks extends Topic {
  $BATTLE_ATTACK(push: AttackPush): void {
    if (push.code === REFUSED) return
    const skill = push.skillId ? SkillConfig.inst.getTypeData(push.skillId) : undefined
    const target = this.hero(push.targetUid)
    if (skill === null || !target) return
    const attacker = this.entity(push.heroUid)
    const attributes = target.attributeComp
    const isCreature = target.subType === EntitySubType.Other
    const body = isCreature ? { ...push, damageType: MISS } : push
    if (attacker && isMe(attacker.ownerBattleUserId)) logAction(LogId.Log_1042)
    if (!isCreature && isMe(target.ownerBattleUserId)) {
      CombatApi.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)?.resetOperationMode()
      if (body.damageType === DamageType.OXYGEN_DEFICIT) CombatApi.hud(EcsDefine.HUD_OXYGEN_PROGRESSBAR)?.playMc()
    }
    addScript(skill?.resultClientScripts, attacker, body)
    addScript(attributes.roleTypeData.hitScripts, target, body)

    if (attributes.hurtInfloor || attributes.roleTypeData.type === RoleType.OTHER || attributes.onwerHeroUid) return
    if (attributes.hp <= body.damage) {
      this.announceKnockDown(attacker, target, body.damageType)
      return
    }
    this.link.attributes.showHpChangeUI(target, -body.damage)
    playSkinSound(target, 'sound_hit', false)
  }

  private announceKnockDown(attacker: CoreEntity | undefined, target: RoleEntity, damageType: number): void {
    const attackingPlayer = this.model.getRoleInfo(attacker?.ownerBattleUserId)
    if (attackingPlayer) attackingPlayer.killNum++
    this.addAttackBattlePrompt(attacker, target, damageType)
    const hub = CombatApi.hud(EcsDefine.HUD_MISC_UI)
    if (!hub || !attacker) return

    if (isLastLife(target)) {
      // In other battles the elimination is announced by the game-over push.
      if (this.model.battleType !== TypeDefine.BATTLE_TYPE_BATTLE_HUNTING) return
      hub.WhoOutWho(attacker.ownerBattleUserId, target.ownerBattleUserId, damageType)
      playSkinSound(target, 'sound_die', true)
      return
    }
    playSkinSound(target, 'sound_fall', true)
    if (attackingPlayer && attackingPlayer.killNum === CommConfig.inst.ghostKillTaskNum) {
      addPrompt(CombatDefine.PROMPT_TYPE_GHOST_KILL_NUM, myUserId(), { num: attackingPlayer.killNum })
      hub.ghostKillTask()
    } else hub.WhoKillWho(attacker.ownerBattleUserId, target.ownerBattleUserId, damageType)
  }

  /** Only the battleground lists every player who is knocked down. */
  addAttackBattlePrompt(attacker: CoreEntity | undefined, target: RoleEntity, damageType: number): void {
    if (this.model.battleType !== TypeDefine.BATTLE_TYPE_BATTLE_GROUND) return
    const victim = this.model.getRoleInfo(target.ownerBattleUserId)
    const name = victim?.userName ?? ''
    if (damageType === DamageType.DenseFog) {
      if (victim) addPrompt(CombatDefine.PROMPT_TYPE_MINGWU_OUT_PLAYER, CombatApi.viewOwnerUserId, { name })
      return
    }
    const attackerName = this.model.getRoleInfo(attacker?.ownerBattleUserId)?.userName ?? attacker?.attributeComp?.roleTypeData.name ?? ''
    const desc = attackerName + (isLastLife(target) ? ' 淘汰 ' : ' 击倒 ') + name
    addPrompt(CombatDefine.PROMPT_TYPE_BATTLE_GROUND_OUT_WHO, CombatApi.viewOwnerUserId, { desc })
  }
}

function isLastLife({ attributeComp }: RoleEntity): boolean {
  return attributeComp.beRescueCount === CombatDefine.MAX_RESUE_COUNT
}

function playSkinSound(source: RoleEntity, column: 'sound_hit' | 'sound_fall' | 'sound_die', ignoreDistance: boolean): void {
  const sound = source.attributeComp.roleSkinTypeData[column]
  if (sound) playSound(sound, { source, ignoreDistance })
}
