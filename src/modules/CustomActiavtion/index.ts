import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { CustomActiavtionParams } from '#modules/CustomActiavtion/CustomActiavtionWindow'
import { CustomActiavtionWindow, popupOf } from '#modules/CustomActiavtion/CustomActiavtionWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    CustomActiavtion: CustomActiavtionParams
  }
}

class CustomActiavtionMediator extends MyModuleMediator<CustomActiavtionParams> {
  override removeBundleWhenClose = false

  override startModule(params?: CustomActiavtionParams, isPreload = false): void {
    super.startModule(params, isPreload)
    const ready = () => this.dispatchModuleOpenComplete()
    this.openModuleWindow(CustomActiavtionWindow, popupOf(params).item, { showLoading: true, startArgs: [params], ready })
  }
}

export const register = defineModule(UIDefine.CustomActiavtion, CustomActiavtionMediator)
