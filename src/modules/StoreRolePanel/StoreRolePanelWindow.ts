/*
 * Hosts the figure page, whose team page is chosen by the start parameters. Changed and added
 * roles refresh the list, and closing cancels a refill of the page.
 */
import { FigurePage } from '#widgets/features/shop/figures/FigurePage'
import { StoreRoleListItem } from '#widgets/features/shop/figures/StoreRoleListItem'
import type { StoreTabParams } from '#widgets/features/shop/StoreDefine'
import { StoreTabWindow } from '#widgets/features/shop/StoreTabWindow'
import { PriceCom } from '#widgets/money/PriceCom'

/** Serves three tabs: humans, ghosts and skins. */
export class StoreRolePanelWindow extends StoreTabWindow<FigurePage> {
  protected override initComponents(): void {
    this.registerComponent('MainUI', FigurePage)
    this.registerComponent('StoreRoleListItem', StoreRoleListItem)
    this.registerComponent('PriceCom1', PriceCom)
  }

  /**
   * The human page is the default when no pageName is given.
   */
  override onStartUp({ pageName = 'human', gotoShopId }: StoreTabParams): void {
    this.page.onTeamPageChange(pageName)
    // Comes after the page change, so the selection applies to the chosen page; a missing or zero
    // id selects nothing here.
    if (gotoShopId) this.page.selectRole(gotoShopId)
  }

  $ROLE_DATA_UPDATE(): void {
    this.page.refreshRoleList()
  }

  $ROLE_DATA_ADD(): void {
    this.page.refreshRoleList()
  }

  override onClose(): void {
    this.page.cancelRefill()
  }
}
