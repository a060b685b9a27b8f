import { MoneyName, StorePage } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { Log } from '#common/Log'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { StoreWindow } from '#modules/Store/StoreWindow'
import type { Notification } from '#platform/notify/Notification'
import { FunctionSwitchConfig } from '#tables/readers/FunctionSwitchConfig'
import type { StoreOpenParams } from '#widgets/features/shop/StoreDefine'
import { StoreDefine } from '#widgets/features/shop/StoreDefine'

export class StoreMediator extends MyModuleMediator<StoreOpenParams> {
  override configFiles = ['shop.csv']
  private window?: StoreWindow

  override startModule(params?: StoreOpenParams, isPreload = false): void {
    super.startModule(params, isPreload)
    if (params?.gotoPage === StorePage.EMoney && !FunctionSwitchConfig.inst.enableShopRMB) {
      Log.w(StoreDefine.ModuleName, `${MoneyName.emoney}购买功能已禁用`)
      this.dispatchModuleOpenComplete()
      this.closeModule()
      return
    }
    const ready = (window: StoreWindow) => {
      this.window = window
      this.dispatchModuleOpenComplete()
    }
    this.openModuleWindow(StoreWindow, 'MainWindow', { showLoading: true, ready, startArgs: [params] })
  }

  /** Passed on to the shop's local bus, because the panels of the single-window store aren't windows and get no notifications themselves. */
  override listNotificationInterests(): string[] {
    return [MainNotes.USER_DATA_UPDATE, MainNotes.ITEM_DATA_UPDATE, MainNotes.ROLE_DATA_ADD, MainNotes.ROLE_DATA_UPDATE, MainNotes.PAY_SUCC]
  }

  override handleNotification({ name, body }: Notification): void {
    LocalEventDispatcher.getInst(StoreDefine.ModuleName).dispatchEvent(name, body)
  }

  override onClose(): void {
    super.onClose()
    this.window?.resetUI()
  }
}
