/*
 * Fills a row with the products that the store's configuration names and sells the season card
 * beside it. A click on a product and a click on the card both end in the same purchase call,
 * unless the player already has the card.
 */
import { StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import type { StoreEmoneyItem } from '#modules/StoreEmoneyPanel/StoreEmoneyItem'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { listOf } from '#tables/listOf'
import { RewardCard } from '#tables/readers/MonthCardConfig'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import { StoreConfig } from '#tables/readers/StoreConfig'
import { RechargePage } from '#widgets/features/shop/recharge/RechargePage'
import { selectPage } from '#widgets/selectPage'

/** The products that the tab's row lists, and the season card. */
export class EmoneyPage extends RechargePage {
  private itemList!: FuiList

  override onConstruct(): void {
    super.onConstruct()
    const { itemList } = this
    // Has to come before the loop, because addFromPool creates its cells from the default item.
    itemList.defaultItem = FuiPackage.itemUrl(UIDefine.StoreEmoneyPanel, 'EmoneyItem')
    for (const id of listOf(StoreConfig.inst.getTypeData(StorePage.EMoney)?.extraParams?.shopRmbList)) {
      // An id without a product row is skipped and leaves no empty cell.
      const product = ShopRMBConfig.inst.getTypeData(id)
      if (product) (itemList.addFromPool() as StoreEmoneyItem).setEmoneyItem(product)
    }
    // Turns off scrolling by touch; a list without a scroll pane has nothing to turn off.
    if (itemList.scrollPane) itemList.scrollPane.touchEnabled = false
    // Relies on setEmoneyItem having stored the product in the cell.
    itemList.onItemClick((cell: StoreEmoneyItem) => this.buyRmb(cell.shopRmbTD.id))
  }

  private buyRmb(productID: number): void {
    this.purchase.buy(productID)
  }

  protected updateSeasonBtn(): void {
    selectPage(this.emoneyMouth, 'c1', this.hasSeasonCard())
  }

  @Click('emoneyMouth')
  onEmoneyMouth(): void {
    // An owner is taken to the cards instead of paying a second time.
    if (this.hasSeasonCard()) this.openCards()
    else this.buyRmb(RewardCard.Season)
  }
}
