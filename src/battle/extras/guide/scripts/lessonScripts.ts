/** What helps the player's own role through a lesson. */

import { CombatApi } from '#battle/context/CombatApi'
import { registerScripts } from '#battle/context/ScriptDefine'
import { cofferOfColor, playerOf } from '#battle/extras/guide/actors'
import { BattleGuideMgr } from '#battle/extras/guide/BattleGuideMgr'
import type { DirectorStep } from '#battle/extras/guide/DirectorStep'
import type { GuideJump } from '#battle/extras/guide/scripts/GuideScript'
import { GuideScript, ON_POINT } from '#battle/extras/guide/scripts/GuideScript'
import type { GuideOverlay } from '#battle/hud/panel/HudOverlays'
import { Held } from '#battle/scripts/Held'
import { RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { now } from '#platform/engine/time'

interface Practice {
  skinStep?: GuideJump
  data?: DirectorStep
  hand_ui?: GuideOverlay
}

/** ms from a use of the skill until it is ready again, and between further tries. */
const FIRST_RESET = 200
const NEXT_RESET = 500

/** Keeps a skill ready. One that costs souls is practised until the ghost stands at the coffer. */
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
    if (useSoul && this.offFrom(coffer?.gxpos ?? 0, coffer?.gypos ?? 0) <= ON_POINT) return this.jump(this.m_pExData.skinStep)
    if (useSoul ? attributeComp.soulNum > this.souls : skill.isCd) this.makeReady(sliceMs)
    else {
      this.souls = attributeComp.soulNum
      this.untilReset = FIRST_RESET
    }
    return false
  }

  private makeReady(sliceMs: number): void {
    if (this.untilReset <= 0) {
      BattleGuideMgr.instance.resetSkillCd(this.m_pExData.data)
      this.untilReset = NEXT_RESET
    }
    this.showHint(this.m_pExData.hand_ui)
    this.untilReset -= sliceMs
  }
}

/** While the role is at its work, a status holds it still. Work that breaks off begins anew. */
abstract class Hold<Param> extends GuideScript<Param & { time: number; statusId: number }> {
  /** ms; -1: it isn't working. */
  private held = -1

  /** Returns for how long the role has been working. */
  protected hold(isWorking: boolean, elapsedMs: number): number {
    const { statusComp: statuses, roleMoveComp: move } = this.m_pEntity
    if (isWorking && this.held < 0) {
      CombatApi.link.moves.stopMove()
      move.stopMove()
      statuses.addStatus(this.m_pParam.statusId)
    } else if (!isWorking && this.held >= 0) statuses.removeStatus(this.m_pParam.statusId)
    this.held = isWorking ? Math.max(this.held, 0) + elapsedMs : -1
    return this.held
  }
}

/** Tells when the rescue of one teammate has lasted `time` ms of the device's clock. */
class role_2010 extends Hold<{ tragetUid: number }> {
  private targetUserId: string | undefined
  private lastTime: number | undefined

  protected override start(): boolean {
    this.targetUserId = playerOf(this.m_pParam.tragetUid)?.userID
    return false
  }

  protected override step(): boolean {
    const time = now()
    const held = this.hold(this.m_pEntity.attributeComp.rescueUserId === this.targetUserId, time - (this.lastTime ?? time))
    this.lastTime = time
    return held >= this.m_pParam.time && this.tell(MainNotes.GUIDE_STATRT_RESCUR)
  }
}

/** The element of the coffer that the humans' tutorial opens. */
const LESSON_COFFER = 2

/** Ends the step when the role has been opening for more than `time` ms, or when there is nothing to open. */
class role_2013 extends Hold<unknown> {
  private readonly coffer = new Held()

  protected override step(sliceMs: number): boolean {
    const coffer = this.coffer.entity ?? this.coffer.hold(cofferOfColor(LESSON_COFFER))
    const isDone = coffer?.boxComp?.openCount !== 0 || this.hold(this.m_pEntity.attributeComp.openBoxUid !== '', sliceMs) > this.m_pParam.time
    return isDone && this.endStepOf(RoleType.HUMAN)
  }
}

registerScripts({ role_2006, role_2010, role_2013 })
