/*
 * Registers the pass's window and lobby icon under one module ID. Before the window is started, a
 * rule decides whether the pass may be opened.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator, OneWindowMediator } from '#framework/module/MyModuleMediator'
import { PassCheckIcon } from '#modules/UiPassCheck/PassCheckIcon'
import type { PassCheckOpenParams } from '#modules/UiPassCheck/PassCheckWindow'
import { PassCheckWindow } from '#modules/UiPassCheck/PassCheckWindow'
import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'

/**
 * Ties the module's name to its parameters, so that they are type-checked.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    UiPassCheck: PassCheckOpenParams
  }
}

class PassCheckMediator extends OneWindowMediator<PassCheckOpenParams>(PassCheckWindow, 'MainUI', { showLoading: true }) {
  override startModule(params?: PassCheckOpenParams, isPreload = false): void {
    if (RecommendRuleParser.openModuleCondition(UIDefine.PassCheck)) super.startModule(params, isPreload)
    else {
      // Calls the base method directly, which skips the window's own start. Completion is still
      // reported before the module closes.
      MyModuleMediator.prototype.startModule.call(this, params, isPreload)
      this.dispatchModuleOpenComplete()
      this.closeModule()
    }
  }
}

export const register = defineModule(UIDefine.PassCheck, PassCheckMediator, PassCheckIcon)
