import type { ShopTypeData } from '#tables/readers/ShopConfig'
import type { PriceCom } from '#widgets/money/PriceCom'

export function showPrice(tag: PriceCom, goods: ShopTypeData): void {
  // Goods that are only shown have no currency.
  if (goods.showCurrencyType) tag.setMoneyType(goods.showCurrencyType)
  tag.price = goods.showPrice
}
