/*
 * Registers the window for selling as a module. Its start parameter is the item itself, not an
 * object around it, so callers pass the ItemInfo directly.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { ItemSellWindow } from '#modules/ItemSell/ItemSellWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    ItemSell: ItemInfo
  }
}

class ItemSellMediator extends OneWindowMediator<ItemInfo>(ItemSellWindow, 'ItemSellUI') {}

export const register = defineModule(UIDefine.ItemSell, ItemSellMediator)
