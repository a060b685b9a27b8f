/*
 * Registers the window for using items. Its opening parameter is the `ItemInfo` itself, so whoever
 * opens it hands over the item and not an id.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { ItemUseWindow } from '#modules/ItemUse/ItemUseWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    ItemUse: ItemInfo
  }
}

class ItemUseMediator extends OneWindowMediator<ItemInfo>(ItemUseWindow, 'ItemUseUI') {}

export const register = defineModule(UIDefine.ItemUse, ItemUseMediator)
