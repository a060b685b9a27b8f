import { UIDefine } from '#common/define/UIDefine'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { FeedbackParams } from '#modules/Feedback/FeedbackWindow'
import { FeedbackWindow } from '#modules/Feedback/FeedbackWindow'

export class FeedbackMediator extends MyModuleMediator<FeedbackParams> {
  override configFiles = ['feedBack.csv']

  override startModule(params?: FeedbackParams, isPreload = false): void {
    super.startModule(params, isPreload)
    this.openModuleWindow(FeedbackWindow, UIDefine.Feedback, 'MainUI', () => this.dispatchModuleOpenComplete(), null, null, false, true, params)
  }
}
