/*
 * Registers the upgrade window as a module and ties the type of its opening parameters to the name
 * `ItemUpdate`.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { ItemUpdateOpenParams } from '#modules/ItemUpdate/ItemUpdateWindow'
import { ItemUpdateWindow } from '#modules/ItemUpdate/ItemUpdateWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    ItemUpdate: ItemUpdateOpenParams
  }
}

class ItemUpdateMediator extends OneWindowMediator<ItemUpdateOpenParams>(ItemUpdateWindow, 'uiCom', { showLoading: true }) {
  /**
   * The levels' experience comes from a table, so the module names it here for its window.
   */
  override configFiles = ['equipLevelUpExp.csv']
}

export const register = defineModule(UIDefine.ItemUpdate, ItemUpdateMediator)
