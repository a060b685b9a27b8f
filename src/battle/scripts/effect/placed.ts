/** Scripts for the things that skills and items have put on the map. */

import type { EffectRecord } from '#battle/comps/EffectComp'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { isViewedUser } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { CookieMgr } from '#battle/define/CookieMgr'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { Id } from '#battle/define/snapshot'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'
import { EffectScript } from '#battle/scripts/effect/EffectScript'
import { HeldEffect } from '#battle/scripts/HeldEffect'
import { OneShotScript } from '#battle/scripts/OneShotScript'
import { GlobalValue } from '#common/GlobalValue'

/** On a role that was hit: shows an effect at the place of the thing, or with `isUser` 1 on the role. */
class effectItem_1001 extends OneShotScript<{ effect_id?: number; remove?: boolean | number; isUser?: number }, (EffectRecord & { targetUid?: Id }) | null> {
  protected run(): void {
    const { effect_id, remove, isUser } = this.m_pParam
    const crash = this.m_pExData
    const thing = this.m_pCreator.getEntity(crash?.effectUid)
    if (!crash || !thing) return
    if (isUser === 1) crash.source = this.m_pCreator.getEntity(crash.targetUid)
    else Object.assign(crash, { source: thing, posX: thing.positionComp?.sceneX, posY: thing.positionComp?.sceneY })
    this.m_pCreator.createEffect(effect_id, crash)
    if (remove) this.m_pCreator.removeEntity(thing)
  }
}

/** Other camps (`selfCamp` 1) or its own camp see the effect only while one of their roles is near. */
class effect_1013 extends EffectScript<{ selfCamp?: number; alpha: number; radius: number }> {
  private finders: Held<RoleEntity>[] = []

  protected override start(): boolean {
    // Only spectators may change to a side that has to find it.
    if (this.isForViewer() && !GlobalValue.isAudience) return true
    this.m_pEntity.displayComp.alphaInt.setFlagValue(this.scriptName, this.isForViewer() ? 1 : 0)
    this.finders = this.m_pCreator.getRoleEntitys().flatMap((role) => (this.isHiddenFrom(role.camp) ? new Held(role) : []))
    return false
  }

  protected override step(): boolean {
    const { alphaInt } = this.m_pEntity.displayComp
    const change = this.isForViewer() || this.isFound() ? this.m_pParam.alpha : -this.m_pParam.alpha
    alphaInt.setFlagValue(this.scriptName, Math.min(1, Math.max(0, (alphaInt.getFlagValue(this.scriptName) ?? 0) + change)))
    return false
  }

  protected override release(): void {
    this.m_pEntity.displayComp.alphaInt.unflag(this.scriptName)
  }

  private isForViewer(): boolean {
    const viewer = CombatApi.viewEntity
    return viewer !== null && !this.isHiddenFrom(viewer.camp)
  }

  private isHiddenFrom(camp: number): boolean {
    return (camp === this.m_pEntity.camp) !== (this.m_pParam.selfCamp === 1)
  }

  private isFound(): boolean {
    for (let i = 0; i < this.finders.length; i++) {
      const role = this.finders[i].entity
      if (role && CombatMath.getDistance(role.positionComp, this.m_pEntity.positionComp) < (this.m_pParam.radius + role.roleMoveComp.collisionRadius) ** 2)
        return true
    }
    return false
  }
}

/** Other players also see the effect `effect_id`. Its owner sees `target_effect_id` while the thing is selected. */
class effect_2003 extends EffectScript<{ effect_id?: number; target_effect_id?: number }> {
  private readonly mark = new HeldEffect()

  protected override start(): boolean {
    const source = this.m_pEntity
    const { key, ownerBattleUserId: owner } = source
    const record = { source, key: `${key}${EcsDefine.SUB_SPLITE}${CookieMgr.cookie}`, admitsViewer: () => !isViewedUser(owner) }
    this.m_pCreator.createEffect(this.m_pParam.effect_id, record)
    return !this.m_pParam.target_effect_id
  }

  protected override step(): boolean {
    const source = this.m_pEntity
    const isSelected = isViewedUser(source.ownerBattleUserId) && !!source.skillItemEffectComp?.selected
    if (isSelected && !this.mark.entity) this.mark.create(this.m_pParam.target_effect_id, { source })
    this.mark.show(isSelected)
    return false
  }

  protected override release(): void {
    this.mark.remove()
  }
}

registerScripts({ effectItem_1001, effect_1013, effect_2003 })
