/*
 * Registers the loading module of the hunting mode, which differs from the shared loading mediator
 * only in the screen it chooses, and declares the type of its start parameters.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { BattleHuntingLoadWindow } from '#modules/BattleHuntingLoad/BattleHuntingLoadWindow'
import type { LoadScreen } from '#services/battleLoad/LoadModuleMediator'
import { LoadModuleMediator } from '#services/battleLoad/LoadModuleMediator'
import type { BattleLoadOpenParams } from '#services/battleLoad/records'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    BattleHuntingLoad: BattleLoadOpenParams
  }
}

class BattleHuntingLoadModuleMediator extends LoadModuleMediator {
  /**
   * Pairs the window's class with the name of its component.
   */
  protected override chooseScreen(): LoadScreen {
    return [BattleHuntingLoadWindow, 'UISkin']
  }
}

export const register = defineModule(UIDefine.BattleHuntingLoad, BattleHuntingLoadModuleMediator)
