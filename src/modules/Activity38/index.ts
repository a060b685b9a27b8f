/*
 * Registers the notice as a module with one window, not through definePage; the mediator logs a
 * line when it is constructed.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { Activity38Window } from '#modules/Activity38/Activity38Window'

class Activity38Mediator extends OneWindowMediator(Activity38Window, 'uiSkin') {
  constructor() {
    super()
    console.log('Activity38Window inited')
  }
}

export const register = defineModule(UIDefine.Activity38, Activity38Mediator)
