/*
 * Makes the pack page show smoney packs by overriding its page type.
 */
import { ShopPageType } from '#common/define/Enums'
import { UiMoneyPanel } from '#modules/Store/unopened/panel/UiMoneyPanel'

export class UiSMoneyPanel extends UiMoneyPanel {
  protected override readonly pageType = ShopPageType.SMONEY
}
