import { ItemId } from '#common/define/enums/ItemId'
import { BagPage } from '#common/define/enums/screens'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { FuiObject } from '#platform/ui/FuiObject'
import { OwnedWindow } from '#widgets/features/OwnedWindow'
import { StoreMgr } from '#widgets/features/shop/StoreMgr'

const OFFERS: Record<string, { itemID: ItemId; shopID: number }> = {
  btnExp0: { itemID: ItemId.DOUBLE_EXP_TIME, shopID: 20_003 },
  btnExp1: { itemID: ItemId.DOUBLE_EXP_COUNT, shopID: 20_002 },
}

const BOX_SLOTS = 2

/** Tells a player without books where experience comes from. */
export class RoleBookUpLevelWin extends OwnedWindow {
  private txtChest!: FuiObject

  setUpLevelData(): void {
    this.txtChest.text = Object.values(GlobalValue.userInfo.boxList ?? {}).filter(Boolean).length
  }

  override buttonTrigger(name: string): void {
    if (name === 'btnClose') this.hide()
    else if (name === 'btnGo') ModuleMgr.openModule(UIDefine.Box, true, { type: BOX_SLOTS })
    else {
      const { itemID, shopID } = OFFERS[name]
      if (MVCMgr.itemProxy.getItemTotalAmount(itemID) > 0) ModuleMgr.openModule(UIDefine.Bag, true, { gotoPage: BagPage.All, itemID })
      else StoreMgr.inst.buyItem(shopID)
    }
  }
}
