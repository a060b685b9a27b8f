/*
 * Defines the StoreRecommendPanel module with a mediator made from its window.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { StoreRecommendWindow } from '#modules/StoreRecommendPanel/StoreRecommendWindow'
import type { StoreTabParams } from '#widgets/features/shop/StoreDefine'
import { StoreTabMediator } from '#widgets/features/shop/StoreTabMediator'

/**
 * Gives the module's start parameters a type in the shared interface; nothing of this remains at
 * run time.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    StoreRecommendPanel: StoreTabParams
  }
}

class StoreRecommendMediator extends StoreTabMediator(StoreRecommendWindow) {}

export const register = defineModule(UIDefine.StoreRecommendPanel, StoreRecommendMediator)
