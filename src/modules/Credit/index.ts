import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { CreditParams } from '#modules/Credit/CreditWindow'
import { CreditWindow } from '#modules/Credit/CreditWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Credit: CreditParams
  }
}

class CreditMediator extends OneWindowMediator<CreditParams>(CreditWindow, 'MainUI', { showLoading: true }) {}

export const register = defineModule(UIDefine.Credit, CreditMediator)
