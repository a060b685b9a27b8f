import type { SceneElementComp } from '#battle/comps/SceneElementComp'
import { CombatApi } from '#battle/context/CombatApi'
import { registerScripts } from '#battle/context/ScriptDefine'
import { SCENEELEMENT_ESCAPE_DOOR_STATUS } from '#battle/define/BattleEnums'
import { ElementScript } from '#battle/scripts/elements/ElementScript'
import { HeldEffect } from '#battle/scripts/HeldEffect'
import { OwnSound } from '#battle/scripts/OwnSound'
import { GlobalValue } from '#common/GlobalValue'

/** The numbers from 0 are also the indexes of their effects in `effect` of the table cell. */
enum Phase {
  closed = -1,
  waking,
  open,
  handled,
  /** The element is still being handled, but the effect of `handled` has ended. */
  held,
  escaped,
}

/** The effect on the human who gets away. */
const ESCAPE_EFFECT = 6014

/** The escape door, which is activated for the last human. */
export class sceneElement_3004 extends ElementScript<{ effect: number[]; soundDistance: number; soundId?: number }> {
  private phase = Phase.closed
  private readonly effects = Array.from({ length: Phase.escaped }, () => new HeldEffect())
  private hum = new OwnSound()

  protected override start(): boolean {
    this.hum = new OwnSound(this.m_pParam.soundId)
    return false
  }

  protected override step(): boolean {
    const state = this.m_pEntity.sceneElementComp
    if (!state || CombatApi.battleProxy.getAliveHumNum() > 1) return false
    if (GlobalValue.isInSettlement) this.hum.stop()
    else this.hum.keepWithin(Math.sqrt(this.squaredDistanceTo(CombatApi.viewEntity)), this.m_pParam.soundDistance)

    const next = this.nextPhase(state)
    if (next === this.phase) return false
    this.phase = next
    if (next === Phase.escaped) this.showEscape(state)
    else this.show(next)
    return false
  }

  protected override release(): void {
    this.hum.stop()
    for (const effect of this.effects) effect.remove()
  }

  private nextPhase({ playActivate, status, handleUserID, handleOver }: SceneElementComp): Phase {
    const { phase } = this
    if (phase === Phase.closed && playActivate === 1) return Phase.waking
    if (phase <= Phase.waking && status === SCENEELEMENT_ESCAPE_DOOR_STATUS.activate) return Phase.open
    if (phase === Phase.open && handleUserID) return Phase.handled
    if ((phase === Phase.handled || phase === Phase.held) && !handleUserID) return Phase.open
    if (phase === Phase.handled && !this.effects[Phase.handled].entity) return Phase.held
    return handleOver === 1 ? Phase.escaped : phase
  }

  /** Shows the phase's effect. If it existed already, the other effects are hidden. */
  private show(phase: Phase): void {
    const wanted = this.effects[phase]
    // Its effect starts from the beginning for each handling.
    if (phase === Phase.open) this.effects[Phase.handled].remove()
    if (!wanted.entity) wanted.create(this.m_pParam.effect[phase], { source: this.m_pEntity })
    else for (const effect of this.effects) effect.show(effect === wanted)
  }

  private showEscape({ handleUserID }: SceneElementComp): void {
    const source = this.m_pCreator.getHeroEntityByUserId(handleUserID)
    if (source) this.m_pCreator.createEffect(ESCAPE_EFFECT, { source })
  }
}

registerScripts({ sceneElement_3004 })
