/*
 * Hosts the recommendations as a tab of the shop. Start-up builds the lists and then selects a
 * role; changed or added roles make the page set its selected role again, and closing resets the
 * page.
 */
import { RecommendTabPage } from '#modules/StoreRecommendPanel/RecommendTabPage'
import { StoreRecommendItem } from '#widgets/features/shop/figures/StoreRecommendItem'
import { StoreRecommendRoleItem } from '#widgets/features/shop/figures/StoreRecommendRoleItem'
import type { StoreTabParams } from '#widgets/features/shop/StoreDefine'
import { StoreTabWindow } from '#widgets/features/shop/StoreTabWindow'
import { PriceCom } from '#widgets/money/PriceCom'

export class StoreRecommendWindow extends StoreTabWindow<RecommendTabPage> {
  protected override initComponents(): void {
    this.registerComponent('MainUI', RecommendTabPage)
    this.registerComponent('RecommendRoleItem', StoreRecommendRoleItem)
    this.registerComponent('RecommendItem', StoreRecommendItem)
    // Two resources with different names share one price class.
    this.registerComponent('PriceCom1', PriceCom)
    this.registerComponent('PriceCom3', PriceCom)
  }

  override onStartUp({ moneyType }: StoreTabParams): void {
    this.page.showRecommendations()
    // Runs after the lists are shown; the value it selects by arrives in moneyType.
    this.page.selectRole(moneyType)
  }

  $ROLE_DATA_UPDATE(): void {
    this.page.setSelectRole()
  }

  $ROLE_DATA_ADD(): void {
    this.page.setSelectRole()
  }

  override onClose(): void {
    this.page.reset()
  }
}
