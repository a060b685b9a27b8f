/*
 * Registers the CopyLevel module as a single window with a loading display. The card from the
 * start parameters goes to the window, so the module can't be opened usefully without one.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { CopyLevelParams } from '#modules/CopyLevel/CopyLevelWindow'
import { CopyLevelWindow } from '#modules/CopyLevel/CopyLevelWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    CopyLevel: CopyLevelParams
  }
}

class CopyLevelMediator extends OneWindowMediator<CopyLevelParams>(CopyLevelWindow, 'MainUI', { showLoading: true }) {}

export const register = defineModule(UIDefine.CopyLevel, CopyLevelMediator)
