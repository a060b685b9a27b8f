import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** The window of a tab, inside the shop's container. The store that has only one window shows the same page. */
export class StoreTabWindow<Page extends FuiComponent = FuiComponent> extends MyModuleWindow {
  override _autoSize = false
  override centerDisplay = false
  override showModal = false

  protected get page(): Page {
    return this.contentPane as Page
  }

  /** Another tab was chosen, or the shop has closed. */
  onClose(): void {}
}
