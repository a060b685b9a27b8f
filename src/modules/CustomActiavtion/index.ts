import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { CustomActiavtionParams } from '#modules/CustomActiavtion/popups'
import { popupOf } from '#modules/CustomActiavtion/popups'
import { ModeUnlockWindow } from '#widgets/features/ModeUnlockWindow'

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
    const { item, entry } = popupOf(params)
    this.openModuleWindow(ModeUnlockWindow, item, { showLoading: true, startArgs: [entry, SoundEnum.CUSTOM_OPEN], ready })
  }
}

export const register = defineModule(UIDefine.CustomActiavtion, CustomActiavtionMediator)
