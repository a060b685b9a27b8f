/*
 * Sets the icon scale of the shared recommendation cell to 1.
 */
import { StoreRecommendItem } from '#widgets/features/shop/figures/StoreRecommendItem'

export class UiRecommendItem extends StoreRecommendItem {
  protected override readonly iconScale = 1
}
