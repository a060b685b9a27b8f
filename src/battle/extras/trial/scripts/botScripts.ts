/** Scripts of the other players in trials. */
import { CombatApi } from '#battle/context/CombatApi'
import { cofferOfColor, hasRule } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import type { OpenBoxPush } from '#battle/define/pushes'
import { TrialScript } from '#battle/extras/trial/scripts/TrialScript'
import { StatusDefine } from '#common/define/StatusDefine'

const REPORT_INTERVAL_MS = 100

/** Reports the place of a role to the server while this client moves it. */
class ATGuide_1006 extends TrialScript {
  private sinceReportMs = 0
  private reported = { x: 0, y: 0 }

  protected override step(sliceMs: number): boolean {
    const { sceneX: x, sceneY: y } = this.m_pEntity.positionComp
    this.sinceReportMs += sliceMs
    if (this.sinceReportMs <= REPORT_INTERVAL_MS) return false
    this.sinceReportMs = 0
    if (x === this.reported.x && y === this.reported.y) return false
    this.reported = { x, y }
    this.command('setHeroPosByClient', { pos: this.reported })
    return false
  }
}

/** Shows the opening of a coffer, on this client only. Ends at once if there is no coffer of that colour. */
abstract class Opener<Param> extends TrialScript<Param & { color: number; openTime: number }> {
  protected opening: OpenBoxPush | undefined
  /** The remaining time of the opening or of the pause. */
  protected remainingMs = 0

  protected override start(): boolean {
    this.remainingMs = this.m_pParam.openTime
    this.open()
    return !this.opening
  }

  protected open(): void {
    const coffer = cofferOfColor(this.m_pParam.color)
    this.opening = coffer && { userID: this.m_pEntity.ownerBattleUserId, boxId: coffer.key }
    if (this.opening) CombatApi.link.boxes.doBroOpenBox(this.opening)
  }

  protected isOver(sliceMs: number): boolean {
    this.remainingMs -= sliceMs
    return this.remainingMs <= 0
  }
}

/** Opens the coffer again and again, with pauses, until somebody disturbs the role. */
class ATGuide_1009 extends Opener<{ idleTime: number; removeCancel?: unknown }> {
  private hpBefore = 0
  private isPausing = false

  protected override start(): boolean {
    this.hpBefore = this.m_pEntity.attributeComp.hp
    return super.start()
  }

  protected override step(sliceMs: number): boolean {
    if (this.m_pEntity.attributeComp.hp < this.hpBefore || hasRule(this.m_pEntity, StatusDefine.STATUS_TYPE_LINGYU)) {
      this.cancel()
      return true
    }
    if (!this.isPausing && this.isOver(sliceMs)) this.setPausing(true)
    if (this.isPausing && this.isOver(sliceMs)) this.setPausing(false)
    return false
  }

  protected override release(): void {
    if ('removeCancel' in this.m_pParam && !CombatApi.scope.closed) this.cancel()
  }

  private setPausing(isPausing: boolean): void {
    this.isPausing = isPausing
    this.remainingMs = isPausing ? this.m_pParam.idleTime : this.m_pParam.openTime
    if (isPausing) this.cancel()
    else this.open()
  }

  private cancel(): void {
    if (this.opening) CombatApi.link.boxes.doeBroCancelOpenBox(this.opening)
  }
}

/** Opens one stage, and reports to the server that the coffer now has `cnt` stages. */
class ATGuide_1012 extends Opener<{ cnt: number }> {
  private state: 'opening' | 'asked' | 'settled' = 'opening'

  protected override step(sliceMs: number): boolean {
    if (this.state !== 'opening') return this.state === 'settled'
    if (!cofferOfColor(this.m_pParam.color)?.boxComp?.isOpening) this.open()
    const { opening } = this
    if (!opening || !this.isOver(sliceMs)) return false
    this.state = 'asked'
    this.command('setSafeBoxOpenCntByClient', { boxId: opening.boxId, cnt: this.m_pParam.cnt }, () => {
      CombatApi.link.boxes.doOpenBoxFinish(opening)
      this.state = 'settled'
    })
    return false
  }
}

registerScripts({ ATGuide_1006, ATGuide_1009, ATGuide_1012 })
