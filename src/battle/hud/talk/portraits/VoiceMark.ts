import { CombatApi } from '#battle/context/CombatApi'
import { VoiceState } from '#battle/define/BattleEnums'
import { GlobalValue } from '#common/GlobalValue'
import type { TimerId } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { selectPage } from '#widgets/selectPage'

/** Whether the player of a portrait speaks. Spectators see it only in records. */
export class VoiceMark {
  private silenceTimer: TimerId = 0

  constructor(private readonly mark: FuiComponent) {
    mark.visible = !GlobalValue.isAudience
  }

  /** Returns whether he begins to speak now. */
  show(state: VoiceState): boolean {
    const page = this.mark.getController('state')
    const beginsToSpeak = state === VoiceState.Speaking && page.selectedIndex !== VoiceState.Speaking
    page.selectedIndex = state
    return beginsToSpeak
  }

  /** For records, which only say when he begins. */
  speakFor(ms: number): void {
    selectPage(this.mark, 'state', VoiceState.Speaking)
    this.mark.visible = true
    CombatApi.scope.cancel(this.silenceTimer)
    this.silenceTimer = CombatApi.scope.once(() => selectPage(this.mark, 'state', VoiceState.Silent), ms)
  }

  dispose(): void {
    CombatApi.scope.cancel(this.silenceTimer)
  }
}
