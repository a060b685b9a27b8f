/*
 * Runs a module whose one window gets the start params, and turns app-wide notifications into
 * events on a bus shared with its panels. Once the window is ready, its content pane is sent out
 * under the module's id, then the open is reported as complete. Notifications that arrive later
 * don't go through the window here; the mediator hands them straight to the bus.
 */
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { RoleEquipDefine } from '#modules/RoleEquip/comm/RoleEquipDefine'
import type { RoleEquipOpenParams } from '#modules/RoleEquip/RoleEquipWindow'
import { RoleEquipWindow } from '#modules/RoleEquip/RoleEquipWindow'
import type { Notification } from '#platform/notify/Notification'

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
      // The window may become ready while it isn't showing; onOpen is then not called from here.
      if (window.isShowing) window.onOpen()
    }
    this.openModuleWindow(RoleEquipWindow, 'MainWindow', { showLoading: true, startArgs: [params], ready })
  }

  /** Passed on to the module's bus, where panels hear them that get no notifications themselves. */
  override listNotificationInterests(): string[] {
    return [MainNotes.ROLE_DATA_UPDATE, MainNotes.ITEM_DATA_UPDATE, MainNotes.ROLE_DATA_OUTLINE, MainNotes.USER_DATA_UPDATE, MainNotes.ROLE_EQUIP_FIGHTING]
  }

  override handleNotification({ name, body }: Notification): void {
    // Name and body are kept as they are, so a panel listens on the bus with the same MainNotes
    // constant.
    RoleEquipDefine.bus.dispatchEvent(name, body)
  }
}

export const register = defineModule(UIDefine.RoleEquip, RoleEquipMediator)
