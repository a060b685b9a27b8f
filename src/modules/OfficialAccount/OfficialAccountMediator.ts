import { Log } from '#common/Log'
import { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ModuleWindow } from '#framework/module/ModuleWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'

interface PageParams {
  container?: FuiComponent
  /** Puts the page into the container. */
  onOpend?: (page: ModuleWindow) => void
}

/** A page of the activity centre that is only there to be read. */
export class OfficialAccountMediator extends BaseModuleMediator<PageParams> {
  override startModule(params?: PageParams, isPreload = false): void {
    super.startModule(params, isPreload)
    if (!params?.container) {
      Log.w(this.moduleName, '未传入容器')
      ModuleMgr.closeModule(this.moduleName)
      return
    }
    const ready = (page: ModuleWindow) => {
      params.onOpend?.(page)
      this.dispatchModuleOpenComplete()
    }
    this.openModuleWindow(ModuleWindow, 'OfficialAccountUI', { ready, show: false, startArgs: [params] })
  }
}
