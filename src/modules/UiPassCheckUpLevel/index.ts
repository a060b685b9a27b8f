/*
 * Registers a module that opens one of two popups, chosen by the type in its parameters.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { PassCheckUpLevelOpenParams } from '#modules/UiPassCheckUpLevel/Celebration'
import { UiPassCheckUpAdvWindow } from '#modules/UiPassCheckUpLevel/UiPassCheckUpAdvWindow'
import { UiPassCheckUpLevelWindow } from '#modules/UiPassCheckUpLevel/UiPassCheckUpLevelWindow'

/**
 * Declaration merging adds this module's parameters to the framework's StartRecords, for the type
 * checker only.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    UiPassCheckUpLevel: PassCheckUpLevelOpenParams
  }
}

class UiPassCheckUpLevelMediator extends MyModuleMediator<PassCheckUpLevelOpenParams> {
  override startModule(params: PassCheckUpLevelOpenParams = {}, isPreload = false): void {
    super.startModule(params, isPreload)
    // The windows' onStartUp takes the parameters as one object, hence the array with one element.
    const options = { startArgs: [params], ready: () => this.dispatchModuleOpenComplete() }
    // A missing type, or a value other than 1, leads to the level popup.
    if (params.type === 1) this.openModuleWindow(UiPassCheckUpAdvWindow, 'PassCheckAdvMainUI', options)
    else this.openModuleWindow(UiPassCheckUpLevelWindow, 'MainUI', options)
  }
}

export const register = defineModule(UIDefine.UiPassCheckUpLevel, UiPassCheckUpLevelMediator)
