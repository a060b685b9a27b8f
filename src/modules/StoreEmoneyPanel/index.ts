/*
 * Defines the StoreEmoneyPanel module with a mediator made from its window.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { StoreEmoneyWindow } from '#modules/StoreEmoneyPanel/StoreEmoneyWindow'
import type { StoreTabParams } from '#widgets/features/shop/StoreDefine'
import { StoreTabMediator } from '#widgets/features/shop/StoreTabMediator'

/**
 * Adds the parameters the module starts with to the shared interface, for the type checker alone.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    StoreEmoneyPanel: StoreTabParams
  }
}

class StoreEmoneyMediator extends StoreTabMediator(StoreEmoneyWindow) {}

export const register = defineModule(UIDefine.StoreEmoneyPanel, StoreEmoneyMediator)
