/*
 * Defines the StoreGoodsPanel module with a mediator made from its window.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { StoreGoodsWindow } from '#modules/StoreGoodsPanel/StoreGoodsWindow'
import type { StoreTabParams } from '#widgets/features/shop/StoreDefine'
import { StoreTabMediator } from '#widgets/features/shop/StoreTabMediator'

/**
 * Extends the shared interface by this module's start parameters, which exist for type checks and
 * vanish at run time.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    StoreGoodsPanel: StoreTabParams
  }
}

class StoreGoodsMediator extends StoreTabMediator(StoreGoodsWindow) {}

export const register = defineModule(UIDefine.StoreGoodsPanel, StoreGoodsMediator)
