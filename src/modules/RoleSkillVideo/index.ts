/*
 * Registers the RoleSkillVideo module, whose mediator opens one video window with the start
 * parameters. Once that window is ready, the mediator reports the module as open and lifts the
 * window onto the loader layer.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import type { RoleSkillVideoOpenParams } from '#modules/RoleSkillVideo/UiRoleVideoWindow'
import { UiRoleVideoWindow } from '#modules/RoleSkillVideo/UiRoleVideoWindow'
import { FuiRoot } from '#platform/ui/FuiRoot'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    RoleSkillVideo: RoleSkillVideoOpenParams
  }
}

const ABOVE_LOADING_VIEWS = 10

class UiRoleVideoMediator extends MyModuleMediator<RoleSkillVideoOpenParams> {
  override startModule(params?: RoleSkillVideoOpenParams, isPreload = false): void {
    super.startModule(params, isPreload)
    // The module is reported as open even if the window is no longer showing. Only the move to the
    // loader layer is skipped then, since addChild would put a closed window back on the screen.
    const ready = (window: UiRoleVideoWindow) => {
      this.dispatchModuleOpenComplete()
      if (!window.isShowing) return
      // Above all windows, because the film lies over the whole drawing, and a window between it and its buttons would not be seen.
      MyLayerMgr.instance.loaderLayer.addChild(window).sortingOrder = ABOVE_LOADING_VIEWS
      FuiRoot.inst.adjustWindowLayer()
    }
    this.openModuleWindow(UiRoleVideoWindow, 'VideoWindow', { showLoading: true, startArgs: [params], ready })
  }
}

export const register = defineModule(UIDefine.RoleSkillVideo, UiRoleVideoMediator)
