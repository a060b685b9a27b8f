import { MVCMgr } from '#framework/MVCMgr'
import type { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import { BaseWindow } from '#framework/module/BaseWindow'
import type { Notification } from '#platform/notify/Notification'

/** A window that hears its notifications exactly while it is shown. */
export class ModuleWindow extends BaseWindow {
  /** The mediator of the module that has built the window. */
  declare moduleMediator: BaseModuleMediator
  /** The notifications that it hears now; null while it hears none. */
  private heard: string[] | null = null

  listNotificationInterests(): string[] {
    return []
  }

  handleNotification(_note: Notification): void {}

  /** Called before the window is shown. Closing the window ends it. */
  registerObserver(): void {
    if (this.heard) return
    this.heard = [...new Set(this.listNotificationInterests())]
    const observer = { context: this, notify: (note: Notification) => this.handleNotification(note) }
    for (const name of this.heard) MVCMgr.facade.subscribe(name, observer)
  }

  removeObserver(): void {
    const heard = this.heard ?? []
    this.heard = null
    for (const name of heard) MVCMgr.facade.unsubscribe(name, this)
  }

  override onHide(): void {
    super.onHide()
    this.removeObserver()
  }

  override dispose(): void {
    this.removeObserver()
    super.dispose()
  }
}
