/*
 * Registers the reward screen as a module and declares the type of its start parameters.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { ItemGainParams } from '#modules/ItemGain/ItemGainWindow'
import { ItemGainWindow } from '#modules/ItemGain/ItemGainWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    ItemGain: ItemGainParams
  }
}

class ItemGainMediator extends OneWindowMediator<ItemGainParams>(ItemGainWindow, 'ItemGainUI', { showLoading: true }) {
  override removeBundleWhenClose = false

  override startModule(params?: ItemGainParams, isPreload = false): void {
    // A second start with the same cookie only reports that the module is open, so the window
    // isn't filled again. Without a cookie no start counts as repeated, and each goes through.
    const isRepeated = this.delayCookie !== undefined && this.delayCookie === params?.delayCookie
    if (isRepeated) this.dispatchModuleOpenComplete()
    else super.startModule(params, isPreload)
  }
}

export const register = defineModule(UIDefine.ItemGain, ItemGainMediator)
