/*
 * Joins the TV's mediator and lobby icon under UIDefine.TvModule, and declares TvParams as the
 * module's entry in StartRecords.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import type { TvParams } from '#modules/TvModule/TvMediator'
import { TvMediator } from '#modules/TvModule/TvMediator'
import { TvModuleIcon } from '#modules/TvModule/TvModuleIcon'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    TvModule: TvParams
  }
}

export const register = defineModule(UIDefine.TvModule, TvMediator, TvModuleIcon)
