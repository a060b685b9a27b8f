import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { GhostGuideTrapWindow } from '#modules/GhostGuideModule/GhostGuideTrapWindow'
import { GhostGuideWindow } from '#modules/GhostGuideModule/GhostGuideWindow'

interface GhostGuideParams {
  /** 1: a hint for a ghost who has eliminated nobody. Anything else: the invitation to the first real game. */
  type: number
}

declare module '#framework/module/startRecords' {
  interface StartRecords {
    GhostGuideModule: GhostGuideParams
  }
}

const TRAP = 1

class GhostGuideModule extends MyModuleMediator<GhostGuideParams> {
  override startModule(params?: GhostGuideParams, isPreload = false): void {
    super.startModule(params, isPreload)
    const options = { showLoading: true, ready: () => this.dispatchModuleOpenComplete() }
    if (params?.type === TRAP) this.openModuleWindow(GhostGuideTrapWindow, 'trapUISkin', options)
    else this.openModuleWindow(GhostGuideWindow, 'UISkin', options)
  }
}

export const register = defineModule(UIDefine.GhostGuideModule, GhostGuideModule)
