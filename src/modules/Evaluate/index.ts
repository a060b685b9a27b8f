/*
 * Registers the evaluation as a module with a single window. The declaration ties the module's
 * name to the settlement parameters it is started with, and the mediator shows the loading display
 * while the window opens.
 */
import type { SettlementParams } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { EvaluateWindow } from '#modules/Evaluate/EvaluateWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Evaluate: SettlementParams
  }
}

class EvaluateMediator extends OneWindowMediator<SettlementParams>(EvaluateWindow, 'EvaluateWindow', { showLoading: true }) {}

export const register = defineModule(UIDefine.Evaluate, EvaluateMediator)
