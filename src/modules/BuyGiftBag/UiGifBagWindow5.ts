import { OddsGiftBagWindow } from '#modules/BuyGiftBag/OddsGiftBagWindow'

/** The props of a camp. */
export class UiGifBagWindow5 extends OddsGiftBagWindow {
  protected override initView(): void {
    super.initView()
    this.goodsIcon.visible = false
  }
}
