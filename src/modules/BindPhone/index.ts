/*
 * Registers the phone binding window as a module of one window, built from the component `MainUI`.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { BindPhoneWindow } from '#modules/BindPhone/BindPhoneWindow'

class BindPhoneMediator extends OneWindowMediator(BindPhoneWindow, 'MainUI') {}

export const register = defineModule(UIDefine.BindPhone, BindPhoneMediator)
