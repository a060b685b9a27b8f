import { UIDefine } from '#common/define/UIDefine'
import { declaredInterests } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ModuleWindow } from '#framework/module/ModuleWindow'
import { MyComponent } from '#framework/module/MyComponent'
import { timers } from '#platform/engine/time'
import type { Notification } from '#platform/notify/Notification'

/**
 * The usual base of a module's window. Its named children become members. A method whose name is "$" and the name of a
 * notification handles that notification. `@Click` and `@Controller` bind buttons and controllers.
 */
export class MyModuleWindow extends MyComponent(ModuleWindow) {
  /** The window fills the screen. Smaller windows set it to false. */
  _autoSize = true
  /** Closing the last screen opens the lobby. False for a window that always lies above another one. */
  protected opensLobby = true

  override listNotificationInterests(): string[] {
    return [...declaredInterests(this), ...super.listNotificationInterests()]
  }

  override handleNotification(note: Notification): void {
    const handler = (this as unknown as Record<string, unknown>)[`$${note.name}`]
    if (typeof handler === 'function') handler.call(this, note.body)
    super.handleNotification(note)
  }

  $WINDOW_RESIZE(): void {
    if (this._autoSize) this.doAdaptScreen()
  }

  /** Adapts first, because the notification is sent before the window has its new size. */
  override onResize(): void {
    if (this._autoSize) this.doAdaptScreen()
    super.onResize()
  }

  protected override initView(): void {
    super.initView()
    this.bindMembers()
    if (this._autoSize) this.doAdaptScreen()
  }

  protected override onFrameClose(): void {
    this.closeWindow()
  }

  /** Hides the window, and closes the module with its last one. Opens the lobby first if no other screen would be left. */
  closeWindow(): void {
    const { moduleName, relatedViews } = this.moduleMediator
    // Windows that are already closing don't count, because they leave nothing on the screen.
    const shown = relatedViews.filter((window) => window.isVisible() && (window === this || !window.isClosing))
    if (shown.length > 1) this.hide()
    else if (!this.opensLobby || ModuleMgr.moduleIsOpen(UIDefine.HudMain) || ModuleMgr.moduleIsOpen(UIDefine.BattleModule)) ModuleMgr.closeModule(moduleName)
    else ModuleMgr.syncOpenModule(UIDefine.HudMain).syncCloseModule(moduleName)
  }

  /**
   * For a window with one purpose: sends its request, once at a time, and closes the window if the result is true, unless it was closed or opened for
   * something else meanwhile.
   */
  protected async closeAfter(name: string, request: () => Promise<boolean>): Promise<void> {
    const isSameOpening = this.rememberOpening()
    if ((await this.guarded(name, request)) && isSameOpening()) this.closeWindow()
  }

  /**
   * For a window that covers others of its module: closes the module only if no other is open. `closeWindow` doesn't know windows that are out of
   * sight, and would take them along.
   */
  protected uncoverOthers(): void {
    if (this.moduleMediator.relatedViews.some((window) => window !== this && window.isShowing)) this.hide()
    else this.closeWindow()
  }

  /** Hides the window and then disposes it, unless it was shown again meanwhile. The module closes with its only window. */
  protected hideForGood(): void {
    this.hide(() =>
      timers.once(() => {
        if (!this.isShowing) this.dispose()
      }),
    )
  }
}
