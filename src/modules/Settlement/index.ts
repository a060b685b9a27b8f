import type { SettlementParams } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { SettlementWindow } from '#modules/Settlement/SettlementWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Settlement: SettlementParams
  }
}

class SettlementMediator extends OneWindowMediator<SettlementParams>(SettlementWindow, 'SettlementWindow', { showLoading: true }) {}

export const register = defineModule(UIDefine.Settlement, SettlementMediator)
