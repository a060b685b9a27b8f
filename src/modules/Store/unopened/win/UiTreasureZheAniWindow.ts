/*
 * Plays an animation without a modal layer and closes through closeWindow on leaving.
 */
import { TreasureAnimationWindow } from '#widgets/features/shop/treasure/TreasureAnimationWindow'

export class UiTreasureZheAniWindow extends TreasureAnimationWindow {
  override showModal = false

  protected leave(): void {
    this.closeWindow()
  }
}
