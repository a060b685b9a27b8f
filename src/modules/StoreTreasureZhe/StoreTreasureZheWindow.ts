/*
 * Plays the discount animation without a modal layer, so the tab below stays usable. leave closes
 * the whole module, not just this window.
 */
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { TreasureAnimationWindow } from '#widgets/features/shop/treasure/TreasureAnimationWindow'

/** Announces a new discount on the draws. */
export class StoreTreasureZheWindow extends TreasureAnimationWindow {
  override showModal = false

  protected leave(): void {
    ModuleMgr.closeModule(UIDefine.StoreTreasureZhe)
  }
}
