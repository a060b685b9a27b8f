import { MVCMgr } from '#framework/MVCMgr'
import type { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import { BaseWindow } from '#framework/module/BaseWindow'
import type { Notification } from '#platform/notify/Notification'

/** A window that receives notifications while it is shown. */
export class ModuleWindow extends BaseWindow {
  /** The mediator of the window's module. */
  declare moduleMediator: BaseModuleMediator
  /** Names of the notifications that it receives; null while it is hidden. */
  private observedNames: string[] | null = null

  listNotificationInterests(): string[] {
    return []
  }

  handleNotification(_note: Notification): void {}

  /** Called before `onStartUp`, also if the window is open already and starts with something else. */
  beginOpening(): void {
    this.openingCount++
    this.registerObserver()
  }

  /** Called before the window is shown. Hiding it calls `removeObserver`. */
  registerObserver(): void {
    if (this.observedNames) return
    this.observedNames = [...new Set(this.listNotificationInterests())]
    const observer = { context: this, notify: (note: Notification) => this.handleNotification(note) }
    for (const name of this.observedNames) MVCMgr.facade.subscribe(name, observer)
  }

  removeObserver(): void {
    const observedNames = this.observedNames ?? []
    this.observedNames = null
    for (const name of observedNames) MVCMgr.facade.unsubscribe(name, this)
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
