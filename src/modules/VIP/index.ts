/*
 * Registers the VIP module and picks its window from the start parameters: the level-up
 * announcement for `LEVEL_UP`, and the main window for any other type or none.
 */
import { VIPScreen } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { VIPParams } from '#modules/VIP/noble'
import { VIPUpWindow } from '#modules/VIP/VIPUpWindow'
import { VIPWindow } from '#modules/VIP/VIPWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    VIP: VIPParams
  }
}

class VIPMediator extends MyModuleMediator<VIPParams> {
  override startModule(params?: VIPParams, isPreload = false): void {
    super.startModule(params, isPreload)
    // `startArgs` holds the arguments for the window's `onStartUp`. The module reports itself as
    // open only when the window is ready.
    const options = { showLoading: true, startArgs: [params], ready: () => this.dispatchModuleOpenComplete() }
    if (params?.type === VIPScreen.LEVEL_UP) this.openModuleWindow(VIPUpWindow, 'VipUpUI', options)
    else this.openModuleWindow(VIPWindow, 'MainUI', options)
  }
}

export const register = defineModule(UIDefine.VIP, VIPMediator)
