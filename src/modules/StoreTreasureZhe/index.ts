/*
 * Registers the discount animation as a module of its own with a single window, built from the
 * component TreasureZheAni. Callers open it through ModuleMgr by its UIDefine entry, and the
 * merged StartRecords entry types the parameters they pass.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { StoreTreasureZheWindow } from '#modules/StoreTreasureZhe/StoreTreasureZheWindow'
import type { TreasureAnimationParams } from '#widgets/features/shop/treasure/TreasureAnimationWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    StoreTreasureZhe: TreasureAnimationParams
  }
}

class StoreTreasureZheMediator extends OneWindowMediator<TreasureAnimationParams>(StoreTreasureZheWindow, 'TreasureZheAni', { showLoading: true }) {}

export const register = defineModule(UIDefine.StoreTreasureZhe, StoreTreasureZheMediator)
