import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'

/** A dialog above the screen that has opened it. Its close button closes the module. */
export class SocialDialog extends MyModuleWindow {
  override _autoSize = false

  protected override initView(): void {
    super.initView()
    if (this.windowFrame) this.windowFrame.onCloseClick = () => this.close()
  }

  close(): void {
    ModuleMgr.closeModule(this.moduleMediator.moduleName)
  }
}
