import { ModuleState } from '#common/define/Enums'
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
  /** Also called when the cache drops the closed window; by then the bag may hold new things. */
  override onClose(): void {
    if (this.moduleState === ModuleState.OPENED) MVCMgr.itemProxy.clearNewFlag()
    super.onClose()
  }
}

export const register = defineModule(UIDefine.ItemSelect, ItemSelectMediator)
