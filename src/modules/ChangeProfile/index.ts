/*
 * Registers the avatar module, which has a single window.
 */
import { UIDefine } from '#common/define/UIDefine'
import { GlobalDefine } from '#framework/GlobalDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { ChangeProfileWindow } from '#modules/ChangeProfile/ChangeProfileWindow'

class ChangeProfileMediator extends OneWindowMediator(ChangeProfileWindow, 'MainUI', { showLoading: true }) {
  /**
   * Empties the list of new heads on leaving, so the next visit marks just those added since.
   */
  protected override onLeave(): void {
    GlobalDefine.newHeadList = []
  }
}

export const register = defineModule(UIDefine.ChangeProfile, ChangeProfileMediator)
