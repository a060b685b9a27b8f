/*
 * Restarts the transition t0 at each start-up and, when it ends, runs the caller's callback and
 * then the subclass's leave; hiding the window stops the transition.
 */
import { above } from '#common/above'
import { SoundEnum } from '#common/define/SoundEnum'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'

export interface TreasureAnimationParams {
  /** Runs when the animation has played to its end. */
  cb?: () => void
}

export function playBookSound(): void {
  above.SoundMgr?.instance.playEffect(SoundEnum.TREASURE_BOOK)
}

/** Fills the screen, plays once and goes. */
export abstract class TreasureAnimationWindow extends MyModuleWindow {
  override adaptScreen = true
  override doAni = false
  private comAni!: FuiComponent

  protected abstract leave(): void

  override onStartUp(params?: TreasureAnimationParams): void {
    const animation = this.comAni.getTransition('t0')
    // A window started again while still playing begins from the start.
    animation.stop()
    animation.play(() => {
      // Runs before leave, while this window has not yet begun to go.
      params?.cb?.()
      this.leave()
    })
  }

  override onHide(): void {
    this.comAni.getTransition('t0').stop()
    super.onHide()
  }
}
