/*
 * Sells star coins in portions, one by default. Closing hides the window, so it can be filled
 * again with another count.
 */
import { TreasurePopup } from '#modules/StoreTreasurePanel/win/TreasurePopup'
import { StarBag } from '#widgets/features/shop/treasure/StarBag'

export class StoreTreasureGiftBagWin extends TreasurePopup<StarBag> {
  constructor() {
    super('TreasureGiftBag', StarBag)
    this.content.close = () => this.hide()
  }

  setGiftBag(count = 1): void {
    this.content.setGiftBag(count)
  }
}
