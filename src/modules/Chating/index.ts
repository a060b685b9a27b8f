/*
 * Registers the chat window as a module under UIDefine.Chating. The merged declaration ties the
 * module's key to the type of its opening parameters, which the mediator takes as well.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { ChatingOpenParams } from '#modules/Chating/ChatingWindow'
import { ChatingWindow } from '#modules/Chating/ChatingWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Chating: ChatingOpenParams
  }
}

class ChatingMediator extends OneWindowMediator<ChatingOpenParams>(ChatingWindow, 'ChatingUI', { showLoading: true }) {
  override configFiles = ['winChat.csv']
}

export const register = defineModule(UIDefine.Chating, ChatingMediator)
