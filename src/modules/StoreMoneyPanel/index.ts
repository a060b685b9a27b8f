/*
 * Defines the StoreMoneyPanel module with a mediator made from its window.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { StoreMoneyWindow } from '#modules/StoreMoneyPanel/StoreMoneyWindow'
import type { StoreTabParams } from '#widgets/features/shop/StoreDefine'
import { StoreTabMediator } from '#widgets/features/shop/StoreTabMediator'

/**
 * Merged into the shared interface at compile time, so that this module's start parameters have a
 * type.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    StoreMoneyPanel: StoreTabParams
  }
}

class StoreMoneyMediator extends StoreTabMediator(StoreMoneyWindow) {}

export const register = defineModule(UIDefine.StoreMoneyPanel, StoreMoneyMediator)
