import { ModuleState } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalDefine } from '#framework/GlobalDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { ChangeProfileWindow } from '#modules/ChangeProfile/ChangeProfileWindow'

class ChangeProfileMediator extends OneWindowMediator(ChangeProfileWindow, 'MainUI', { showLoading: true }) {
  /** Also called when the cache drops the closed window; by then there may be new avatars. */
  override onClose(): void {
    if (this.moduleState === ModuleState.OPENED) GlobalDefine.newHeadList = []
    super.onClose()
  }
}

export const register = defineModule(UIDefine.ChangeProfile, ChangeProfileMediator)
