/*
 * Registers the mediator under the module's id and declares the parameters that a start of it
 * takes.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { GmMediator } from '#modules/GmModule/GmMediator'
import type { GmParams } from '#modules/GmModule/GmWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    GmModule: GmParams
  }
}

export const register = defineModule(UIDefine.GmModule, GmMediator)
