import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** The window of a tab, which lives in the shop's container. Its content is a page that the single-window store shows as well. */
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
