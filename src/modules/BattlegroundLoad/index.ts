/*
 * Registers the battleground's loading module. Its mediator inherits from `LoadModuleMediator` and
 * only chooses the screen.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { BattlegroundLoadWindow } from '#modules/BattlegroundLoad/BattlegroundLoadWindow'
import type { LoadScreen } from '#services/battleLoad/LoadModuleMediator'
import { LoadModuleMediator } from '#services/battleLoad/LoadModuleMediator'
import type { BattleLoadOpenParams } from '#services/battleLoad/records'

/**
 * Types the parameters with which the module is started, by merging into the framework's
 * interface.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    BattlegroundLoad: BattleLoadOpenParams
  }
}

class BattlegroundLoadModuleMediator extends LoadModuleMediator {
  /**
   * Pairs the window class with the name of its skin.
   */
  protected override chooseScreen(): LoadScreen {
    return [BattlegroundLoadWindow, 'UISkin']
  }
}

export const register = defineModule(UIDefine.BattlegroundLoad, BattlegroundLoadModuleMediator)
