/** Scripts on the player's own role in tutorials. */

import { CombatApi } from '#battle/context/CombatApi'
import { cofferOfColor } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { Held } from '#battle/ecs/Held'
import { playerOf } from '#battle/extras/guide/actors'
import type { DirectorStep } from '#battle/extras/guide/DirectorStep'
import { resetSkillCd } from '#battle/extras/guide/director/skills'
import type { GuideJump } from '#battle/extras/guide/scripts/GuideScript'
import { ARRIVAL_RADIUS, GuideScript } from '#battle/extras/guide/scripts/GuideScript'
import type { GuideOverlay } from '#battle/hud/panel/HudOverlays'
import { RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { now } from '#platform/engine/time'

interface Practice {
  skinStep?: GuideJump
  data?: DirectorStep
  hand_ui?: GuideOverlay
}

/** The time from a use of the skill until its cool-down is reset, and between further resets. */
const FIRST_RESET_MS = 200
const NEXT_RESET_MS = 500

/** Resets a skill's cool-down, so that the player can practise it. A skill that costs souls is practised until the ghost has reached the coffer. */
class role_2006 extends GuideScript<{ skillId: number }, Practice> {
  private souls = 0
  private untilReset = 0

  protected override start(): boolean {
    this.souls = this.m_pEntity.attributeComp.soulNum
    return false
  }

  protected override step(sliceMs: number): boolean {
    const { skillComp, attributeComp, guideComp } = this.m_pEntity
    const skill = skillComp.getSkillInfo(this.m_pParam.skillId)
    if (!skill || !guideComp) return false
    const { useSoul } = skill.skillTypeData
    const coffer = guideComp.cofferData
    if (useSoul && this.distanceFrom(coffer?.gxpos ?? 0, coffer?.gypos ?? 0) <= ARRIVAL_RADIUS) return this.jump(this.m_pExData.skinStep)
    if (useSoul ? attributeComp.soulNum > this.souls : skill.isCd) this.resetCoolDown(sliceMs)
    else {
      this.souls = attributeComp.soulNum
      this.untilReset = FIRST_RESET_MS
    }
    return false
  }

  private resetCoolDown(sliceMs: number): void {
    if (this.untilReset <= 0) {
      if (this.m_pExData.data) resetSkillCd(this.m_pExData.data)
      this.untilReset = NEXT_RESET_MS
    }
    this.showHint(this.m_pExData.hand_ui)
    this.untilReset -= sliceMs
  }
}

/** Keeps the role from moving during an action. An interrupted action starts from the beginning. */
abstract class ImmobileAction<Param> extends GuideScript<Param & { time: number; statusId: number }> {
  /** ms since the beginning of the action; -1: there is none. */
  private actionMs = -1

  /** Returns how long the action has lasted. */
  protected updateAction(isActive: boolean, elapsedMs: number): number {
    const { statusComp: statuses, roleMoveComp: move } = this.m_pEntity
    if (isActive && this.actionMs < 0) {
      CombatApi.link.moves.stopMove()
      move.stopMove()
      statuses.addStatus(this.m_pParam.statusId)
    } else if (!isActive && this.actionMs >= 0) statuses.removeStatus(this.m_pParam.statusId)
    this.actionMs = isActive ? Math.max(this.actionMs, 0) + elapsedMs : -1
    return this.actionMs
  }
}

/** Notifies the tutorial when the rescue of a teammate has lasted `time` ms of real time. */
class role_2010 extends ImmobileAction<{ tragetUid: number }> {
  private targetUserId: string | undefined
  private lastTime: number | undefined

  protected override start(): boolean {
    this.targetUserId = playerOf(this.m_pParam.tragetUid)?.userID
    return false
  }

  protected override step(): boolean {
    const time = now()
    const { statusComp: statuses, attributeComp } = this.m_pEntity
    const isRescuing = attributeComp.rescueUserId === this.targetUserId
    const actionMs = this.updateAction(isRescuing, time - (this.lastTime ?? time))
    // An earlier lesson may have left the role with the status, and it couldn't walk to the teammate.
    if (!isRescuing && statuses.hasStatus(this.m_pParam.statusId)) statuses.removeStatus(this.m_pParam.statusId)
    this.lastTime = time
    return actionMs >= this.m_pParam.time && this.notify(MainNotes.GUIDE_STATRT_RESCUR)
  }
}

/** The element of the coffer that is opened in the humans' tutorial. */
const LESSON_COFFER = 2

/** Ends the step when the role has been opening for more than `time` ms, or when there is nothing to open. */
class role_2013 extends ImmobileAction<unknown> {
  private readonly coffer = new Held()

  protected override step(sliceMs: number): boolean {
    const coffer = this.coffer.entity ?? this.coffer.hold(cofferOfColor(LESSON_COFFER))
    const isDone = coffer?.boxComp?.openCount !== 0 || this.updateAction(this.m_pEntity.attributeComp.openBoxUid !== '', sliceMs) > this.m_pParam.time
    return isDone && this.endStepOf(RoleType.HUMAN)
  }
}

registerScripts({ role_2006, role_2010, role_2013 })
