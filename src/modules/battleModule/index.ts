import type { BattleData } from '#battle/define/snapshot'
import { BattleModuleMediator } from '#battle/main/BattleModuleMediator'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    /** The whole snapshot; those who load a battle only know what kind it is. */
    battleModule: Partial<BattleData>
  }
}

export const register = defineModule(UIDefine.BattleModule, BattleModuleMediator)
