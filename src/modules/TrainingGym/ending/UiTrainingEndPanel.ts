/*
 * Plays the closing sound on construction, then waits for a touch and passes it on to the training
 * camp handler. Nothing here closes the panel, so its owner has to dispose it, which also logs the
 * closing.
 */
import { LogId } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { playSound } from '#modules/TrainingGym/gameLogic/sounds'
import { CMD } from '#net/CMD'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { AudioItem } from '#services/sound/AudioItem'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'

/** Covers a replay that has ended. A touch requests the reward; when it arrives, the settlement replaces this panel. */
export class UiTrainingEndPanel extends FuiComponent {
  private sound: AudioItem | undefined

  override onConstruct(): void {
    super.onConstruct()
    this.on(FuiEvents.TOUCH_BEGIN, () => TrainingCampHandler.instance.finishTraining())
    this.sound = playSound(SoundEnum.xunlianguanover)
  }

  setBlurBg(image: FuiComponent): void {
    // At index 0 the image lies behind the panel's other children.
    this.addChildAt(image, 0)
  }

  stopAudio(): void {
    this.sound?.stopEffect()
  }

  override dispose(): void {
    CMD.instance.operlog(LogId.Log_3520)
    super.dispose()
  }
}
