/*
 * Opens the test feedback window as a module of its own and lets the caller reach the window
 * through a callback.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import type { ModuleWindow } from '#framework/module/ModuleWindow'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { Activity28Window } from '#modules/Activity28/Activity28Window'

interface FeedbackParams {
  onOpend?: (window: ModuleWindow) => void
}

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Activity28: FeedbackParams
  }
}

class Activity28Mediator extends MyModuleMediator<FeedbackParams> {
  override startModule(params?: FeedbackParams, isPreload = false): void {
    super.startModule(params, isPreload)
    // Runs when the window is ready: the caller gets the window first, and only then is the module
    // reported as opened.
    const ready = (window: ModuleWindow) => {
      params?.onOpend?.(window)
      this.dispatchModuleOpenComplete()
    }
    this.openModuleWindow(Activity28Window, 'MainUI', { ready })
  }
}

export const register = defineModule(UIDefine.Activity28, Activity28Mediator)
