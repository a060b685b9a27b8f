/** Scripts of the other players in tutorials. */

import { CombatApi } from '#battle/context/CombatApi'
import { hasRule } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { MoveState } from '#battle/define/BattleEnums'
import type { OpenBoxPush } from '#battle/define/pushes'
import { setHidden } from '#battle/extras/guide/actors'
import type { DirectorStep } from '#battle/extras/guide/DirectorStep'
import { guideMoveToPoint } from '#battle/extras/guide/director/places'
import { GuideScript } from '#battle/extras/guide/scripts/GuideScript'
import type { GuideOverlay } from '#battle/hud/panel/HudOverlays'
import { OwnSound } from '#battle/scripts/OwnSound'
import { MovePathType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { StatusDefine } from '#common/define/StatusDefine'
import { CMD } from '#net/CMD'

/** Opens a coffer, rests, and opens it again, until somebody disturbs it. */
class role_2001 extends GuideScript<{ openTime: number; idleTime: number }, OpenBoxPush> {
  private isOpening = false
  private remainingMs = 0

  protected override start(): boolean {
    this.setOpening(true)
    setHidden(this.m_pEntity, false)
    return false
  }

  protected override step(sliceMs: number): boolean {
    const { hp, maxHp } = this.m_pEntity.attributeComp
    if (hp !== maxHp || hasRule(this.m_pEntity, StatusDefine.STATUS_TYPE_LINGYU)) {
      this.setOpening(false)
      return true
    }
    if (this.isOpening && this.isOver(sliceMs)) this.setOpening(false)
    if (!this.isOpening && this.isOver(sliceMs)) this.setOpening(true)
    return false
  }

  private isOver(sliceMs: number): boolean {
    this.remainingMs -= sliceMs
    return this.remainingMs <= 0
  }

  private setOpening(isOpening: boolean): void {
    const { boxes } = CombatApi.link
    this.isOpening = isOpening
    this.remainingMs = isOpening ? this.m_pParam.openTime : this.m_pParam.idleTime
    if (isOpening) boxes.doBroOpenBox(this.m_pExData)
    else boxes.doeBroCancelOpenBox(this.m_pExData)
  }
}

/** Reports the place of a walking bot to the server, after its first `time` ms. Stops a bot that goes down. */
class role_2005 extends GuideScript<{ time: number }> {
  private walked = 0

  protected override step(sliceMs: number): boolean {
    const { attributeComp, auToMoveComp: walk, roleMoveComp: move } = this.m_pEntity
    if (attributeComp.hurtInfloor) {
      this.report()
      walk.isPending = false
      move.moveState = MoveState.Stop
      move.movePathType = MovePathType.SYNC_PATH
    } else if (move.isMove) {
      if (this.walked > this.m_pParam.time) this.report()
      this.walked += sliceMs
    } else this.walked = 0
    return false
  }

  private report(): void {
    const { ownerBattleUserId: userId, positionComp: position } = this.m_pEntity
    CMD.instance.guideHandle('setHeroPosByGuide', userId, { pos: { x: position.sceneX, y: position.sceneY } })
  }
}

interface Hints {
  hand_ui?: GuideOverlay
  attack_ui?: GuideOverlay
}

/** A human whom the ghost has to attack. Hints are shown while he is within reach. */
abstract class AttackTarget<Param> extends GuideScript<Param & Hints> {
  private isInReach = false

  /** Returns whether he has just come into reach. */
  protected setInReach(isInReach: boolean): boolean {
    if (isInReach === this.isInReach) return false
    this.isInReach = isInReach
    this.showHint(this.m_pParam.hand_ui, isInReach)
    this.showHint(this.m_pParam.attack_ui, isInReach)
    return isInReach
  }

  protected override release(): void {
    this.showHint(this.m_pParam.attack_ui, false)
  }
}

interface Chase {
  /** Both squared. */
  moveDistance: number
  attackDistance: number
  effectId?: number
  pointArg?: DirectorStep
  attackSoundId?: number
}

/** Flees once, when the ghost comes near. Notifies the tutorial when he is down. */
class role_2016 extends AttackTarget<Chase> {
  private readonly sound = new OwnSound()
  private hasFled = false

  protected override step(): boolean {
    if (this.m_pEntity.attributeComp.hp <= 0) return this.notify(MainNotes.GUIDE_PLAYER_INFLOOR)
    const { moveDistance, attackDistance, effectId, pointArg, attackSoundId } = this.m_pParam
    const distance = this.squaredDistanceTo(CombatApi.viewEntity)
    if (!this.hasFled && distance < moveDistance) {
      this.hasFled = true
      this.m_pCreator.createEffect(effectId, { source: this.m_pEntity })
      if (pointArg) guideMoveToPoint(pointArg)
    }
    if (this.setInReach(distance < attackDistance) && attackSoundId && !this.sound.hasPlayed) this.sound.keep(attackSoundId)
    return false
  }

  protected override release(): void {
    this.showHint(this.m_pParam.hand_ui, false)
    this.sound.stop()
    super.release()
  }
}

/** Notifies the tutorial when the downed human has been eliminated. The pointing hand is removed by a later step. */
class role_2017 extends AttackTarget<{ killDistance: number }> {
  protected override step(): boolean {
    if (this.m_pEntity.attributeComp.isOver) return this.notify(MainNotes.GUIDE_PLAYER_OVER)
    this.setInReach(this.squaredDistanceTo(CombatApi.viewEntity) < this.m_pParam.killDistance)
    return false
  }
}

registerScripts({ role_2001, role_2005, role_2016, role_2017 })
