/*
 * Counts the chests the player holds and offers ways to more experience: the chest screen, or one
 * of two double-experience items. The count is taken only when setUpLevelData is called, so it has
 * to be called again to follow changes. Both item buttons share useOrBuy, which picks bag or shop
 * by the stock.
 */
import { BagPage, BoxScreen, ItemId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import type { FuiObject } from '#platform/ui/FuiObject'
import { StoreMgr } from '#widgets/features/shop/StoreMgr'

/** Shows a player without books where he can get experience. */
export class RoleBookUpLevelWin extends OwnedWindow {
  protected override frameOptions = { showClose: true }
  private txtChest!: FuiObject

  setUpLevelData(): void {
    // Empty entries are left out: two chests and a null give 2, and a missing boxList gives 0.
    this.txtChest.text = Object.values(GlobalValue.userInfo.boxList ?? {}).filter(Boolean).length
  }

  @Click('btnClose')
  onCloseClick(): void {
    this.hide()
  }

  @Click('btnGo')
  onGo(): void {
    ModuleMgr.openModule(UIDefine.Box, true, { type: BoxScreen.SLOTS })
  }

  @Click('btnExp0')
  onExpTime(): void {
    this.useOrBuy(ItemId.DOUBLE_EXP_TIME, 20_003)
  }

  @Click('btnExp1')
  onExpCount(): void {
    this.useOrBuy(ItemId.DOUBLE_EXP_COUNT, 20_002)
  }

  private useOrBuy(itemID: ItemId, shopID: number): void {
    // A single item in stock is enough to open the bag at it; the purchase starts only when there
    // is none.
    if (MVCMgr.itemProxy.getCanItemTotalAmount(itemID) > 0) ModuleMgr.openModule(UIDefine.Bag, true, { gotoPage: BagPage.All, itemID })
    else StoreMgr.inst.buyItem(shopID)
  }
}
