/** Statuses that show other roles to a player. */
import type { StatusInfo } from '#battle/comps/StatusInfo'
import { registerScripts } from '#battle/context/ScriptDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'
import { Compass } from '#battle/scripts/Compass'
import { HeldEffect } from '#battle/scripts/HeldEffect'
import { StatusScript } from '#battle/scripts/status/StatusScript'
import { StatusDefine } from '#common/define/StatusDefine'

/**
 * Builds the key under which a role's visibility is granted and withdrawn. Status 800000 gives
 * '800000SCENE_SHOW_BY_STATUS', so two statuses with different ids don't cancel each other's
 * entry. Without a status, only the constant is left.
 */
function sceneReasonOf(status: StatusInfo | null): string {
  return `${status?.id ?? ''}${CombatDefine.SCENE_SHOW_BY_STATUS}`
}

/** Shows a compass at the role's feet. */
class status_1001 extends StatusScript<{ selfCamp?: number; start_effect_id?: number }> {
  private readonly face = new HeldEffect()
  private compass: Compass | undefined

  protected override start(): boolean {
    // The compass has no effect of its own: each step hands it the present entity of this one to
    // draw on.
    this.face.create(this.m_pParam.start_effect_id, { source: this.m_pEntity })
    this.compass = new Compass(this.m_pEntity, this.m_pParam.selfCamp)
    return false
  }

  /**
   * Returns false, so the compass goes on until the script is removed from outside.
   */
  protected override step(): boolean {
    this.compass?.update(this.face.entity, this.m_pEntity)
    return false
  }

  protected override release(): void {
    this.compass?.release()
    this.face.remove()
  }
}

/** The role's player sees marked roles: those of other camps (0) or of his own (1). */
class status_1006 extends StatusScript<{ selfCamp?: number }> {
  /**
   * The roles found at the start. The list isn't renewed, and a role that is gone by then yields
   * no entity and is passed over.
   */
  private watched: Held<RoleEntity>[] = []
  /**
   * Fixed together with the list, so that `release` withdraws exactly the key that `step` has
   * added.
   */
  private keyName = ''

  protected override start(): boolean {
    const { selfCamp } = this.m_pParam
    const { camp } = this.m_pEntity
    if (selfCamp === 0) this.watch(this.m_pCreator.getRoleEntitysByDiffCamp(camp))
    if (selfCamp === 1) this.watch(this.m_pCreator.getRoleEntitysByCamp(camp))
    // Without `selfCamp` there is nobody to watch, and the script ends at once.
    return selfCamp === undefined
  }

  protected override step(): boolean {
    const player = this.m_pEntity.ownerBattleUserId
    for (let i = 0; i < this.watched.length; i++) {
      // The mark is asked for in each step, so a role that loses it is hidden again with the next
      // one.
      const role = this.watched[i].entity
      if (role?.statusComp.hasClientRuleType(StatusDefine.STATUS_MINMAP_FLAG_PLAYER)) role.visibleComp.addShowInScene(player, this.keyName)
      else role?.visibleComp.delShowInScene(player, this.keyName)
    }
    return false
  }

  protected override release(): void {
    for (const { entity } of this.watched) entity?.visibleComp.delShowInScene(this.m_pEntity.ownerBattleUserId, this.keyName)
  }

  private watch(roles: RoleEntity[]): void {
    this.watched = roles.map((role) => new Held(role))
    this.keyName = sceneReasonOf(this.m_pExData)
  }
}

/** The same script under a second name, because a role holds only one script of each name. */
class status_3001 extends status_1006 {}

/** The player who has caused the status sees all enemies of the role that has it. */
class status_2003 extends StatusScript {
  /**
   * Looked up once and kept, because the one who gave the status may no longer be found when it
   * ends.
   */
  private player: string | undefined

  protected override start(): boolean {
    this.player = this.m_pCreator.getEntity(this.m_pExData?.addHeroUid)?.ownerBattleUserId
    this.markEnemies('addShowInScene')
    return false
  }

  protected override release(): void {
    this.markEnemies('delShowInScene')
  }

  /**
   * Enemies are counted from the camp of the bearer, not of the giver. If no player was found at
   * the start, neither call changes anything.
   */
  private markEnemies(change: 'addShowInScene' | 'delShowInScene'): void {
    if (this.player === undefined) return
    for (const role of this.m_pCreator.getRoleEntitysByDiffCamp(this.m_pEntity.camp)) role.visibleComp[change](this.player, sceneReasonOf(this.m_pExData))
  }
}

registerScripts({ status_1001, status_1006, status_2003, status_3001 })
