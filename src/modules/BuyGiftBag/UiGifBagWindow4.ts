import { BaseGiftBagWindow } from '#modules/BuyGiftBag/BaseGiftBagWindow'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { ShopTypeData } from '#tables/readers/ShopConfig'

/** The skill equipment of a camp. The currency is part of the buttons' look. */
export class UiGifBagWindow4 extends BaseGiftBagWindow {
  protected showOption(button: FuiButton, { showPrice }: ShopTypeData): void {
    button.text = showPrice
  }
}
