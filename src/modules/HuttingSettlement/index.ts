/*
 * Registers the hunting result window as a module and ties its name to the type of its start
 * parameters.
 */
import type { SettlementParams } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { HuttingSettlementWindow } from '#modules/HuttingSettlement/HuttingSettlementWindow'

declare module '#framework/module/startRecords' {
  // Merges one more key into the existing interface. This matters to the type checker only and
  // does nothing at run time.
  interface StartRecords {
    HuttingSettlement: SettlementParams
  }
}

class HuttingSettlementMediator extends OneWindowMediator<SettlementParams>(HuttingSettlementWindow, 'UISkin', { showLoading: false }) {}

export const register = defineModule(UIDefine.HuttingSettlement, HuttingSettlementMediator)
