import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { RaviziMainDefine } from '#modules/RaviziModule/RaviziMainDefine'

/** The demo's windows fill the screen, and close the module. */
export class RaviziWindow extends MyModuleWindow {
  override centerDisplay = false
  override showModal = false

  @Click('btnClose')
  onCloseClick(): void {
    ModuleMgr.closeModule(RaviziMainDefine.RaviziModule)
  }
}
