/*
 * Builds the module class for a tab's window. Starting the module opens the window; once that is
 * ready it is remembered, passed to the shop through `onOpend`, and only then is the module
 * reported as open.
 */
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { WindowClass } from '#framework/module/WindowOpening'
import type { StoreTabParams } from '#widgets/features/shop/StoreDefine'
import type { StoreTabWindow } from '#widgets/features/shop/StoreTabWindow'

/** The base of a tab's module: one window, which is filled first and then handed to the shop. */
export function StoreTabMediator(cls: WindowClass<StoreTabWindow>): new () => MyModuleMediator<StoreTabParams> {
  return class extends MyModuleMediator<StoreTabParams> {
    private window?: StoreTabWindow

    override startModule(params: StoreTabParams = {}, isPreload = false): void {
      super.startModule(params, isPreload)
      const ready = (window: StoreTabWindow) => {
        this.window = window
        params.onOpend?.(window)
        this.dispatchModuleOpenComplete()
      }
      this.openModuleWindow(cls, 'MainUI', { showLoading: true, ready, startArgs: [params] })
    }

    protected override onLeave(): void {
      // Nothing to tell if the module is left before its window was ready.
      this.window?.onClose()
    }
  }
}
