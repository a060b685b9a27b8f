/*
 * Reports a touch by sending the cell itself over the store bus; what the touch leads to is up to
 * the listeners.
 */
import { storeBus } from '#modules/Store/unopened/storeBus'
import { StoreRecommendRoleItem } from '#widgets/features/shop/figures/StoreRecommendRoleItem'
import { StoreEvent } from '#widgets/features/shop/StoreDefine'

export class UiRecommendRoleItem extends StoreRecommendRoleItem {
  onTouch(): void {
    storeBus().dispatchEvent(StoreEvent.CLICK_RECOMMEND_ITEM, this)
  }
}
