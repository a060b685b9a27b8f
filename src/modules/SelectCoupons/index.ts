/*
 * Registers the coupon window as the module UIDefine.SelectCoupons, and adds its opening
 * parameters to StartRecords, so that the type there matches what the window's onStartUp takes.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { CouponsOpenParams } from '#modules/SelectCoupons/SelectCouponsWindow'
import { SelectCouponsWindow } from '#modules/SelectCoupons/SelectCouponsWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    SelectCoupons: CouponsOpenParams
  }
}

class SelectCouponsMediator extends OneWindowMediator<CouponsOpenParams>(SelectCouponsWindow, 'MainUI') {}

export const register = defineModule(UIDefine.SelectCoupons, SelectCouponsMediator)
