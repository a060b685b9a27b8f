/*
 * Puts the star bag into a store window, which sets the content's minimum and close handler and
 * fills it at start-up.
 */
import { TreasureWindow } from '#modules/Store/unopened/win/TreasureWindow'
import { StarBag } from '#widgets/features/shop/treasure/StarBag'

export class UiTreasureGiftBagWindow extends TreasureWindow<StarBag> {
  protected override initComponents(): void {
    this.registerComponent('TreasureGiftBag', StarBag)
  }

  protected override initEvent(): void {
    this.content.fewest = 0
    // A purchase disposes the window; otherwise it is closed normally.
    this.content.close = (hasBought) => (hasBought ? this.dispose() : this.closeWindow())
  }

  override onStartUp(): void {
    this.content.setGiftBag()
  }
}
