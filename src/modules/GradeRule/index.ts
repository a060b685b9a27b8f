/*
 * Opens a window with the rules for the given game mode and hides it when its frame is closed. The
 * mediator picks the page and reports the module as open only when the window is ready.
 */
import { GameModeID } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'

interface GradeRuleParams {
  modeID?: GameModeID
}

declare module '#framework/module/startRecords' {
  interface StartRecords {
    GradeRule: GradeRuleParams
  }
}

class GradeRuleWindow extends MyModuleWindow {
  override _autoSize = false
  protected override frameOptions = { showClose: true }

  protected override onFrameClose(): void {
    this.hide()
  }
}

class GradeRuleMediator extends MyModuleMediator<GradeRuleParams> {
  override startModule(params?: GradeRuleParams, isPreload = false): void {
    super.startModule(params, isPreload)
    // Only the free mode has a page of its own. Any other mode, or a start without parameters,
    // gets the grade rules.
    const page = params?.modeID === GameModeID.free ? 'FreeRuleUI' : 'GradeRuleUI'
    this.openModuleWindow(GradeRuleWindow, page, { showLoading: true, ready: () => this.dispatchModuleOpenComplete() })
  }
}

export const register = defineModule(UIDefine.GradeRule, GradeRuleMediator)
