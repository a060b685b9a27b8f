import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { clockText } from '#battle/hud/pieces/time'
import { FuiComponent } from '#platform/ui/FuiComponent'

export interface AltarRefusal {
  reason: string
  /** ms until that altar may be used again. */
  time?: number
  entity?: CoreEntity
}

/** A server that keeps refusing isn't asked more often than this. */
const MIN_WAIT_MS = 1000

/** Shows why nothing can be offered. When the altar's cooldown is over, it asks the server again by itself. */
export class UnableSacrifice extends FuiComponent {
  private remainTime = -1
  private remainTimeInt = -1
  private altar: CoreEntity | undefined

  setReason({ reason, time = Number.NaN, entity }: AltarRefusal): void {
    this.getChild('txtReason').text = reason
    this.altar = entity
    this.remainTime = Number.isFinite(time) ? Math.max(time, MIN_WAIT_MS) : -1
    this.remainTimeInt = -1
    this.onEscUpdate(0)
  }

  onEscUpdate(elapsed: number): void {
    if (this.remainTime <= 0) return
    this.remainTime -= elapsed
    const seconds = Math.ceil(this.remainTime / 1000)
    if (seconds <= 0 && this.altar) CombatApi.link.elements.openGongStation(this.altar, () => (this.remainTime = MIN_WAIT_MS))
    else if (seconds !== this.remainTimeInt) this.getChild('txtReason').text = `刚有人摆过贡品,${clockText(seconds)}后才能再次使用`
    this.remainTimeInt = seconds
  }
}

bindToBattleUi(UnableSacrifice, BATTLE_UI, 'UnableSacrifice')
