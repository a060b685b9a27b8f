/*
 * Registers the window as a module under UIDefine.NoHuman, with a one-window mediator that adds
 * nothing of its own. The merged StartRecords entry serves the type check alone.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { NoHumanWindow } from '#modules/NoHuman/NoHumanWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    /** The values aren't read. */
    NoHuman: { type?: number }
  }
}

class NoHumanMediator extends OneWindowMediator(NoHumanWindow, 'MainUI', { showLoading: true }) {}

export const register = defineModule(UIDefine.NoHuman, NoHumanMediator)
