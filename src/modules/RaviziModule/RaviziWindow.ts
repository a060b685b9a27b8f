import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ModuleWindow } from '#framework/module/ModuleWindow'
import { RaviziMainDefine } from '#modules/RaviziModule/RaviziMainDefine'

/** The demo's windows fill the screen, and close the module. */
export class RaviziWindow extends ModuleWindow {
  override centerDisplay = false
  override showModal = false
  override adaptScreen = true

  override buttonTrigger(name: string): void {
    if (name === 'btnClose') ModuleMgr.closeModule(RaviziMainDefine.RaviziModule)
  }
}
