/*
 * Registers the ExpCard module, whose mediator is built around the single window `ExpCardWindow`.
 * The entry in `StartRecords` ties the module's name to the type of its start parameters.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { ExpCardParams } from '#modules/ExpCard/ExpCardWindow'
import { ExpCardWindow } from '#modules/ExpCard/ExpCardWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    ExpCard: ExpCardParams
  }
}

class ExpCardMediator extends OneWindowMediator<ExpCardParams>(ExpCardWindow, 'MainUI', { showLoading: true }) {}

export const register = defineModule(UIDefine.ExpCard, ExpCardMediator)
