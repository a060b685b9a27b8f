/*
 * Plays the book animation without a modal layer: the sound starts before the base class takes the
 * parameters, and leaving disposes the window.
 */
import type { TreasureAnimationParams } from '#widgets/features/shop/treasure/TreasureAnimationWindow'
import { playBookSound, TreasureAnimationWindow } from '#widgets/features/shop/treasure/TreasureAnimationWindow'

export class UiTreasureOpenBookWindow extends TreasureAnimationWindow {
  override showModal = false

  override onStartUp(params?: TreasureAnimationParams): void {
    playBookSound()
    super.onStartUp(params)
  }

  protected leave(): void {
    this.dispose()
  }
}
