/*
 * Registers the window for choosing a prop as a module and declares the type of its start
 * parameters.
 */
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { ItemSelectOpenParams } from '#modules/ItemSelect/ItemSelectWindow'
import { ItemSelectWindow } from '#modules/ItemSelect/ItemSelectWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    ItemSelect: ItemSelectOpenParams
  }
}

class ItemSelectMediator extends OneWindowMediator<ItemSelectOpenParams>(ItemSelectWindow, 'ItemSelectUI', { showLoading: true }) {
  /**
   * The marks for new items are cleared on leaving, not on opening, so that the player can still
   * see them while he chooses.
   */
  protected override onLeave(): void {
    MVCMgr.itemProxy.clearNewFlag()
  }
}

export const register = defineModule(UIDefine.ItemSelect, ItemSelectMediator)
