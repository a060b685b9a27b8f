/*
 * Shows the goods of the item page in a virtual list, whose renderer looks goods up by index in an
 * array read once per page. After the count is set, the page can scroll to a wanted item and
 * select it.
 */
import { ShopPageType } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { ShopConfig } from '#tables/readers/ShopConfig'
import type { StoreGoodsListItem } from '#widgets/features/shop/goods/StoreGoodsListItem'

/** The goods of the item page. */
export class GoodsPage extends MyFuiComponent {
  private goodsList!: FuiList
  private readonly goods = ShopConfig.inst.getItemsByPageType(ShopPageType.ITEM)

  override onConstruct(): void {
    super.onConstruct()
    this.goodsList.setVirtual()
    this.goodsList.itemRenderer = (index, cell: StoreGoodsListItem) => cell.setData(this.goods[index].shopID)
  }

  initData(gotoShopId?: number): void {
    // The count comes first, because selectGoods scrolls to an index that the list must already
    // have.
    this.updateData()
    if (gotoShopId) this.selectGoods(gotoShopId)
  }

  /** Draws every card in view anew, so that all sold-out marks are right. */
  updateData(): void {
    this.goodsList.numItems = this.goods.length
  }

  selectGoods(shopId: number): void {
    const index = this.goods.findIndex(({ id }) => id === shopId)
    // An id that isn't on this page leaves scroll position and selection as they were.
    if (index < 0) return
    this.goodsList.scrollToView(index)
    this.goodsList.selectedIndex = index
  }
}
