/*
 * Registers the role chooser as a module with one window and declares the type of its opening
 * parameters for the framework.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { ChangeRoleOpenParams } from '#modules/ChangeRole/ChangeRoleOpenParams'
import { ChangeRoleWindow } from '#modules/ChangeRole/ChangeRoleWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    ChangeRole: ChangeRoleOpenParams
  }
}

class ChangeRoleMediator extends OneWindowMediator<ChangeRoleOpenParams>(ChangeRoleWindow, 'MainUI', { showLoading: true }) {
  override onClose(): void {
    // While `delayClose` is set, neither the reset nor the base class's closing runs.
    if (this.delayClose) return
    // The window is reset before the base class closes it.
    if (this.mainWin instanceof ChangeRoleWindow) this.mainWin.resetUi()
    super.onClose()
  }
}

export const register = defineModule(UIDefine.ChangeRole, ChangeRoleMediator)
