/*
 * Makes the customize window a registered module: defineModule ties UIDefine.Customize to a
 * mediator for one CustomizeWindow, and the merged StartRecords interface lets the compiler check
 * the parameters that Customize is opened with.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { CustomizeOpenParams } from '#modules/Customize/CustomizeData'
import { CustomizeWindow } from '#modules/Customize/CustomizeWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Customize: CustomizeOpenParams
  }
}

class CustomizeMediator extends OneWindowMediator<CustomizeOpenParams>(CustomizeWindow, 'CustomizeWindow') {}

export const register = defineModule(UIDefine.Customize, CustomizeMediator)
