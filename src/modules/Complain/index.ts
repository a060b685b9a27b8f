/*
 * Registers the Complain module with its mediator and adds the type of its start parameters to the
 * shared StartRecords interface.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { ComplainMediator } from '#modules/Complain/ComplainMediator'
import type { ComplainParams } from '#modules/Complain/ComplainWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Complain: ComplainParams
  }
}

export const register = defineModule(UIDefine.Complain, ComplainMediator)
