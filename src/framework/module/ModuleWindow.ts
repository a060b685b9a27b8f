import type { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import { BaseWindow } from '#framework/module/BaseWindow'
import type { Notification } from '#platform/notify/Notification'

/** A window that hears its notifications exactly while it is shown. */
export class ModuleWindow extends BaseWindow {
  /** Of the module that built it. */
  moduleMediator!: BaseModuleMediator

  listNotificationInterests(): string[] {
    return []
  }
  handleNotification(_note: Notification): void {}
  registerObserver(): void {}
  removeObserver(): void {}
}
