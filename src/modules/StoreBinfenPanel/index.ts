/*
 * Defines the StoreBinfenPanel module, whose mediator is built around its window.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { StoreBinfenWindow } from '#modules/StoreBinfenPanel/StoreBinfenWindow'
import type { StoreTabParams } from '#widgets/features/shop/StoreDefine'
import { StoreTabMediator } from '#widgets/features/shop/StoreTabMediator'

/**
 * Declaration merging adds the start parameters to the shared interface; it has no effect at run
 * time.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    StoreBinfenPanel: StoreTabParams
  }
}

class StoreBinfenMediator extends StoreTabMediator(StoreBinfenWindow) {}

export const register = defineModule(UIDefine.StoreBinfenPanel, StoreBinfenMediator)
