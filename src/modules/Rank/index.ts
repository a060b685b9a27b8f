/*
 * Registers RankMediator under UIDefine.Rank and gives the module's start parameters the type
 * RankParams in StartRecords.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import type { RankParams } from '#modules/Rank/RankMediator'
import { RankMediator } from '#modules/Rank/RankMediator'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Rank: RankParams
  }
}

export const register = defineModule(UIDefine.Rank, RankMediator)
