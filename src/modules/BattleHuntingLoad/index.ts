import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { BattleHuntingLoadWindow } from '#modules/BattleHuntingLoad/BattleHuntingLoadWindow'
import type { LoadScreen } from '#widgets/features/battleLoad/LoadModuleMediator'
import { LoadModuleMediator } from '#widgets/features/battleLoad/LoadModuleMediator'
import type { BattleLoadOpenParams } from '#widgets/features/battleLoad/records'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    BattleHuntingLoad: BattleLoadOpenParams
  }
}

class BattleHuntingLoadModuleMediator extends LoadModuleMediator {
  protected override chooseScreen(): LoadScreen {
    return [BattleHuntingLoadWindow, 'UISkin']
  }
}

export const register = defineModule(UIDefine.BattleHuntingLoad, BattleHuntingLoadModuleMediator)
