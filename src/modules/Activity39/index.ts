/*
 * Registers the rebate notice with its icon. The mediator opens the window itself in startModule,
 * as it doesn't build on PageMediator.
 */
import { UIDefine } from '#common/define/UIDefine'
import type { ActivityOpenParams } from '#models/activity/ActivityMgr'
import { BaseActivityMediator } from '#models/activity/BaseActivityMediator'
import { Activity39Icon } from '#modules/Activity39/Activity39Icon'
import { Activity39Window } from '#modules/Activity39/Activity39Window'
import { definePage } from '#widgets/features/activity/PageMediator'

class Activity39Mediator extends BaseActivityMediator {
  constructor() {
    super()
    console.log('Activity39Window inited')
  }

  override startModule(params?: ActivityOpenParams, isPreload = false): void {
    super.startModule(params, isPreload)
    // Completion is reported from ready, not right after the call, and the window gets the start
    // parameters as its only argument.
    this.openModuleWindow(Activity39Window, 'uiSkin', { ready: () => this.dispatchModuleOpenComplete(), startArgs: [params] })
  }
}

export const register = definePage(UIDefine.Activity39, Activity39Mediator, Activity39Icon)
