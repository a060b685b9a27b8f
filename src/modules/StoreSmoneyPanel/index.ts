/*
 * Defines the StoreSmoneyPanel module with a mediator made from its window.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { StoreSmoneyWindow } from '#modules/StoreSmoneyPanel/StoreSmoneyWindow'
import type { StoreTabParams } from '#widgets/features/shop/StoreDefine'
import { StoreTabMediator } from '#widgets/features/shop/StoreTabMediator'

/**
 * Adds a typed entry for the start parameters to the shared interface, without any code at run
 * time.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    StoreSmoneyPanel: StoreTabParams
  }
}

class StoreSmoneyMediator extends StoreTabMediator(StoreSmoneyWindow) {}

export const register = defineModule(UIDefine.StoreSmoneyPanel, StoreSmoneyMediator)
