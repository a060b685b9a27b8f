import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'

/** A dialog above the screen that has opened it. Its close button closes the module. It fills the screen if its package draws a whole one around it. */
export class SocialDialog extends MyModuleWindow {
  protected override initView(): void {
    const { width = 0, height = 0 } = this.contentPane ?? {}
    this._autoSize &&= width >= GlobalValue.designScreeWidth && height >= GlobalValue.designScreeHeight
    super.initView()
  }

  protected override onFrameClose(): void {
    this.close()
  }

  close(): void {
    ModuleMgr.closeModule(this.moduleMediator.moduleName)
  }
}
