import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { RoleEquipOpenParams } from '#modules/RoleEquip/RoleEquipWindow'
import { RoleEquipWindow } from '#modules/RoleEquip/RoleEquipWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    RoleEquip: RoleEquipOpenParams
  }
}

class RoleEquipMediator extends MyModuleMediator<RoleEquipOpenParams> {
  override removeBundleWhenClose = false

  override startModule(params?: RoleEquipOpenParams, isPreload = false): void {
    super.startModule(params, isPreload)
    const ready = (window: RoleEquipWindow) => {
      this.sendNotification(MainNotes.GUIDE_GET_MODULE_UI, { ui: window.contentPane, module: UIDefine.RoleEquip })
      this.dispatchModuleOpenComplete()
      if (window.isShowing) window.onOpen()
    }
    this.openModuleWindow(RoleEquipWindow, 'MainWindow', { showLoading: true, startArgs: [params], ready })
  }
}

export const register = defineModule(UIDefine.RoleEquip, RoleEquipMediator)
