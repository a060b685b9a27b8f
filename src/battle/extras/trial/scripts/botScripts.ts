/** What the other players of a trial do. */
import { CombatApi } from '#battle/context/CombatApi'
import { hasRule } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import type { OpenBoxPush } from '#battle/define/pushes'
import { cofferOfColor } from '#battle/extras/guide/actors'
import { TrialScript } from '#battle/extras/trial/scripts/TrialScript'
import { StatusDefine } from '#common/define/StatusDefine'

/** ms */
const REPORT_EVERY = 100

/** Keeps the server told of where a role is that this client walks. */
class ATGuide_1006 extends TrialScript {
  private gathered = 0
  private reported = { x: 0, y: 0 }

  protected override step(sliceMs: number): boolean {
    const { sceneX: x, sceneY: y } = this.m_pEntity.positionComp
    this.gathered += sliceMs
    if (this.gathered <= REPORT_EVERY) return false
    this.gathered = 0
    if (x === this.reported.x && y === this.reported.y) return false
    this.reported = { x, y }
    this.command('setHeroPosByClient', { pos: this.reported })
    return false
  }
}

/** Acts out the opening of a coffer, on this client only. Without a coffer of that colour it ends at once. */
abstract class Opener<Param> extends TrialScript<Param & { color: number; openTime: number }> {
  protected opening: OpenBoxPush | undefined
  /** ms of what it is doing. */
  protected left = 0

  protected override start(): boolean {
    this.left = this.m_pParam.openTime
    this.open()
    return !this.opening
  }

  protected open(): void {
    const coffer = cofferOfColor(this.m_pParam.color)
    this.opening = coffer && { userID: this.m_pEntity.ownerBattleUserId, boxId: coffer.key }
    if (this.opening) CombatApi.link.boxes.doBroOpenBox(this.opening)
  }

  protected runsOut(sliceMs: number): boolean {
    this.left -= sliceMs
    return this.left <= 0
  }
}

/** Opens and rests in turn, until somebody disturbs it. */
class ATGuide_1009 extends Opener<{ idleTime: number; removeCancel?: unknown }> {
  private hpBefore = 0
  private isResting = false

  protected override start(): boolean {
    this.hpBefore = this.m_pEntity.attributeComp.hp
    return super.start()
  }

  protected override step(sliceMs: number): boolean {
    if (this.m_pEntity.attributeComp.hp < this.hpBefore || hasRule(this.m_pEntity, StatusDefine.STATUS_TYPE_LINGYU)) {
      this.cancel()
      return true
    }
    if (!this.isResting && this.runsOut(sliceMs)) this.setResting(true)
    if (this.isResting && this.runsOut(sliceMs)) this.setResting(false)
    return false
  }

  protected override release(): void {
    if ('removeCancel' in this.m_pParam && !CombatApi.scope.closed) this.cancel()
  }

  private setResting(isResting: boolean): void {
    this.isResting = isResting
    this.left = isResting ? this.m_pParam.idleTime : this.m_pParam.openTime
    if (isResting) this.cancel()
    else this.open()
  }

  private cancel(): void {
    if (this.opening) CombatApi.link.boxes.doeBroCancelOpenBox(this.opening)
  }
}

/** Opens one stage, and tells the server that the coffer now has `cnt`. */
class ATGuide_1012 extends Opener<{ cnt: number }> {
  private state: 'opening' | 'asked' | 'settled' = 'opening'

  protected override step(sliceMs: number): boolean {
    if (this.state !== 'opening') return this.state === 'settled'
    if (!cofferOfColor(this.m_pParam.color)?.boxComp?.isOpening) this.open()
    const { opening } = this
    if (!opening || !this.runsOut(sliceMs)) return false
    this.state = 'asked'
    this.command('setSafeBoxOpenCntByClient', { boxId: opening.boxId, cnt: this.m_pParam.cnt }, () => {
      CombatApi.link.boxes.doOpenBoxFinish(opening)
      this.state = 'settled'
    })
    return false
  }
}

registerScripts({ ATGuide_1006, ATGuide_1009, ATGuide_1012 })
