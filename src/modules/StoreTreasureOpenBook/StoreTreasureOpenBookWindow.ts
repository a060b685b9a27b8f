/*
 * Plays the book animation as a module of its own, starting the sound before the base class takes
 * the parameters.
 */
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { TreasureAnimationParams } from '#widgets/features/shop/treasure/TreasureAnimationWindow'
import { playBookSound, TreasureAnimationWindow } from '#widgets/features/shop/treasure/TreasureAnimationWindow'

/** The book that opens after every draw. */
export class StoreTreasureOpenBookWindow extends TreasureAnimationWindow {
  override onStartUp(params?: TreasureAnimationParams): void {
    playBookSound()
    super.onStartUp(params)
  }

  protected leave(): void {
    // Closes the module, where the store's variant just disposes its window.
    ModuleMgr.closeModule(UIDefine.StoreTreasureOpenBook)
  }
}
