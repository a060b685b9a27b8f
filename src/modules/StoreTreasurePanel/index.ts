/*
 * Registers the treasure tab of the shop. The mediator gets its tab behaviour from
 * StoreTabMediator and its view from StoreTreasureWindow, and the merged StartRecords entry types
 * the module's start parameters as StoreTabParams.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { StoreTreasureWindow } from '#modules/StoreTreasurePanel/StoreTreasureWindow'
import type { StoreTabParams } from '#widgets/features/shop/StoreDefine'
import { StoreTabMediator } from '#widgets/features/shop/StoreTabMediator'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    StoreTreasurePanel: StoreTabParams
  }
}

class StoreTreasureMediator extends StoreTabMediator(StoreTreasureWindow) {}

export const register = defineModule(UIDefine.StoreTreasurePanel, StoreTreasureMediator)
