/** Roles with a sound for when somebody comes near. */
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { registerScripts } from '#battle/context/ScriptDefine'
import { EntitySubType } from '#battle/define/EntityType'
import { OwnSound } from '#battle/scripts/OwnSound'
import { RoleScript } from '#battle/scripts/roles/RoleScript'

abstract class WarningScript<Param> extends RoleScript<Param> {
  protected sound = new OwnSound()
  private wasNear = false

  protected override release(): void {
    this.sound.stop()
  }

  /** Plays the sound once each time somebody comes near. */
  protected warnIf(isNear: boolean): void {
    if (isNear && !this.wasNear) this.sound.playAt({ source: this.m_pEntity, checkHidden: true })
    this.wasNear = isNear
  }
}

/** A standing role turns to an opponent within `distance`, which is squared. */
export class role_1001 extends WarningScript<{ distance: number; sound_warn?: number }> {
  protected override start(): boolean {
    this.sound = new OwnSound(this.m_pParam.sound_warn)
    return false
  }

  protected override step(): boolean {
    const role = this.m_pEntity
    if (role.roleMoveComp.isMove) return false
    const opponent = this.nearestOpponent(this.m_pParam.distance)
    if (opponent) role.displayComp.mustAngle = CombatMath.getNewAng(opponent.positionComp, role.positionComp)
    this.warnIf(!!opponent)
    return false
  }
}

/** A cat calls when the human of its colour comes within `distance`. */
export class role_1002 extends WarningScript<{ distance: number; soundId?: number; soundDistance?: number }> {
  private isAway = true

  protected override start(): boolean {
    this.sound = new OwnSound(this.m_pParam.soundId)
    return false
  }

  protected override step(): boolean {
    const human = this.m_pCreator.getEntity(CombatApi.battleProxy.getRollInfoByColor(this.m_pEntity.attributeComp.FiveElements)?.heroUid)
    if (!human) return false
    if (this.squaredDistanceTo(human) >= this.m_pParam.distance ** 2) this.isAway = true
    // If the human comes near during a call, the next call follows afterwards.
    else if (this.isAway && !this.sound.isPlaying) {
      this.sound.playAt({ source: this.m_pEntity, limit: this.m_pParam.soundDistance })
      this.isAway = false
    }
    return false
  }
}

/** Warns of an opposing hero within `distance`, which is squared. */
export class role_1005 extends WarningScript<{ distance: number; soundId?: number }> {
  protected override start(): boolean {
    this.sound = new OwnSound(this.m_pParam.soundId)
    return false
  }

  protected override step(): boolean {
    this.warnIf(!!this.nearestOpponent(this.m_pParam.distance, EntitySubType.Other))
    return false
  }
}

registerScripts({ role_1001, role_1002, role_1005 })
