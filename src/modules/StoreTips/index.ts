/*
 * Defines the StoreTips module, whose mediator is made for a single window.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { GetJingcuiTipWindow } from '#modules/StoreTips/GetJingcuiTipWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    /** There is only one tip, of type 0. */
    StoreTips: { type?: number }
  }
}

/**
 * The string names the window's resource, and the options ask for a loading display.
 */
class StoreTipsMediator extends OneWindowMediator(GetJingcuiTipWindow, 'GetJingcuiTip', { showLoading: true }) {}

export const register = defineModule(UIDefine.StoreTips, StoreTipsMediator)
