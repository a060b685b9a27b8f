import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { amountOf } from '#widgets/features/shop/goods/currencyPacks'
import { showPrice } from '#widgets/features/shop/showPrice'

/** A pack of currency whose look goes by its size. */
export class StoreSmoneyGoodsItem extends MyFuiComponent {
  shopData: ShopTypeData | null = null
  private itemLoader!: FuiLoader

  setData(pack: ShopTypeData): void {
    this.shopData = pack
    this.name = `goods${pack.shopID}`
    // Comes first, because the size may load other content into the loader.
    this.getControllerAt(0)!.selectedIndex = pack.currencyLevel
    const face = this.itemLoader.component!
    face.getChild('txtNum').text = amountOf(pack)
    showPrice(face.getChild('priceCom'), pack)
  }
}
