/*
 * Registers the window as a module under UIDefine.NoGhost, with a one-window mediator that adds
 * nothing of its own. NoGhostParams types both the mediator and the merged StartRecords entry, so
 * the two must stay the same.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { NoGhostParams } from '#modules/NoGhost/NoGhostWindow'
import { NoGhostWindow } from '#modules/NoGhost/NoGhostWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    NoGhost: NoGhostParams
  }
}

class NoGhostMediator extends OneWindowMediator<NoGhostParams>(NoGhostWindow, 'MainUI', { showLoading: true }) {}

export const register = defineModule(UIDefine.NoGhost, NoGhostMediator)
