import { CombatApi } from '#battle/context/CombatApi'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { fitScreen } from '#battle/hud/notices/pieces/views'
import { OwnSound } from '#battle/scripts/OwnSound'
import { MainNotes } from '#common/define/MainNotes'
import { SoundEnum } from '#common/define/SoundEnum'
import { globalBus } from '#framework/LocalEventDispatcher'
import type { TimerId } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTransition } from '#platform/ui/FuiTransition'

/** A danger that comes back within this time doesn't restart blink and sound. */
const STOP_DELAY_MS = 500

/** Makes the screen's edge blink for as long as a danger lasts. The warning is a child of the HUD only while it is shown. */
export class BattleBaseWarnUI extends BaseBattleUI {
  protected blink!: FuiTransition
  protected readonly sound = new OwnSound(SoundEnum.HuanManXinTiao)
  private host: FuiComponent | null = null
  private stopTimer: TimerId = 0

  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
    this.blink = this.getTransition('t0')
    fitScreen(this)
    CombatApi.scope.listen(globalBus(), MainNotes.WINDOW_RESIZE, () => fitScreen(this))
  }

  setParent(host: FuiComponent): void {
    this.host = host
  }

  /** The role that is controlled or watched from now on. */
  setEntity(_entity: CoreEntity | null): void {}

  startTransition(): void {
    this.cancelStop()
    if (this.parent && this.blink.playing) return
    this.host?.addChild(this)
    this.blink.play(null, -1)
    this.playAudio()
  }

  stopTransition(): void {
    if (this.parent && !this.stopTimer) this.stopTimer = CombatApi.scope.once(this.hide.bind(this), STOP_DELAY_MS)
  }

  playAudio(): void {
    this.sound.play()
  }

  protected stopAudio(): void {
    this.sound.stop()
  }

  override dispose(): void {
    this.cancelStop()
    this.stopAudio()
    super.dispose()
  }

  private hide(): void {
    this.stopTimer = 0
    this.removeFromParent()
    this.blink.stop()
    this.stopAudio()
  }

  private cancelStop(): void {
    CombatApi.scope.cancel(this.stopTimer)
    this.stopTimer = 0
  }
}
