import type { SettlementParams } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { GameoverAnimMediator } from '#modules/GameoverAnim/GameoverAnimMediator'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    GameoverAnim: SettlementParams
  }
}

export const register = defineModule(UIDefine.GameoverAnim, GameoverAnimMediator)
