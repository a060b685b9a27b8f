import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { BattleLoadModuleMediator } from '#modules/BattleLoadModule/BattleLoadModuleMediator'
import type { BattleLoadOpenParams } from '#services/battleLoad/records'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    BattleLoadModule: BattleLoadOpenParams
  }
}

export const register = defineModule(UIDefine.BattleLoadModule, BattleLoadModuleMediator)
