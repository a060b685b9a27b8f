/*
 * Registers the title window as a module of one window, and declares the settlement parameters as
 * its start record.
 */
import type { SettlementParams } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { BattleTitleWindow } from '#modules/BattleTitle/BattleTitleWindow'

/**
 * Merges into the framework's interface for type checking only; nothing of it remains at run time.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    BattleTitle: SettlementParams
  }
}

class BattleTitleMediator extends OneWindowMediator<SettlementParams>(BattleTitleWindow, 'BattleTitleWindow', { showLoading: true }) {}

export const register = defineModule(UIDefine.BattleTitle, BattleTitleMediator)
