/*
 * Registers the rebate window as a module with this single window.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { RechargeRebateParams } from '#modules/RechargeRebate/RechargeRebateNewWindow'
import { RechargeRebateNewWindow } from '#modules/RechargeRebate/RechargeRebateNewWindow'

/**
 * Adds the type of the module's start parameters to the shared `StartRecords`. This exists only
 * for the type checker and leaves nothing at run time.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    RechargeRebate: RechargeRebateParams
  }
}

class RechargeRebateMediator extends OneWindowMediator<RechargeRebateParams>(RechargeRebateNewWindow, 'MainUI', { showLoading: true }) {}

export const register = defineModule(UIDefine.RechargeRebate, RechargeRebateMediator)
